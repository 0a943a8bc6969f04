#pragma once
// What a skill does that numbers can't say. The object belongs to a row of the skill table and serves every player
// whose first skill that row is: what concerns one player stands in his KXSkillRecordInfo.
#include "Script/Game.h"
#include "Script/Match/Action/States/eStateToCatcher.h"
#include "Script/Match/Action/States/eStateToDefender.h"
#include "Script/Match/Action/States/eStateToHitter.h"
#include "Script/Match/Action/States/eStateToPitcher.h"
#include "Script/Match/Action/States/eStateToRunner.h"

class KXAction;
class KXActionCatcher;
class KXActionDefender;
class KXActionHitter;
class KXActor;
class KXPlayerInfo;
enum class eCommonEffect : int32_t;
namespace Tcp::PVP {
struct C2C_SkillActiveInfo;
}

class KXSkill : public Tracked {
public:
    NAMED_ENUM(SkillActive, WindUpOrSetUp = 0, Pitching)

    static std::shared_ptr<KXSkill> Create(eSkillCondition eCondition);  // none for most conditions

    // The state to enter in place of the one asked for.
    virtual eStateToHitter ExchangeActionBySkill(eEnterOrder, eStateToHitter eState) { return eState; }
    virtual eStateToRunner ExchangeActionBySkill(KXPlayerInfo*, eStateToRunner eState) { return eState; }
    virtual eStateToPitcher ExchangeActionBySkill(eEnterOrder, eStateToPitcher eState) { return eState; }
    virtual eStateToDefender ExchangeActionBySkill(KXPlayerInfo*, eStateToDefender eState) { return eState; }
    virtual eStateToCatcher ExchangeActionBySkill(KXActionCatcher*, eStateToCatcher eState) { return eState; }

    virtual bool IsOnCondition(KXPlayerInfo* pInfo) = 0;
    virtual bool IsEffectCondition(KXPlayerInfo* pInfo) = 0;
    virtual void StepListener(KXAction*, eGameStep /*BeforeStep*/, eGameStep /*NextStep*/) {}
    virtual eCommonEffect GetSkillEffect(KXPlayerInfo*, eEffectActive, eCommonEffect eEffect) { return eEffect; }
    virtual void ActiveEffect(KXPlayerInfo*, eEffectActive) {}
    virtual void DeactiveEffect(KXPlayerInfo*, eEffectActive) {}
    virtual std::string_view RunnerUIEffect(KXPlayerInfo*) { return {}; }
    virtual int GetSkillStat(KXPlayerInfo*, eStatType) { return 0; }  // points to add
    virtual void SkillActiveMessageReceived(KXActor*, const Tcp::PVP::C2C_SkillActiveInfo&) {}
    virtual void SetSkillActive(KXAction*, SkillActive) {}

    // In percent.
    virtual int GetSpeedMoveBySkill(KXPlayerInfo*) { return 0; }
    virtual int GetHitDistanceBySkill(KXPlayerInfo*) { return 0; }
    virtual int GetSkillReductionErrorBySkill(KXPlayerInfo*) { return 0; }
    virtual int GetThrowSpeedBySkill(KXPlayerInfo*) { return 0; }

    virtual std::string HiddenSkillDescription(eDefensePosition) { return {}; }  // empty: the row's own

protected:
    static KXActionHitter* GetCurrentHitter(eEnterOrder eOrder);      // of the side at bat
    static KXActionDefender* GetCurrentDefender(eEnterOrder eOrder);  // of the side in the field
    static bool IsNowHitter(eEnterOrder eOrder);
};
