#include "Script/Match/Control/KXActorCtrl_Defender.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace {
Vec3 Center() { return Single::HardValue()->v_StrikeCenter; }
Vec3 PlaceOf(const KXActionDefender* defender, eSimulCtrlShift shift) {
    return Single::Engine()->GetTeamToDefense()->GetPosToBasicDefender(defender->GetDefensePos(), shift);
}
Vec3 PlaceOf(const KXActionDefender* defender) {
    return Single::Engine()->GetTeamToDefense()->GetPosToBasicDefender(defender->GetDefensePos());
}
bool IsCatcher(const KXActionDefender* defender) { return defender->GetDefensePos() == eDefensePosition::CATCHER; }
bool IsPitcher(const KXActionDefender* defender) { return defender->GetDefensePos() == eDefensePosition::PITCHER; }
void Show(KXActionDefender* defender) { defender->ToggleActor(defender->GetDefensePos(), true); }
void PutAt(KXActionDefender* defender, Vec3 pos) {
    defender->Actor->SetPosition(pos);
    defender->Actor->SetLook(Center());
}
void RunToPlace(KXActionDefender* defender) {
    defender->InitDefenderValue();
    if (!IsCatcher(defender)) Show(defender);
    defender->SetAnimRunToPosition(eDefenderTypeToRun::Normal, eDefenderAimToRun::Positioning, PlaceOf(defender),
                                   Center(), 0, KXActionDefender::NoAngle);
}
std::string EnterEvent(const KXActionDefender* defender) { return NameOf(defender->GetDefensePos()); }
}  // namespace

bool KXActorCtrl_Defender::Run(int commandID, const KXActorCtrlArgs& args) {
    using T = KXActorCtrl_Defender;
    using enum eCtrlToDefender;
    static constexpr CommandRow<T, eCtrlToDefender> Rows[] = {
        {RecordToPlayCount, &T::RecordToPlayCount},
        {EnterBasicPosition, &T::EnterBasicPosition},
        {ReadyPositioning, &T::ReadyPositioning},
        {BasicPositioning, &T::BasicPositioning},
        {CheckPositioning, &T::CheckPositioning},
        {ReadyDefenderMove, &T::ReadyDefenderMove},
        {ShiftPlay, &T::ShiftPlay},
        {ShiftPlayImmediate, &T::ShiftPlayImmediate},
        {SkipToStandReadyPositioning, &T::SkipToStandReadyPositioning},
        {SkipToDefenseReadyPositioning, &T::SkipToDefenseReadyPositioning},
        {SkipToBasicPositioning, &T::SkipToBasicPositioning},
        {StartHitsDefense, &T::StartHitsDefense},
        {StartPitchToStealDefense, &T::StartPitchToStealDefense},
        {StartStealDefense, &T::StartStealDefense},
        {StartCheckDefense, &T::StartCheckDefense},
        {StartErrorDefense, &T::StartErrorDefense},
        {StopDefense, &T::StopDefense},
        {StopDefenseToNoIdle, &T::StopDefenseToNoIdle},
        {MoveToDugout, &T::MoveToDugout},
        {DelEventToEnter, &T::DelEventToEnter},
        {ToggleOn, &T::ToggleOn},
        {ToggleOff, &T::ToggleOff},
        {EnableHUD, &T::EnableHUD},
        {DisableHUD, &T::DisableHUD},
        {Stretch, &T::Stretch},
        {CalcCatchInfo, &T::CalcCatchInfo},
        {PvPAIJudgeDecision, &T::PvPAIJudgeDecision},
        {ChangeDefender, &T::ChangeDefender},
        {Change_Stretch, &T::ChangeStretch},
    };
    static_assert(ListsAllUpTo(Rows, Change_Stretch));
    return RunOf(this, Rows, commandID, args);
}

// ---- into place

