#pragma once
// A special skill: the hooks through which a card's first skill changes play by more than a number. When each skill is
// on stands in KXSkill_Conditions.cpp and which states it replaces in KXSkill_Exchanges.cpp; a skill that does more has
// a subclass.
//
// The object belongs to a row of the skill table, so all players who have that skill share it. It holds no state:
// what concerns one player stands in his KXSkillRecordInfo.
#include "Script/Game.h"
#include "Script/Match/Action/States/eStateToCatcher.h"
#include "Script/Match/Action/States/eStateToDefender.h"
#include "Script/Match/Action/States/eStateToHitter.h"
#include "Script/Match/Action/States/eStateToPitcher.h"
#include "Script/Match/Action/States/eStateToRunner.h"
#include "engine/scene/Routine.h"

class KXAction;
class KXActionCatcher;
class KXActionDefender;
class KXActionHitter;
class KXActor;
class KXPlayerInfo;
class KXSkillRecordInfo;
class SkillControls;
struct SkillData;
enum class eCommonEffect : int32_t;
namespace Tcp::PVP {
struct C2C_SkillActiveInfo;
}

class KXSkill : public Tracked {
public:
    NAMED_ENUM(SkillActive, WindUpOrSetUp = 0, Pitching)

    static std::shared_ptr<KXSkill> Create(eSkillCondition condition);  // none for a skill that is only numbers

    bool IsOnCondition(const KXPlayerInfo* info) const { return m_isOn(*info); }
    bool IsEffectCondition(const KXPlayerInfo* info) const { return m_showsEffect(*info); }

    // The state to enter in place of the one asked for.
    virtual eStateToHitter ExchangeActionBySkill(KXPlayerInfo* info, eStateToHitter state);
    eStateToRunner ExchangeActionBySkill(KXPlayerInfo* info, eStateToRunner state);
    eStateToPitcher ExchangeActionBySkill(KXPlayerInfo* info, eStateToPitcher state);
    virtual eStateToDefender ExchangeActionBySkill(KXPlayerInfo* info, eStateToDefender state);
    virtual eStateToCatcher ExchangeActionBySkill(KXActionCatcher*, eStateToCatcher state) { return state; }

    // Called at every change of step for each holder of the skill, on both sides and in every role.
    virtual void StepListener(KXAction*, eGameStep /*before*/, eGameStep /*next*/) {}
    virtual void SetSkillActive(KXAction*, SkillActive) {}  // the pitcher is about to start his motion
    // The other client's batter has used his skill.
    virtual void SkillActiveMessageReceived(KXActor*, const Tcp::PVP::C2C_SkillActiveInfo&) {}

    virtual eCommonEffect GetSkillEffect(KXPlayerInfo*, eEffectActive, eCommonEffect effect) { return effect; }
    virtual void ActiveEffect(KXPlayerInfo*, eEffectActive) {}
    virtual std::string_view RunnerUIEffect(KXPlayerInfo*) { return {}; }  // the marker above a runner; empty: none
    virtual std::string HiddenSkillDescription(eDefensePosition) { return {}; }  // empty: the row's own
    static std::string GetHiddenSkillDescription(const SkillData& data, eDefensePosition position);

    virtual int GetSkillStat(KXPlayerInfo*, eStatType) { return 0; }  // points to add
    // These four are in percent.
    virtual int GetSpeedMoveBySkill(KXPlayerInfo*) { return 0; }
    virtual int GetHitDistanceBySkill(KXPlayerInfo*) { return 0; }
    virtual int GetSkillReductionErrorBySkill(KXPlayerInfo*) { return 0; }
    virtual int GetThrowSpeedBySkill(KXPlayerInfo*) { return 0; }

    static bool IsNowHitter(const KXPlayerInfo* info);
    static bool IsNowPitcher(const KXPlayerInfo* info);
    static bool IsExerciseMode();

    // Who decides for a side. When the computer plays both, that includes the side that counts as the user's.
    static bool IsUserBatting();
    static bool IsUserFielding();
    static bool IsComputerBatting();
    static bool IsComputerFielding();

protected:
    static KXSkillRecordInfo& RecordOf(const KXAction* action);
    static int Special(const KXPlayerInfo* info, int number);  // of his first skill, counted from 1
    static float Share(const KXPlayerInfo* info, int number);  // the same value as a percentage: 15 gives 0.15
    static void MarkActive(KXPlayerInfo* info);                // for this pitch or play
    static bool IsMarkedActive(const KXPlayerInfo* info);
    static bool IsBeforePitch(eGameStep step) {
        return step == eGameStep::EnterReady || step == eGameStep::InPlayReady;
    }
    static SkillControls& Controls();
    static void Send(KXAction* batter, Tcp::PVP::C2C_SkillActiveInfo message);  // adds who he is
    // Waits for the match's next tick, which a pause holds back. False when the action has ended meanwhile.
    static Routine<bool> NextMatchTick(Ref<KXAction> action);

private:
    using Test = bool (*)(const KXPlayerInfo& player);

    eSkillCondition m_condition{};
    Test m_isOn = nullptr, m_showsEffect = nullptr;
};
