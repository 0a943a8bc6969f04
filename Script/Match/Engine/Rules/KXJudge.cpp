#include "Script/Match/Engine/Rules/KXJudge.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionJudge.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"

KXJudge* Single::Judge() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine ? engine->Judge() : nullptr;
}

KXJudge::KXJudge() = default;
KXJudge::~KXJudge() = default;

void KXJudge::Initialize() {
    if (m_pListBall.empty()) {
        m_pListBall = Single::GameData()->BallList();
    } else {
        ResetBallList();
    }
    if (!m_pSimulBall) {
        m_pSimulBall = Single::GameData()->CreateBall("Simul");
        m_pSimulBall->SetActive(false);
    }
    m_iIdxToCurrentBall = 0;
    m_dicJudges.Clear();
    for (const auto& [type, object] : Single::GameData()->Judges())
        m_dicJudges[type] = std::make_unique<KXActionJudge>(type, object);
    ClearToKeepScore();
    DicSafeInfo.Clear();
    Single::GameState()->EventToStrikeOut.Add(Call<&KXJudge::OnStateEventToStrikeOut>(this));
    Single::GameState()->EventToFourBall.Add(Call<&KXJudge::OnStateEventToFourBall>(this));
}
void KXJudge::DestoryJudge() { m_dicJudges.Clear(); }  // their bodies go as the next are made

void KXJudge::InitToHitterValue() {
    m_bIsNotOut = m_bIsRunnerOut = m_bIsStrike = m_bIsBall = m_bIsFourBall = m_bIsDeadBall = false;
    m_bIsFoul = m_bIsThreeBuntFoul = m_bIsSwing = m_bIsBunt = m_bIsHit = m_bIsSteal = false;
    m_bIsGroundRuleDouble = m_bIsHomeRun = m_bIsEndHitterBox = false;
    m_bIsFlyOut = m_bIsForceOut = m_bIsTagOut = m_bIsStrikeOut = false;
    ForgetCatchError();
    m_iRunnerOutToAllCount = m_iRunnerOutToNoFlyCount = 0;
    m_bIsKeepHitter = true;
    m_pScoreKeepInfo.clear();
    m_pScoreKeepPlayer.clear();
    DicSafeInfo.Clear();
}

void KXJudge::FrameMove() {
    if (m_bIsPause) return;
    UpdateToKeepPlayer();
    UpdateToKeepScore();
    for (const auto& [type, judge] : m_dicJudges) {
        judge->CheckCheatPlayAction();
        judge->FrameMove();
    }
    for (const auto& ball : m_pListBall) ball->FrameMove();
}
void KXJudge::Update() {
    if (m_bIsPause) return;
    for (const auto& ball : m_pListBall) ball->BallUpdate();
}
void KXJudge::Pause(bool pause) {
    m_bIsPause = pause;
    for (const auto& [type, judge] : m_dicJudges) judge->Pause(pause);
}

// ---- balls

KXBall* KXJudge::GetCurrentBall() const {
    const auto index = static_cast<size_t>(m_iIdxToCurrentBall);
    return index < m_pListBall.size() ? m_pListBall[index].get() : nullptr;
}
KXBall* KXJudge::CreateBall() {
    if (KXBall* ball = GetCurrentBall()) {
        ball->Initialize();
        ball->SetActive(false);
        EventDelBall.CallBack(ball);
    }
    m_iIdxToCurrentBall = m_pListBall.empty() ? 0 : (m_iIdxToCurrentBall + 1) % static_cast<int>(m_pListBall.size());
    KXBall* ball = GetCurrentBall();
    if (!ball) return nullptr;
    ball->Initialize();
    ball->SetActive(true);
    ball->SetToggleRender(true);
    ball->AddEventFunc(eBallEvent::BoundToGroundDouble, Call<&KXJudge::OnBallEventToGroundRuleDouble>(this));
    EventCreateBall.CallBack(ball);
    return ball;
}
void KXJudge::DisableBall() {
    for (const auto& ball : m_pListBall) ball->SetActive(false);
}
void KXJudge::ResetBallList() {
    for (const auto& ball : m_pListBall) ball->Initialize();
}
void KXJudge::OnBallEventToGroundRuleDouble() { m_bIsGroundRuleDouble = true; }

// ---- the pitch

