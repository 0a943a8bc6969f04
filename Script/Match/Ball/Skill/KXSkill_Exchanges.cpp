// The states that special skills put in place of the plain ones: a stance, a run or a pitching motion of their own.
#include "Script/Match/Ball/Skill/KXSkill.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

using Player = const KXPlayerInfo&;

bool IsOn(Player player) { return player.GetSkillObject()->IsOnCondition(&player); }
bool ShowsEffect(Player player) { return player.GetSkillObject()->IsEffectCondition(&player); }

ePitchType PitchOfBall() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball ? ball->PitchInfo().PitchType() : ePitchType::None;
}
bool AwaitedPitchComes(Player player) {
    return Single::GameStep()->IsPitchingStepNow() && MatchNow::Pitch() == player.SkillRecordInfo.ePitchTypeSittingOn;
}
bool AwaitedPitchFlies(Player player) { return PitchOfBall() == player.SkillRecordInfo.ePitchTypeSittingOn; }
bool FastballComes(Player) {
    return Single::GameStep()->IsPitchingStepNow() && KXHardKXT::IsFastBall(MatchNow::Pitch());
}
bool FastballFlies(Player) { return KXHardKXT::IsFastBall(PitchOfBall()); }
bool HasLookedOnce(Player player) { return player.SkillRecordInfo.iContinuousLookAt == 1; }
bool IsBallCalled(Player) { return Single::Judge()->m_bIsBall; }
bool IsStrikeCaught(Player) { return MatchNow::IsStep(eGameStep::CatcherCatch) && Single::Judge()->m_bIsStrike; }
bool IsCharging(Player player) {
    const KXActionHitter* batter = Single::Engine()->GetActionToAttacker(player.eOrderID);
    return batter && (batter->IsState(eStateToHitter::HitterR_Skill_Ike_Start) ||
                      batter->IsState(eStateToHitter::HitterR_Skill_Ike_Charging));
}
bool StealsAfterHit(Player player) {
    return MatchNow::IsStep(eGameStep::StealPlay) && player.GetStealingSkillForStealPercent() > 0;
}
bool HasRunBoost(Player player) { return player.SkillRecordInfo.GetSkillRecord(eSkillRecord::Zef_SpeedUP) >= 1; }

// The first row that fits decides.
template<class State> struct Exchange {
    eSkillCondition skill;
    std::initializer_list<State> asked;
    State entered;
    bool (*when)(Player) = nullptr;  // none: always
};

namespace Batter {
using enum eSkillCondition;
using enum eStateToHitter;
const Exchange<eStateToHitter> Table[] = {
    {RhythmHitting, {Idle_N}, Skill_Rudge_Idle, ShowsEffect},
    {RhythmHitting, {SwingReady_N}, Skill_Rudge_SwingReady, ShowsEffect},
    {JustTimingBuff, {Idle_N}, HitterL_Skill_Teo_Idle},
    {SittingOn, {Idle_N}, HitterL_Skill_Suvi_Idle_02, AwaitedPitchComes},
    {SittingOn, {Idle_N}, HitterL_Skill_Suvi_Idle_01},
    {SittingOn, {SwingReady_N}, HitterL_Skill_Suvi_Idle_02_SwingReady, AwaitedPitchFlies},
    {SittingOn, {SwingReady_N}, HitterL_Skill_Suvi_Idle_01_SwingReady},
    {FastballToSlow, {Idle_N}, HitterL_Skill_Ema_Idle_02, FastballComes},
    {FastballToSlow, {Idle_N}, HitterL_Skill_Ema_Idle_01},
    {FastballToSlow, {SwingReady_N}, HitterL_Skill_Ema_Idle_02_SwingReady, FastballFlies},
    {FastballToSlow, {SwingReady_N}, HitterL_Skill_Ema_Idle_01_SwingReady},
    {DefenseSlow, {Idle_N}, HitterR_Skill_Lev_Idle},
    {DefenseSlow, {SwingReady_N}, HitterR_Skill_Lev_SwingReady},
    {LookingBuff, {Idle_N}, HitterR_Skill_Stroud_Idle_01, HasLookedOnce},
    {LookingBuff, {Idle_N}, HitterR_Skill_Stroud_Idle_02, IsOn},
    {LookingBuff, {SwingReady_N, SwingStart}, HitterR_Skill_Stroud_SwingReady, IsOn},
    {LookingBuff, {LookingOther, LookingInside, SideHitArea}, HitterR_Skill_Stroud_Looking, IsOn},
    {LookingBuff, {LookingOther, LookingInside, SideHitArea}, HitterR_Skill_Stroud_Looking_01},
    {StrikeStrikeoutBallFaul, {Idle_N}, HitterL_Skill_Ruvik_Idle},
    {StrikeStrikeoutBallFaul, {SwingReady_N}, HitterL_Skill_Ruvik_SwingReady},
    {StrikeStrikeoutBallFaul, {LookingOther, LookingInside}, HitterL_Skill_Ruvik_Ball_Looking, IsBallCalled},
    {KeepStrikeZone, {Idle_N}, HitterL_Skill_Hoku_Idle},
    {KeepStrikeZone, {SwingReady_N}, HitterL_Skill_Hoku_SwingReady},
    {TieStatThrowRunspeedUp, {Idle_N}, HitterR_Skill_Dov_Idle},
    {TieStatThrowRunspeedUp, {SwingReady_N}, HitterR_Skill_Dov_SwingReady},
    {AllRunSpeedUp, {Idle_N}, HitterR_Skill_Veda_Idle},
    {AllRunSpeedUp, {SwingReady_N}, HitterR_Skill_Veda_SwingReady},
    {ReleaseSwing, {SwingReady_N}, HitterR_Skill_Ike_Charging, IsCharging},
    {DirectionDistanceUp, {Idle_N}, HitterL_Skill_Nils_Idle},
    {DirectionDistanceUp, {SwingReady_N}, HitterL_Skill_Nils_SwingReady},
    {GuessHitting, {Idle_N}, HitterR_Skill_Merrit_Idle},
    {GuessHitting, {SwingReady_N}, HitterR_Skill_Merrit_SwingReady},
};
}  // namespace Batter