void KXActorCtrl_Defender::RecordToPlayCount(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) {
        Single::Recorder()->WriteRecordToPlayCount(p->Actor, IsPitcher(p) ? eActorType::Pitcher : eActorType::Defender);
    });
    // Who took the pitcher's place at bat or on base relieves him now, before a batter has come up.
    KXTeam* team = Single::Engine()->GetTeamToDefense();
    KXActor *before = team->GetActorToLastPitcher(), *pitcher = Single::Engine()->GetActorToPitcher();
    if (before == pitcher) return;
    Single::Recorder()->ChangePitcher(before, pitcher, team);
    pitcher->RecordToPitcher.InitChangeCount();
}
void KXActorCtrl_Defender::EnterBasicPosition(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) {
        const std::string id = EnterEvent(p);
        Single::Timer()->DelTimeEvent(id);
        Single::Timer()->AddTimeEvent(id, Call<&KXActionDefender::OnCtrlEventToEnterFromDougOut>(p),
                                      KXUtil::RandomRange(0.0f, 0.5f));
    });
}
void KXActorCtrl_Defender::DelEventToEnter(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) { Single::Timer()->DelTimeEvent(EnterEvent(p)); });
}
void KXActorCtrl_Defender::ReadyPositioning(const KXActorCtrlArgs& args) {
    KXUtil::ForEachToDefender(RunToPlace, args.iValue);
}
void KXActorCtrl_Defender::BasicPositioning(const KXActorCtrlArgs& args) {
    constexpr int SkipsCatcher = 1 << static_cast<int>(eDefensePosition::CATCHER);
    KXUtil::ForEachToDefender(RunToPlace, args.iValue | SkipsCatcher);
}
// The order gives the base, 1 to 3. Both enumerations count first base as 3.
void KXActorCtrl_Defender::CheckPositioning(const KXActorCtrlArgs& args) {
    const auto position = static_cast<eDefensePosition>(args.iValue + 2);
    KXActionDefender* defender = Single::Engine()->GetActionToDefender(position);
    if (!defender || position < eDefensePosition::BASE1 || position > eDefensePosition::BASE3) return;
    defender->Actor->SetPosition(KXHardKXT::GetPosToBase(static_cast<eBASE>(args.iValue + 2)));
    defender->Actor->SetLook(KXHardKXT::GetPositionToMound());
}
void KXActorCtrl_Defender::SkipToStandReadyPositioning(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) {
        p->InitDefenderValue();
        PutAt(p, PlaceOf(p));
        Show(p);
        p->SetAnimIdle(eDefenderAimToWait::None);
    });
}
void KXActorCtrl_Defender::SkipToDefenseReadyPositioning(const KXActorCtrlArgs& args) {
    Single::GameState()->m_eSimulCtrlShiftMode = eSimulCtrlShift::Base;
    KXUtil::ForEachToDefender(
        [](KXActionDefender* p) {
            PutAt(p, PlaceOf(p, eSimulCtrlShift::Base));
            p->InitDefenderValue();
            p->Actor->m_fRunnerRevision = 0;
            if (!IsCatcher(p)) Show(p);
            p->SetAnimIdle(eDefenderAimToWait::Defend);
        },
        args.iValue);
}
void KXActorCtrl_Defender::SkipToBasicPositioning(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) {
        p->InitDefenderValue();
        if (!IsCatcher(p)) Show(p);
        PutAt(p, PlaceOf(p));
        p->SetAnimIdle(eDefenderAimToWait::None);
    });
    if (Single::ActorCtrl()->IsCreateController(eActorType::Catcher))
        Single::ActorCtrl()->Execute(eActorType::Catcher, static_cast<int>(eCtrlToCatcher::ToggleCameraViewMode));
}
void KXActorCtrl_Defender::SetDefenderToPosition(const KXActorCtrlArgs& args, eSimulCtrlShift shift) {
    KXUtil::ForEachToDefender(
        [=](KXActionDefender* p) {
            if (IsCatcher(p)) return;
            p->InitDefenderValue();
            Show(p);
            p->SetAcionDataToPosition(PlaceOf(p, shift));
        },
        args.iValue);
}
void KXActorCtrl_Defender::SetDefenderToPositionImmediate(const KXActorCtrlArgs& args, eSimulCtrlShift shift) {
    KXUtil::ForEachToDefender(
        [=](KXActionDefender* p) {
            if (!IsCatcher(p)) p->SetAcionDataToPosition(PlaceOf(p, shift));
        },
        args.iValue);
}

void KXActorCtrl_Defender::ChangeDefender(const KXActorCtrlArgs&) {
    for (const auto& [orderID, incoming] : std::exchange(Single::GameState()->m_dicChangeDefenderPlayer, {}))
        if (orderID != eEnterOrder::STARTTING_PITCHER_1)
            Single::Engine()->GetTeamToDefense()->ChangeDefender(incoming.Get(), orderID);
}

// ---- plays

