#include "Script/DevTools/Tools/KXCtrlGameState.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/DevTools/Tools/MarkerSphere.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXActorCtrl_Runner.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/Framework/ConnectInput.h"

namespace {

bool IsHitSimul() { return Single::GameInfo()->m_eGameMode == PacketData::eGameMode::HitSimul; }

// A field that mirrors one value of the match.
struct MirroredField {
    std::string_view field;
    void (*read)(KXCtrlGameState& tool);
    void (*write)(const KXCtrlGameState& tool);
};
#define LINK(field, value)                                                                                             \
    MirroredField {                                                                                                    \
        #field, [](KXCtrlGameState& tool) { tool.field = value; },                                                     \
            [](const KXCtrlGameState& tool) { value = tool.field; }                                                    \
    }
#define LINK_GUARDED(field, reader, writer, member)                                                                    \
    MirroredField {                                                                                                    \
        #field, [](KXCtrlGameState& tool) { tool.field = reader->member; }, [](const KXCtrlGameState& tool) {          \
            if (auto* values = writer) values->member = tool.field;                                                    \
        }                                                                                                              \
    }
#define SWITCH(field, member) LINK_GUARDED(field, Single::Hard(), MatchCheats::Switches(), member)
#define CONSTANT(field, member) LINK_GUARDED(field, Single::HardValue(), MatchCheats::Balance(), member)

constexpr MirroredField Links[] = {
    SWITCH(bErrorPitch, m_bIsErrorPitching),
    SWITCH(bDeadBallPitch, m_bIsDeadBallPitching),
    SWITCH(eCheckBasePitch, m_eAICheckBase),
    SWITCH(vPitchPos, vPitchPos),
    SWITCH(ePitchingType, m_ePitchType),
    SWITCH(fChangeToPitch, m_fChangeToPitch),
    SWITCH(bAimBatting, m_bAimBatting),
    SWITCH(bAIDoTagUp, m_bAiDoTagUp),
    SWITCH(bDoNotReturn, m_bDoNotReturn),
    SWITCH(fHittingPower, m_fHittingPower),
    SWITCH(vHittingDirection, vHittingDirection),
    SWITCH(bIsFoulFly, m_fbIsFoulFly),
    SWITCH(bIsFalseSwing, m_fbIsFalseSwing),
    SWITCH(fAddDirectionX, m_fAddDirectionX),
    SWITCH(IsNoStatDefense, m_bIsNoStatDefense),
    SWITCH(DefenderMistake, m_bIsDefenderMistate),
    SWITCH(bThrowError, m_bThrowError),
    SWITCH(vSkill, m_vSkill),
    SWITCH(eShift, m_eSimulCtrlShift),
    SWITCH(bHeadRotate, m_bHeadRotate),
    SWITCH(vPower_XuserYoppo, m_vPower),
    SWITCH(vContact_XuserYoppo, m_vContact),
    SWITCH(vRunSpeed_XuserYoppo, m_vRunSpeed),
    SWITCH(vThrowing_XuserYoppo, m_vThrowing),
    SWITCH(vDefend_XuserYoppo, m_vDefend),
    SWITCH(vControl_XuserYoppo, m_vControl),
    SWITCH(vStamina_XuserYoppo, m_vStamina),
    SWITCH(vVelocity, m_vVelocity),
    SWITCH(vMovement, m_vMovement),
    SWITCH(m_fRunnerRunSpeed, m_fRunnerRunSpeed),
    SWITCH(m_eRunnerStopType, m_eRunnerStopType),
    SWITCH(m_eEffectAuraGrade, m_eEffectAuraGrade),
    SWITCH(m_iEffectAuraLeve, m_iEffectAuraLeve),
    SWITCH(bAutoBatting, m_bAutoSwing),
    SWITCH(bAIBatting, m_bAiSwing),
    SWITCH(bAINonBatting, m_bAiNonSwing),
    SWITCH(bAIBuntting, m_bAiBuntting),
    CONSTANT(fDecreaseSpeedToTurn, f_RUN_DecreaseSpeedToTurn),
    CONSTANT(fSwingDelay, f_HT_SwingDalyTime),
    CONSTANT(fThrowY_Shortest, f_DEF_ThrowY_Shortest),
    CONSTANT(fThrowY_Short, f_DEF_ThrowY_Short),
    CONSTANT(fThrowY_Normal, f_DEF_ThrowY_Normal),
    CONSTANT(fThrowY_Long, f_DEF_ThrowY_Long),
    CONSTANT(fThrowY_Longest, f_DEF_ThrowY_Longest),
    CONSTANT(fInfielderCatchAniTimeScale, f_DEF_InfielderCatchAniTimeScale),
    CONSTANT(fOutfielderCatchAniTimeScale, f_DEF_OutfielderCatchAniTimeScale),
    CONSTANT(fInfielderThrowAniTimeScale, f_DEF_InfielderThrowAniTimeScale),
    CONSTANT(fOutfielderThrowAniTimeScale, f_DEF_OutfielderThrowAniTimeScale),
    CONSTANT(m_fBaseGaugeSpeed, f_BaseGaugeSpeed),
    CONSTANT(m_fAddGaugeSpeed, f_AddGaugeSpeed),
};
// These are not written in the game mode HitSimul.
constexpr MirroredField LinksOfOtherModes[] = {
    SWITCH(NodoubtHomeRunStep, m_eHomeAction),
    SWITCH(fPvPSync, m_fPvPSync),
    LINK(OnePlayer, Single::GameData()->m_eSelectOnePlayer),
    LINK(eSimulMode, Single::GameInfo()->m_eSimulMode),
};
constexpr MirroredField Counts[] = {
    LINK(iInningCount, Single::GameState()->m_iInningCount),
    LINK(iStrikeCount, Single::GameState()->m_iStrikeCount),
    LINK(iBallCount, Single::GameState()->m_iBallCount),
    LINK(iOutCount, Single::GameState()->m_iOutCount),
};
#undef CONSTANT
#undef SWITCH
#undef LINK_GUARDED
#undef LINK