namespace Runner {
using enum eSkillCondition;
using enum eStateToRunner;
const Exchange<eStateToRunner> Table[] = {
    {DefenseSlow, {Run_Slow}, Runner_Skill_Lev_Run_Slow},
    {DefenseSlow, {Run_Normal}, Runner_Skill_Lev_Run},
    {KeepStrikeZone, {Run_Slow}, Run_Skill_Hoku_Slow},
    {KeepStrikeZone, {Run_Normal}, Run_Skill_Hoku_Normal},
    {StealUpAfterHit,
     {RunStop_Normal, RunStop_Slow, RunStop_SlidingFeet, RunStop_SlidingHead},
     Runner_Skill_Bertil_Sliding,
     StealsAfterHit},
};
}  // namespace Runner

namespace Pitcher {
using enum eSkillCondition;
using enum eStateToPitcher;
const Exchange<eStateToPitcher> Table[] = {
    {AllRunSpeedUp, {Set_Idle}, PitcherR_Skill_Veda_s_Idle},
    {AllRunSpeedUp, {Set_PitchA}, PitcherR_Skill_Veda_s_PitchA_Underhand},
    {AllRunSpeedUp, {Wide_Idle}, PitcherR_Skill_Veda_w_Idle},
    {AllRunSpeedUp, {Wide_PitchA}, PitcherR_Skill_Veda_w_PitchA_Underhand},
    {AllRunSpeedUp, {Good, Good1, Good2, Good3, KKK}, PitcherR_Skill_Veda_Good},
    {ControlGauge, {Set_PitchA}, PitcherR_Skill_Eamon_s_PitchA},
    {ControlGauge, {Set_PitchB}, PitcherR_Skill_Eamon_s_PitchB},
    {ControlGauge, {Wide_PitchA}, PitcherR_Skill_Eamon_w_PitchA},
    {ControlGauge, {Wide_PitchB}, PitcherR_Skill_Eamon_w_PitchB},
    {ControlGauge, {Stand}, PitcherR_Skill_Eamon_Stand},
    {StrikeStrikeoutBallFaul, {Stand}, PitcherR_Skill_Ruvik_Strike_Stand, IsStrikeCaught},
    {StrikeStrikeoutBallFaul, {Good, Good1, Good2, Good3}, PitcherR_Skill_Ruvik_Good},
    {StrikeStrikeoutBallFaul, {KKK}, PitcherR_Skill_Ruvik_KKK},
};
}  // namespace Pitcher

namespace Fielder {
using enum eSkillCondition;
using enum eStateToDefender;
const std::initializer_list<eStateToDefender> Runs = {Run_Normal, Run_forehand, Run_backhand, Run_Lookback_L,
                                                      Run_Lookback_R};
const Exchange<eStateToDefender> Table[] = {
    {GunSlinger, {Throw_Catcher}, CatcherR_Skill_Tavish_Throw},
    {JumpCatchThrow, Runs, FielderR_Skill_Zef_Run, HasRunBoost},
    {OutfielderSpeedUp, Runs, FielderR_Skill_Talon_Run},
    {TieStatThrowRunspeedUp, Runs, FielderR_Skill_Dov_Run, IsOn},
};
}  // namespace Fielder

template<class State, size_t Rows>
State Exchanged(const Exchange<State> (&table)[Rows], eSkillCondition skill, Player player, State state) {
    for (const Exchange<State>& row : table)
        if (row.skill == skill && std::ranges::count(row.asked, state) && (!row.when || row.when(player)))
            return row.entered;
    return state;
}

}  // namespace

eStateToHitter KXSkill::ExchangeActionBySkill(KXPlayerInfo* info, eStateToHitter state) {
    return Exchanged(Batter::Table, m_condition, *info, state);
}
eStateToRunner KXSkill::ExchangeActionBySkill(KXPlayerInfo* info, eStateToRunner state) {
    return Exchanged(Runner::Table, m_condition, *info, state);
}
eStateToPitcher KXSkill::ExchangeActionBySkill(KXPlayerInfo* info, eStateToPitcher state) {
    return Exchanged(Pitcher::Table, m_condition, *info, state);
}
eStateToDefender KXSkill::ExchangeActionBySkill(KXPlayerInfo* info, eStateToDefender state) {
    return Exchanged(Fielder::Table, m_condition, *info, state);
}