void KXActorCtrl_Defender::StartDefense(void (KXActionDefender::*play)()) {
    Single::GameState()->InitToStartInPlay_Defender();
    KXUtil::ForEachToDefender([=](KXActionDefender* p) { (p->*play)(); });
    Single::GameState()->m_bIsDefensive = true;
}
void KXActorCtrl_Defender::ShiftPlay(const KXActorCtrlArgs& args) {
    SetDefenderToPosition(args, Single::GameState()->m_eAISimulCtrlShiftMode);
}
void KXActorCtrl_Defender::ShiftPlayImmediate(const KXActorCtrlArgs& args) {
    SetDefenderToPositionImmediate(args, Single::GameState()->m_eAISimulCtrlShiftMode);
}
void KXActorCtrl_Defender::StartHitsDefense(const KXActorCtrlArgs&) {
    if (Single::Hard()->m_bIsNoDefendding) {
        Single::GameState()->InitToStartInPlay_Defender();
        return StopDefense({});
    }
    StartDefense(&KXActionDefender::SetHitsDefendding);
    Single::GameState()->ExceptionFakeCatch();
}
void KXActorCtrl_Defender::StartPitchToStealDefense(const KXActorCtrlArgs&) {
    Single::GameState()->InitToStartInPlay_Defender();
    KXUtil::ForEachToDefender([](KXActionDefender* p) {
        if (p->GetDefensePos() >= eDefensePosition::BASE1 && p->GetDefensePos() <= eDefensePosition::SHORTSTOP)
            p->SetStealPlay();
    });
    Single::GameState()->m_bIsDefensive = true;
}
void KXActorCtrl_Defender::StartStealDefense(const KXActorCtrlArgs&) { StartDefense(&KXActionDefender::SetStealPlay); }
void KXActorCtrl_Defender::StartCheckDefense(const KXActorCtrlArgs&) { StartDefense(&KXActionDefender::SetCheckPlay); }
void KXActorCtrl_Defender::StartErrorDefense(const KXActorCtrlArgs&) {
    StartDefense(&KXActionDefender::SetPitchErrorPlay);
}
void KXActorCtrl_Defender::StopDefense(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) { p->SetStopDefendding(); });
    Single::GameState()->m_bIsDefensive = false;
}
void KXActorCtrl_Defender::StopDefenseToNoIdle(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) { p->SetStopDefenddingToNoIdle(); });
    Single::GameState()->m_bIsDefensive = false;
}
void KXActorCtrl_Defender::CalcCatchInfo(const KXActorCtrlArgs& args) {
    Single::GameState()->InitToStartInPlay_Defender();
    KXUtil::ForEachToDefender([&](KXActionDefender* p) { p->OnlyCalcCatchInfo(args.pHitInfo.get()); });
}

// ---- what is seen

void KXActorCtrl_Defender::MoveToDugout(const KXActorCtrlArgs&) {
    const Vec3 dugout = Single::Engine()->GetTeamToDefense()->GetPosToDougOut();
    const bool endsGame = Single::GameState()->IsEndGameOfEndInning();
    KXUtil::ForEachToDefender([=](KXActionDefender* p) {
        Show(p);
        if (endsGame) {
            p->SetAnimRunToEndGame(p->Actor->GetPosition(), dugout);
        } else {
            p->SetAnimRunToEnter(p->Actor->GetPosition(), dugout);
        }
        p->StopSkillEffect(eEffectActive::Activate_DefendRun);
    });
}
void KXActorCtrl_Defender::ToggleOn(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) { p->ToggleActor(p->Actor->m_eActorType, true); });
}
void KXActorCtrl_Defender::ToggleOff(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) { p->ToggleActor(p->Actor->m_eActorType, false); });
}
namespace {
constexpr int AllButPitcher = 1 << static_cast<int>(eDefensePosition::PITCHER);
}
void KXActorCtrl_Defender::EnableHUD(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) { p->m_bIsSelfHUD = true; }, AllButPitcher);
}
void KXActorCtrl_Defender::DisableHUD(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender(
        [](KXActionDefender* p) {
            p->m_bIsSelfHUD = false;
            p->Actor->SetHUD(false);
        },
        AllButPitcher);
}
void KXActorCtrl_Defender::Stretch(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) { p->SetAnimIdle(eDefenderAimToWait::Stretch); }, AllButPitcher);
}
void KXActorCtrl_Defender::ChangeStretch(const KXActorCtrlArgs&) {
    KXUtil::ForEachToDefender([](KXActionDefender* p) { p->SetAnimIdle(eDefenderAimToWait::PlayerChange_Stretch); },
                              AllButPitcher);
}