void KXJudge::CloseHitter() {
    m_bIsEndHitterBox = true;
    m_bIsKeepHitter = false;
    m_pHomeInPlayer.clear();
}
void KXJudge::CancleCloseHitter() {
    m_bIsEndHitterBox = false;
    m_bIsKeepHitter = true;
}
void KXJudge::SetHitterSwing(eEnterOrder hitterID, bool isHit, bool isBunt) {
    m_bIsBunt = isBunt;
    m_bIsSwing = !isBunt;
    m_bIsStrike = !isHit;
    m_bIsHit = isHit;
    if (!isHit) return;
    if (KXActor* hitter = Single::Engine()->GetActorToAttacker(hitterID))
        (isBunt ? hitter->RecordToHitter.IsBuntHit : hitter->RecordToHitter.IsSwingHit) = true;
    CloseHitter();
}
bool KXJudge::IsHitterBuntting() const {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    return hitter && hitter->IsBuntting();
}
void KXJudge::SetCatcherCatchToPitchBall(eEnterOrder hitterID, Vec3 ballArrivalPos, bool isError) {
    if (IsHitterBuntting()) {
        m_bIsSwing = m_bIsHit = m_bIsBall = false;
        m_bIsBunt = m_bIsStrike = true;
    } else {
        m_bIsStrike = m_bIsStrike || IsStrikeToPos(ballArrivalPos);
        m_bIsBall = !m_bIsStrike;
    }
    if (CheckToNotout(isError)) SetNotOut(hitterID);
}
bool KXJudge::IsStrikeToPos(Vec3 pos) const { return IsStrikeToPos(Single::StrikeZone()->GetSizeToZone(1, 0), pos); }
bool KXJudge::IsStrikeToPos(Vec4 rect, Vec3 pos) {
    return rect.x <= pos.x && pos.x <= rect.z && rect.y <= pos.y && pos.y <= rect.w;
}
bool KXJudge::CheckToNotout(bool isPitchError) const {
    const KXGameState* state = Single::GameState();
    return isPitchError && (m_bIsSwing || m_bIsBunt) && state->m_iStrikeCount >= 2 &&
           (state->Is2Out() || !state->IsMainSafeRunner(eBASE::BASE_1));
}
void KXJudge::SetNotOut(eEnterOrder hitterID) {
    m_bIsNotOut = true;
    if (KXActor* hitter = Single::Engine()->GetActorToAttacker(hitterID)) hitter->RecordToHitter.IsStrikOut = true;
    Single::Recorder()->WriteRecordToStrikeOutCount(hitterID, 1);
    CloseHitter();
}
void KXJudge::SetCatchError(eDefensePosition defenderPosition) {
    const KXBall* ball = GetCurrentBall();
    if (std::exchange(m_bIsCatchError, true) || !ball) return;
    m_bIsFlyDropped = ball->GetBoundCount() == 0;
    m_bIsHitFumbled = !m_bIsFlyDropped && KXHardKXT::IsOutFieldDefender(defenderPosition);
}
void KXJudge::CheckBallCount() {
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    if (!hitter) return;
    m_bIsBall = !m_bIsStrike;
    const eEnterOrder hitterID = hitter->m_tTransform.m_eOrderID;
    if (m_bIsStrike) {
        Single::GameState()->AddStrikeCount(hitterID, 1);
    } else {
        Single::GameState()->AddBallCount(hitterID, 1);
    }
}
void KXJudge::CheckBallCount(const Tcp::PVP::C2C_CatcherCatch& packet) {
    if (packet.bStrike == packet.bBall || !Single::GameStep()->IsPvPStep()) {
        KXUtil::LogError("A pitch is a strike or a ball: the other client's count is not taken.");
        return;
    }
    m_bIsStrike = packet.bStrike;
    CheckBallCount();
}
void KXJudge::SetFoulBall(eEnterOrder hitterID) {
    // Between two players a ball can come down here that the other client's fielder has caught: an out, and no strike.
    if (std::exchange(m_bIsFoul, true) || m_bIsFlyOut) return;
    const int strikes = Single::GameState()->m_iStrikeCount;
    m_bIsThreeBuntFoul = m_bIsBunt && strikes == 2;
    if (strikes <= 1 || m_bIsBunt) Single::GameState()->AddStrikeCount(hitterID, 1, true);
    if (m_bIsThreeBuntFoul) {
        Single::Sound()->PlayOneShotSoundCommentary(KXHardKXT::GetSoundCMToBuntFoul());
        Single::Sound()->PlayOneShotSoundReferee(eSoundID::SoundReferee_Voice_Out_1);
    } else {
        CancleCloseHitter();
    }
}