void Write(std::span<const MirroredField> links, const KXCtrlGameState& tool, std::string_view field) {
    const auto link = std::ranges::find(links, field, &MirroredField::field);
    if (link != links.end()) link->write(tool);
}

void AddRuns(KXTeam& team, int runs) {
    if (!IsHitSimul() || runs == 0) return;
    KXGameState& state = *Single::GameState();
    team.Info()->AddScore(state.m_iInningCount, eEnterOrder::STARTTING_HITTER_1, runs);
    Single::GameStep()->MoveTo(eGameStep::InPlayReady);
}
void SetRuns(KXTeam& team, int total) { AddRuns(team, total - team.Info()->iTotalScore); }

void RecalculateDefenceData() {
    for (KXTeam* team : {Single::TeamOpponent(), Single::TeamUser()}) {
        team->CalcAvergeThrowSpeed();
        team->CalcAvergeDefence();
        team->CalcAvergeRunSpeed();
    }
    Single::Engine()->ExtractionStandardMinMaxGap();
}

void SetPlayerLevel(KXTeam& team, int level) {
    constexpr int Highest = 14;
    if (level >= 1 && level <= Highest) team.CheatPlayerLv(level);
    RecalculateDefenceData();
}

void SetUserLevel(KXTeam& team, int level) {
    constexpr int Highest = 13;
    if (level >= 1 && level <= Highest) team.CheatUserLv(level);
    RecalculateDefenceData();
}

void DressUser(KXCtrlGameState& tool) {
    if (tool.UserUnifrom != eUniform::None)
        Single::TeamUser()->CheatPlayerUnifrom(NameOf(tool.UserUnifrom), tool.UserUniformIsHome);
}
void DressOpponent(KXCtrlGameState& tool) {
    if (tool.OpponentUnifrom != eUniform::None)
        Single::TeamOpponent()->CheatPlayerUnifrom(NameOf(tool.OpponentUnifrom), tool.OpponentUniformIsHome);
}

