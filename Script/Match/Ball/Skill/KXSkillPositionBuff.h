/*
 * Routes each kind of skill query to the infield position that benefits from it. The four
 * percentage queries name their position and share PercentAt, which gives 0 for a player
 * elsewhere, so at most one of them is other than zero for a given player.
 */
#pragma once
// An infielder has another gift at each of the four infield positions.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillPositionBuff : public KXSkill {
public:
    int GetSkillStat(KXPlayerInfo* info, eStatType stat) override;
    int GetHitDistanceBySkill(KXPlayerInfo* info) override { return PercentAt(info, eDefensePosition::BASE1); }
    int GetSpeedMoveBySkill(KXPlayerInfo* info) override { return PercentAt(info, eDefensePosition::BASE2); }
    int GetThrowSpeedBySkill(KXPlayerInfo* info) override { return PercentAt(info, eDefensePosition::BASE3); }
    int GetSkillReductionErrorBySkill(KXPlayerInfo* info) override {
        return PercentAt(info, eDefensePosition::SHORTSTOP);
    }
    eCommonEffect GetSkillEffect(KXPlayerInfo* info, eEffectActive trigger, eCommonEffect effect) override;
    std::string HiddenSkillDescription(eDefensePosition position) override;

private:
    static int PercentAt(const KXPlayerInfo* info, eDefensePosition position);  // 0 when he plays elsewhere
};