namespace {
// What ends a batter's turn at the plate.
void EndAtPlate(KXJudge& judge, eEnterOrder hitterID, bool KXJudge::*flag, bool HitterRecordValue::*record,
                std::string_view missing) {
    KXActor* hitter = Single::Engine()->GetActorToAttacker(hitterID);
    if (!hitter) {
        KXUtil::LogError(missing, hitterID);
        return;
    }
    judge.*flag = true;
    hitter->RecordToHitter.*record = true;
    judge.CloseHitter();
}
}  // namespace
void KXJudge::OnStateEventToStrikeOut(eEnterOrder hitterID) {
    EndAtPlate(*this, hitterID, &KXJudge::m_bIsStrikeOut, &HitterRecordValue::IsStrikOut,
               "스트라이크 아웃된 타자가 없습니다!!(OrderID : {0})");
    if (KXActor* pitcher = Single::Engine()->GetActorToPitcher())
        pitcher->m_pInfo->SkillRecordInfo.bVelocityByHitAndScore = false;
}
void KXJudge::OnStateEventToFourBall(eEnterOrder hitterID) {
    EndAtPlate(*this, hitterID, &KXJudge::m_bIsFourBall, &HitterRecordValue::IsFourBall,
               "포볼된 타자가 없습니다!!(OrderID : {0})");
}
void KXJudge::OnActionEventToDeadBall(eEnterOrder hitterID, eEnterOrder) {
    EndAtPlate(*this, hitterID, &KXJudge::m_bIsDeadBall, &HitterRecordValue::IsDeadBall,
               "데드볼된 타자가 없습니다!!(OrderID : {0})");
}

// How far a pitch lies outside the zone, as the strength that it takes from a hit.
float KXJudge::GetBallSubtractPoint(Vec3 pos) const {
    constexpr float Least = 18, Most = 50, Step = 2.5f, Growth = 0.05f;
    float point = Least;
    for (float scale = 1; point < Most && !IsStrikeToPos(Single::StrikeZone()->GetSizeToZone(scale, 0), pos);
         scale += Growth)
        point += Step;
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false);
    return hitter ? point * hitter->m_pInfo->GetBallReduceAdventage() : point;
}
bool KXJudge::IsSafeBase1ToHitterRunner() const {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    return hitter && hitter->m_eBaseOfSafe() > eBASE::BASE_HOME;
}

// ---- outs

namespace {
// None also once the winning run has ended the match.
KXActor* ActorToPutOut(eEnterOrder runnerID, std::string_view missing) {
    KXActor* runner = Single::Engine()->GetActorToAttacker(runnerID);
    if (!runner) KXUtil::LogError(missing, runnerID);
    return Single::GameState()->IsByeHit() ? nullptr : runner;
}
}  // namespace
void KXJudge::SetFlyOut(eEnterOrder runnerID, eDefensePosition defenderPosition) {
    KXActor* runner = ActorToPutOut(runnerID, "[KXJudge] 플라이 아웃된 주자가 없습니다.(OrderID : {0})");
    if (!runner) return;
    runner->RecordToHitter.IsFlyOut = m_bIsFlyOut = true;
    OutRunner(runnerID, defenderPosition, eBASE::BASE_NONE, eOutType::FlyOut);
    EventToFlyOut.CallBack(runnerID);
}
void KXJudge::SetForceOut(eEnterOrder runnerID, eDefensePosition defenderPosition, eBASE base) {
    KXActor* runner = ActorToPutOut(runnerID, "[KXJudge] 포스아웃된 주자가 없습니다.(OrderID : {0})");
    if (!runner) return;
    runner->RecordToHitter.IsForceOut = m_bIsForceOut = true;
    m_bIsTagOut = false;
    OutRunner(runnerID, defenderPosition, base, eOutType::ForceOut);
    EventToForceOut.CallBack(runnerID);
}
void KXJudge::SetTagOut(eEnterOrder runnerID, eDefensePosition defenderPosition, eBASE base) {
    KXActor* runner = ActorToPutOut(runnerID, "[KXJudge] 태그 아웃된 주자가 없습니다.(OrderID : {0})");
    if (!runner) return;
    runner->RecordToHitter.IsTagOut = m_bIsTagOut = true;
    m_bIsForceOut = false;
    OutRunner(runnerID, defenderPosition, base, eOutType::TagOut);
    EventToTagOut.CallBack(runnerID);
}