void GiveSkills(KXCtrlGameState&) {
    Single::TeamUser()->SetCheatSkill();
    Single::TeamOpponent()->SetCheatSkill();
}

void StartRetsetBalance(KXCtrlGameState&) { Single::Engine()->ReSetBalance(); }

void StopSwingsForBunt(KXCtrlGameState& tool) {
    if (!tool.bAIBuntting) return;
    MatchCheats::Set(&DevSwitches::m_bAiSwing, false);
    MatchCheats::Set(&DevSwitches::m_bAutoSwing, false);
}

// What an edit of a field does beyond writing its link.
constexpr std::pair<std::string_view, void (*)(KXCtrlGameState&)> Reactions[] = {
    {"bStaticCount",
     [](KXCtrlGameState& t) {
         t.bStaticCount &= IsHitSimul();
         MatchCheats::Set(&DevSwitches::m_bStaticCount, t.bStaticCount);
     }},
    {"iAddUserScore", [](KXCtrlGameState& t) { AddRuns(*Single::TeamUser(), std::exchange(t.iAddUserScore, 0)); }},
    {"iAddOpponentScore",
     [](KXCtrlGameState& t) { AddRuns(*Single::TeamOpponent(), std::exchange(t.iAddOpponentScore, 0)); }},
    {"iCurrentUserScore", [](KXCtrlGameState& t) { SetRuns(*Single::TeamUser(), t.iCurrentUserScore); }},
    {"iCurrentOpponentScore", [](KXCtrlGameState& t) { SetRuns(*Single::TeamOpponent(), t.iCurrentOpponentScore); }},
    {"PitchTo",
     [](KXCtrlGameState& t) { MatchCheats::Set(&DevSwitches::vPitchPos, KXCtrlGameState::DrawPitchPos(t.PitchTo)); }},
    {"bAutoBatting", [](KXCtrlGameState& t) { MatchCheats::Switches()->SetAutoSwing(t.bAutoBatting); }},
    {"bAIBatting", [](KXCtrlGameState& t) { MatchCheats::Switches()->SetAISwing(t.bAIBatting); }},
    {"bAINonBatting", [](KXCtrlGameState& t) { MatchCheats::Switches()->SetAINonSwing(t.bAINonBatting); }},
    {"bAIBuntting", StopSwingsForBunt},
    {"iHomeTeamAILevel", [](KXCtrlGameState& t) { Single::Engine()->GetTeamToHome()->SetAILevel(t.iHomeTeamAILevel); }},
    {"iAwayTeamAILevel", [](KXCtrlGameState& t) { Single::Engine()->GetTeamToAway()->SetAILevel(t.iAwayTeamAILevel); }},
    {"iErrorRatioByElo",
     [](KXCtrlGameState& t) {
         if (t.iErrorRatioByElo) Single::GameInfo()->MaximumEloPoint = t.iErrorRatioByElo;
     }},
    {"vSkill", GiveSkills},
    {"iUserTeamLv", [](KXCtrlGameState& t) { SetPlayerLevel(*Single::TeamUser(), t.iUserTeamLv); }},
    {"iOpponentTeamLv", [](KXCtrlGameState& t) { SetPlayerLevel(*Single::TeamOpponent(), t.iOpponentTeamLv); }},
    {"iUserLv", [](KXCtrlGameState& t) { SetUserLevel(*Single::TeamUser(), t.iUserLv); }},
    {"iOpponentUserLv", [](KXCtrlGameState& t) { SetUserLevel(*Single::TeamOpponent(), t.iOpponentUserLv); }},
    {"UserUnifrom", DressUser},
    {"UserUniformIsHome", DressUser},
    {"OpponentUnifrom", DressOpponent},
    {"OpponentUniformIsHome", DressOpponent},
    {"vContact_XuserYoppo", StartRetsetBalance},
    {"vThrowing_XuserYoppo", StartRetsetBalance},
    {"vRunSpeed_XuserYoppo", StartRetsetBalance},
    {"bBGMSound", [](KXCtrlGameState& t) { GameData::Instance().m_BGM(t.bBGMSound); }},
    {"bEffectSound", [](KXCtrlGameState& t) { GameData::Instance().m_SFX(t.bEffectSound); }},
};