void KXJudge::OutRunner(eEnterOrder outRunnerID, eDefensePosition defenderPosition, eBASE outBase, eOutType type) {
    KXActionHitter* runner = Single::Engine()->GetActionToAttacker(outRunnerID);
    if (!runner) return KXUtil::LogError("[KXJudge] 아웃된 주자가 없습니다.(Runner : {0})", outRunnerID);
    Single::GameState()->AddOutCount(1);
    CountRunnerOut(*runner);
    Single::GameState()->FailSteal(outRunnerID);
    const bool isBatter = runner->Actor == Single::Engine()->GetActorToNowHitter(false);
    if (!isBatter) {
        m_bIsRunnerOut = true;
        if (KXActionHitter* batting = Single::Engine()->GetActionToNowHitter(false); m_bIsHit && batting) {
            batting->CancleSacrificeFly(runner);
            batting->CancleSacrificeBunt(runner);
            batting->SetFrontRunnerOut(runner);
        }
    }

    if (IsNiceCatch(defenderPosition, outBase, type))
        Single::Engine()
            ->GetActionToDefender(defenderPosition)
            ->Info()
            ->HitterMentalCheck(eWriteRecordToBatter::NiceCatchOut, 1);
    PlaySoundToRunnerOut(outRunnerID, defenderPosition, outBase, type);
    runner->SetAnimToOut();
    if (Single::GameState()->Is3Out()) KXUtil::ForEachToRunner([](KXActionHitter* other) { other->SetAnimToOut(); });

    CreditFielders(defenderPosition, type);
    std::erase(m_pScoreKeepInfo, outRunnerID);
    if (Single::GameState()->Is3Out() && isBatter && !IsSafeBase1ToHitterRunner())
        ClearToKeepScore();  // the batter makes the last out before first base: nobody has scored
}

void KXJudge::CountRunnerOut(KXActionHitter& runner) {
    if (Single::GameStep()->IsCurrentStep(eGameStep::StealPlay))
        runner.Info()->HitterMentalCheck(eWriteRecordToBatter::StealOut, 1);
    if (Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay))
        runner.Info()->HitterMentalCheck(eWriteRecordToBatter::CheckOut, 1);
    ++m_iRunnerOutToAllCount;
    if (m_iRunnerOutToAllCount == 2) {
        KXBall* ball = GetCurrentBall();
        if (KXActor* fielder = ball ? ball->AttachInfo().m_pFirstCatchActor.Get() : nullptr)
            fielder->m_pInfo->WriteRecordToBatter(fielder, eWriteRecordToBatter::DoubleOutPlay, 1);
        if (KXActor* pitcher = Single::Engine()->GetActorToPitcher())
            pitcher->m_pInfo->WriteRecordToPitcher(pitcher, eWriteRecordToPitcher::DoubleOutPlay, 1);
    }
    if (!m_bIsFlyOut) ++m_iRunnerOutToNoFlyCount;
    if (KXActor* hitter = Single::Engine()->GetActorToNowHitter(false)) {
        hitter->RecordToHitter.iRunnerOutToAllCount = m_iRunnerOutToAllCount;
        if (!m_bIsFlyOut) hitter->RecordToHitter.iRunnerOutToNoFlyCount = m_iRunnerOutToNoFlyCount;
    }
}

// Of a fly, whoever caught it; else all through whose hands the ball went.
void KXJudge::CreditFielders(eDefensePosition defenderPosition, eOutType type) {
    const auto Credit = [](KXActor* credited, eWriteRecordToBatter record) {
        if (credited) credited->m_pInfo->WriteRecordToBatter(credited, record, 1);
    };
    if (type == eOutType::FlyOut)
        Credit(Single::Engine()->GetActorToDefender(defenderPosition), eWriteRecordToBatter::FlyOutCatch);
    KXBall* ball = GetCurrentBall();
    if (!ball) return;
    const auto handlers = std::exchange(ball->AttachInfo().m_listCatchActor, {});
    if (type != eOutType::ForceOut && type != eOutType::TagOut) return;
    for (auto fielder = handlers.begin(); fielder != handlers.end(); ++fielder)
        if (std::find(handlers.begin(), fielder, *fielder) == fielder)  // once, however often he had the ball
            Credit(fielder->Get(), eWriteRecordToBatter::OutAssist);
}