std::vector<eEnterOrder> OrderIDsOf(const OrderedMap<eEnterOrder, KXActor*>& players) {
    std::vector<eEnterOrder> orderIDs;
    for (const auto& [orderID, actor] : players) orderIDs.push_back(orderID);
    return orderIDs;
}

}  // namespace

Vec3 KXCtrlGameState::DrawPitchPos(PitchPos area) {
    struct Region {
        float left, right, bottom, top;  // metres
    };
    constexpr Region Strike{-0.22f, 0.22f, 0.5f, 1.05f};
    constexpr Region Balls[] = {{0.25f, 0.4f, 0.45f, 1.25f},
                                {-0.4f, -0.25f, 0.45f, 1.25f},
                                {-0.4f, 0.4f, 0.25f, 0.45f},
                                {-0.4f, 0.4f, 1.1f, 1.25f}};
    if (area == PitchPos::NONE) return {};
    const Region& region = area == PitchPos::ONLYSTRIKE ? Strike : Balls[std::min(KXUtil::RandomRange(0, 100) / 25, 3)];
    const float x = KXUtil::RandomRange(region.left, region.right);
    return {x, KXUtil::RandomRange(region.bottom, region.top), 0};
}

void KXCtrlGameState::OnCreate() {
    EventManager::Instance().AddHandler<OnKeyDownEvent>(Call<&KXCtrlGameState::OnKeyDown>(this));
    OnFrame();
}

void KXCtrlGameState::OnDestroy() {
    ClearRunTargetObject();
    if (bStaticCount && !KXHardKXT::IsNull()) MatchCheats::Set(&DevSwitches::m_bStaticCount, false);
}

void KXCtrlGameState::OnFrame() {
    if (!MatchCheats::AreAllowed()) return;
    ReadMatch();
    MoveRunTargets();
}

void KXCtrlGameState::ReadMatch() {
    const KXGameEngineKXT& match = *Single::Engine();
    for (const MirroredField& link : Links) link.read(*this);
    for (const MirroredField& link : LinksOfOtherModes) link.read(*this);
    if (!bStaticCount)
        for (const MirroredField& link : Counts) link.read(*this);
    for (size_t i = 0; i < std::size(Bases); ++i)
        if (!bHoldCurrentBase && !m_isRunnerEdited[i])
            *Runners()[i] = static_cast<eHitters>(Single::GameState()->GetPlayerToMainSafeBase(Bases[i]));
    const KXActor* hitter = match.GetActorToNowHitter();
    NowHitter = hitter ? static_cast<eHitters>(hitter->Info()->eOrderID) : eHitters::None;
    iCurrentUserScore = match.TeamUser()->Info()->iTotalScore;
    iCurrentOpponentScore = match.TeamOpponent()->Info()->iTotalScore;
    iHomeTeamAILevel = match.GetTeamToHome()->GetAILevel();
    iAwayTeamAILevel = match.GetTeamToAway()->GetAILevel();
    vHittingDirectionViewer = vHittingDirection.Normalized();
    bBGMSound = GameData::Instance().m_BGM();
    bEffectSound = GameData::Instance().m_SFX();
    listChangeHitter = OrderIDsOf(match.GetTeamToAttack()->m_dicChangeToHitter);
    listChangePitcher = OrderIDsOf(match.GetTeamToDefense()->m_dicChangeToPitcher);
}

void KXCtrlGameState::OnEdited(std::string_view field) {
    if (!MatchCheats::AreAllowed()) return;
    Write(Links, *this, field);
    IsHitSimul() ? Write(Counts, *this, field) : Write(LinksOfOtherModes, *this, field);
    for (const auto& [name, react] : Reactions)
        if (name == field) react(*this);
    for (size_t i = 0; i < std::size(Bases); ++i)
        if (IsHitSimul() && field == Format("RunnerToBase{0}", i + 1)) m_isRunnerEdited[i] = true;
}

// ---- the holds

void KXCtrlGameState::OnTick() {
    if (!MatchCheats::AreAllowed() || IsPause()) return;
    if (bStaticCount) WriteCounts();
    if (IsHitSimul() && KXHardKXT::IsInPlayStep()) {
        PlaceRunners();
        BookSteals();
    }
    if (PitchTo != PitchPos::NONE) MatchCheats::Set(&DevSwitches::vPitchPos, DrawPitchPos(PitchTo));
    if (eThrowBase != eBASE::BASE_NONE) Single::GameState()->m_eBookingThrowBase = eThrowBase;
    if (fGameSpeed > 0) Single::Timer()->SetGameSpeed(fGameSpeed);
}

void KXCtrlGameState::WriteCounts() const {
    for (const MirroredField& link : Counts) link.write(*this);
}

// A runner who already holds his base is left alone, so that the pitch can come while the hold is on.
void KXCtrlGameState::PlaceRunners() {
    for (size_t i = 0; i < std::size(Bases); ++i) {
        const bool isWanted = std::exchange(m_isRunnerEdited[i], false) || bHoldCurrentBase;
        eHitters& runner = *Runners()[i];
        const auto orderID = static_cast<eEnterOrder>(runner);
        if (!isWanted || orderID == Single::GameState()->GetPlayerToMainSafeBase(Bases[i])) continue;
        const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
        if (hitter && hitter->Info()->eOrderID == orderID) continue;
        runner = static_cast<eHitters>(SetBaseToRunner(orderID, Bases[i]));
        for (eHitters* other : Runners())  // he has left the base that he held
            if (other != &runner && *other == runner) *other = eHitters::None;
    }
}

void KXCtrlGameState::BookSteals() const {
    const bool steals[] = {bIsBase1Steal, bIsBase2Steal, bIsBase3Steal};
    for (size_t i = 0; i < std::size(Bases); ++i) {
        KXActionHitter* runner = steals[i] ? Single::GameState()->GetActionToMainSafeBase(Bases[i]) : nullptr;
        if (runner && !runner->IsStealBase()) runner->SetStealBase();
    }
}

eEnterOrder KXCtrlGameState::SetBaseToRunner(eEnterOrder runner, eBASE base) {
    KXGameState& state = *Single::GameState();
    if (const eEnterOrder before = state.GetPlayerToMainSafeBase(base); before != eEnterOrder::NONE) {
        if (KXActionHitter* outgoing = state.GetActionToMainSafeBase(base)) outgoing->SetAnimToOut();
        state.DelRunner(before);
    }
    auto* controller = dynamic_cast<KXActorCtrl_Runner*>(Single::ActorCtrl()->GetController(eActorType::Runner));
    KXActionHitter* action = Single::Engine()->GetActionToAttacker(runner);
    if (!controller || !action) return eEnterOrder::NONE;
    state.DelRunner(runner);
    action->RemoveFlowAction();
    controller->RegiditRunner(action, base);
    action->Actor->ToggleActor(eActorType::Runner, true);
    action->SetPosToLead();
    action->SetAnimToLeadIdle();
    Single::GameStep()->MoveTo(KXGameStepManager::IsSimulationStep() ? eGameStep::Simulation
                               : state.m_bIsUserAttacker             ? eGameStep::EnterReady
                                                                     : eGameStep::InPlayReady);
    return runner;
}

// The keys 1 to 4 throw to first, second, third and home, or throw the pitcher's first four pitches.
void KXCtrlGameState::OnKeyDown(const OnKeyDownEvent& event) {
    constexpr eBASE Targets[] = {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3, eBASE::BASE_HOME};
    const auto index = static_cast<size_t>(event.key - '1');
    if (index >= std::size(Targets) || !MatchCheats::AreAllowed()) return;
    KXCtrlPort& port = Single::ActorCtrl()->Port();
    if (Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay)) port.Throw(Targets[index]);
    if (!Single::GameStep()->IsCurrentStep(eGameStep::SelectBallType)) return;
    const std::vector<ePitchType> pitches = Single::Engine()->GetActorToPitcher()->Info()->GetPitchType();
    if (index < pitches.size() && port.Pitch(pitches[index])) port.Release();
}