bool KXJudge::IsDoublePlay(eBASE outBase, eOutType type) const {
    return type != eOutType::None && outBase != eBASE::BASE_HOME && m_iRunnerOutToAllCount == 2;
}
bool KXJudge::IsNiceCatch(eDefensePosition defenderPosition, eBASE outBase, eOutType type) const {
    const KXActionDefender* fielder = Single::Engine()->GetActionToDefender(defenderPosition);
    return type == eOutType::FlyOut && !IsDoublePlay(outBase, type) && GetCurrentBall() && fielder &&
           (fielder->IsStateToDiveCatch() || fielder->IsStateToSlidingCatch() || fielder->IsStateToJumpCatch());
}

void KXJudge::PlaySoundToRunnerOut(eEnterOrder outRunnerID, eDefensePosition defenderPosition, eBASE outBase,
                                   eOutType type) {
    const KXBall* ball = GetCurrentBall();
    const KXActionDefender* fielder = Single::Engine()->GetActionToDefender(defenderPosition);
    const KXActionHitter* runner = Single::Engine()->GetActionToAttacker(outRunnerID);
    ShowDice scope;  // which words are said changes nothing
    SoundManagerKXT* sound = Single::Sound();
    if (IsDoublePlay(outBase, type)) {
        sound->PlayOneShotSoundCommentary(m_bIsFlyOut ? KXHardKXT::GetSoundToDoublePlay()
                                                      : KXHardKXT::GetSoundToDoublePlayOfNoFly());
        sound->PlayOneShotSoundSpectator(eSoundID::SoundSpectator_spectator_cheer_jeer);
    } else if (IsNiceCatch(defenderPosition, outBase, type)) {
        sound->PlayOneShotSoundCommentary(fielder->IsStateToDiveCatch() ? eSoundID::SoundCommentary_CB_I_L_ALL_4
                                                                        : eSoundID::SoundCommentary_CB_I_L_ALL_5);
    } else if (type == eOutType::FlyOut && ball && fielder) {
        sound->PlayOneShotSoundCommentary(KXHardKXT::GetSound_FlyOut(defenderPosition));
    } else if (type == eOutType::ForceOut && runner) {
        constexpr float StillFar = 0.67f;  // of his way
        const eBASE fromBase = runner->m_eBaseOfSafe();
        const bool isRelaxed = runner->GetDistRatioToBase(fromBase, KXHardKXT::GetNextBase(fromBase)) < StillFar;
        sound->PlayOneShotSoundCommentary(isRelaxed ? KXHardKXT::GetSound_ForceOutOfRelax()
                                                    : KXHardKXT::GetSound_ForceOut());
    } else if (type == eOutType::TagOut && runner && ball && ball->GetAttachAction()) {
        eSoundID id;
        if (m_bIsSteal) {
            id = KXHardKXT::GetBaseDist(runner->m_eBaseOfSafe(), runner->m_eBaseOfMainSafe()) != 0
                     ? eSoundID::SoundCommentary_AD_FT_TAG_O_3
                 : ball->GetAttachAction()->m_pThrowInfo.m_eThrowerDefPos == eDefensePosition::CATCHER
                     ? KXHardKXT::GetSound_StealThrowerOfCatcher()
                     : KXHardKXT::GetSound_Steal();
        } else {
            id = outBase == eBASE::BASE_HOME ? KXHardKXT::GetSound_TagOutOfHomeBase()
                 : outBase >= eBASE::BASE_1  ? KXHardKXT::GetSound_TagOutOf123Base()
                                             : KXHardKXT::GetSound_TagOutOfLineBase();
        }
        sound->PlayOneShotSoundCommentary(id);
    }
}

// ---- safe runners

void KXJudge::SetSafeToTag(eEnterOrder runnerID, eBASE) {
    if (runnerID == eEnterOrder::NONE) return KXUtil::LogError("[KXJudge] 태그세이프된 주자 ID가 NONE입니다.");
    PlaySoundToRunnerSafe(runnerID);
}
void KXJudge::SetSafeToForce(eEnterOrder runnerID, eBASE) {
    if (runnerID == eEnterOrder::NONE) return KXUtil::LogError("[KXJudge] 포스세이프 된 주자 ID가 NONE입니다.");
    PlaySoundToRunnerSafe(runnerID);
}
void KXJudge::PlaySoundToRunnerSafe(eEnterOrder runnerID) {
    const KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID);
    if (!GetCurrentBall() || !runner) return;
    ShowDice scope;
    const int Relaxed = KXTimerKXT::GetRevisionAbility(25);  // ticks since he was safe
    const bool isRelaxed = Single::Engine()->m_lFixedUpdateCount - runner->m_lSafeOfEngineTic() > Relaxed;
    const bool isMainBase = KXHardKXT::GetBaseDist(runner->m_eBaseOfSafe(), runner->m_eBaseOfMainSafe()) == 0;
    Single::Sound()->PlayOneShotSoundCommentary(isMainBase   ? KXHardKXT::GetSound_MainSafe(isRelaxed)
                                                : m_bIsSteal ? KXHardKXT::GetSound_Safe_Steal(isRelaxed)
                                                             : KXHardKXT::GetSound_Safe(isRelaxed));
}
void KXJudge::OnEventToSafeBase1(eEnterOrder runnerID) {
    if (runnerID != eEnterOrder::NONE) EventToSafeBase1.CallBack(runnerID);
}
void KXJudge::OnEventToSafeBase2(eEnterOrder runnerID) {
    if (runnerID != eEnterOrder::NONE) EventToSafeBase2.CallBack(runnerID);
}
void KXJudge::OnEventToSafeBase3(eEnterOrder runnerID) {
    if (runnerID != eEnterOrder::NONE) EventToSafeBase3.CallBack(runnerID);
}
void KXJudge::OnEventToSafeBaseHome(eEnterOrder runnerID) {
    if (runnerID == eEnterOrder::NONE) return;
    SetHomeIn(runnerID);
    EventToSafeBaseHome.CallBack(runnerID);
}
bool KXJudge::IsSafeInfo(eEnterOrder runnerID, eBASE base) {
    return std::exchange(DicSafeInfo[runnerID], base) == base;
}

// ---- umpires

void KXJudge::JudgeActionControl(eJudge judgeType, eCtrlToJudge command) {
    const auto* ppJudge = m_dicJudges.Find(judgeType);
    if (!ppJudge) return;
    KXActionJudge& judge = **ppJudge;
    switch (command) {
    case eCtrlToJudge::EnterPlayer: judge.SetAnimToEnter(); break;
    case eCtrlToJudge::IdleToBasicPos: judge.SetAnimToIdleOfBasicPos(); break;
    case eCtrlToJudge::IdleToReady: judge.SetAnimToIdleOfReady(); break;
    case eCtrlToJudge::IdleToAround: judge.SetAnimToIdleOfLookAround(); break;
    case eCtrlToJudge::IdleToStand: judge.SetAnimToIdleOfStand(); break;
    case eCtrlToJudge::BaseOut: judge.SetAnimToOut(); break;
    case eCtrlToJudge::BaseSafe: judge.SetAnimToSafe(); break;
    case eCtrlToJudge::Strike: judge.SetAnimToStrike(); break;
    case eCtrlToJudge::StrikeOut: judge.SetAnimToStrikeOut(); break;
    case eCtrlToJudge::Error: judge.SetAnimToError(); break;
    case eCtrlToJudge::DeadBall: judge.SetAnimToDeadBall(); break;
    case eCtrlToJudge::ToggleCameraViewMode: judge.SetToggleToCamera(); break;
    case eCtrlToJudge::ToggleOn: judge.SetActive(true); break;
    case eCtrlToJudge::ToggleOff: judge.SetActive(false); break;
    case eCtrlToJudge::MoveAIOn: judge.m_bIsMoveAI = true; break;
    case eCtrlToJudge::MoveAIOff: judge.m_bIsMoveAI = false; break;
    case eCtrlToJudge::RunToDugout: judge.SetAnimToRunOfDogout(); break;
    }
}