// ---- commands

void KXCtrlGameState::SetPause(bool pause) { Single::Engine()->Pause(pause, ePauseReason::Developer); }
bool KXCtrlGameState::IsPause() const { return Single::Engine()->IsPause; }
void KXCtrlGameState::SetStartDefense() { MatchCheats::Set(&DevSwitches::m_bIsNoDefendding, false); }
void KXCtrlGameState::SetStopDefense() { MatchCheats::Set(&DevSwitches::m_bIsNoDefendding, true); }
void KXCtrlGameState::SetFrame() { Single::Global()->SetFrameRate(iRenderFrame); }
void KXCtrlGameState::SetNextHitter() { Single::GameStep()->MoveTo(eGameStep::EnterHitter); }
void KXCtrlGameState::SetInitStep() { Single::GameStep()->SafeStepToChange(); }

void KXCtrlGameState::ResetDefenderSkillRecord() {
    KXUtil::ForEachToDefender([](KXActionDefender* fielder) {
        KXSkillRecordInfo& record = fielder->Actor->Info()->SkillRecordInfo;
        record.Reset();
        record.StartInning = MatchNow::InningsPlayed();
    });
}

void KXCtrlGameState::ChangeHitter(eEnterOrder hitter) {
    if (!Single::Engine()->GetTeamToAttack()->m_dicChangeToHitter.Has(hitter)) return;
    Single::GameState()->RegeditToChangeHitter(hitter);
    Single::GameStep()->MoveTo(eGameStep::ChangeHitter);
}

void KXCtrlGameState::ChangeRunner(eEnterOrder runner) {
    if (!Single::Engine()->GetTeamToAttack()->m_dicChangeToHitter.Has(runner) ||
        !Single::GameState()->IsMainSafeRunner(eChangeRunnerBase))
        return;
    Single::GameState()->RegeditToChangeRunner(eChangeRunnerBase, runner);
    Single::GameStep()->MoveTo(eGameStep::ChangeRunner);
}

void KXCtrlGameState::ChangePitcher(eEnterOrder pitcher) {
    if (!Single::Engine()->GetTeamToDefense()->m_dicChangeToPitcher.Has(pitcher)) return;
    Single::GameState()->RegeditToChangePitcher(pitcher);
    Single::GameStep()->MoveTo(eGameStep::ChangePitcher);
}

// ---- marks at the points to which the fielders run

void KXCtrlGameState::SetShowDefRunTarget() { m_runTargets.Empty() ? CreateRunTargetObject() : ClearRunTargetObject(); }

void KXCtrlGameState::CreateRunTargetObject() {
    for (const auto& [position, actor] : Single::Engine()->GetTeamToDefense()->m_dicActorToDefPos)
        m_runTargets.Set(position, MarkerSphere::Create("DefRunTarget_" + actor->Info()->strPlayerName()));
}

void KXCtrlGameState::ClearRunTargetObject() {
    for (const auto& [position, marker] : m_runTargets) MarkerSphere::Remove(marker);
    m_runTargets.Clear();
}

void KXCtrlGameState::MoveRunTargets() {
    for (const auto& [position, marker] : m_runTargets) {
        if (!marker) continue;
        const KXActionDefender* fielder = Single::Engine()->GetTeamToDefense()->GetActionToDefender(position);
        marker->SetActive(fielder && fielder->IsStateToRun());
        if (!marker->ActiveSelf()) continue;
        const RunActionInfo& run = fielder->m_pRunInfo;
        marker->place.SetPosition(run.m_pRunTarget ? run.m_pRunTarget->m_vPos : run.m_vTargetPos);
    }
}

DEV_TOOL(KXCtrlGameState, Match)
