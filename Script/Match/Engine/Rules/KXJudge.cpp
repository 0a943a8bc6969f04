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
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return pEngine ? pEngine->Judge() : nullptr;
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
    for (const auto& [eType, pObject] : Single::GameData()->Judges())
        m_dicJudges[eType] = std::make_unique<KXActionJudge>(eType, pObject);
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
    for (const auto& [eType, pJudge] : m_dicJudges) {
        pJudge->CheckCheatPlayAction();
        pJudge->FrameMove();
    }
    for (const auto& pBall : m_pListBall) pBall->FrameMove();
}
void KXJudge::Update() {
    if (m_bIsPause) return;
    for (const auto& pBall : m_pListBall) pBall->BallUpdate();
}
void KXJudge::Pause(bool bPause) {
    m_bIsPause = bPause;
    for (const auto& [eType, pJudge] : m_dicJudges) pJudge->Pause(bPause);
}

// ---- balls

KXBall* KXJudge::GetCurrentBall() const {
    const auto index = static_cast<size_t>(m_iIdxToCurrentBall);
    return index < m_pListBall.size() ? m_pListBall[index].get() : nullptr;
}
KXBall* KXJudge::CreateBall() {
    if (KXBall* pBall = GetCurrentBall()) {
        pBall->Initialize();
        pBall->SetActive(false);
        EventDelBall.CallBack(pBall);
    }
    m_iIdxToCurrentBall = m_pListBall.empty() ? 0 : (m_iIdxToCurrentBall + 1) % static_cast<int>(m_pListBall.size());
    KXBall* pBall = GetCurrentBall();
    if (!pBall) return nullptr;
    pBall->Initialize();
    pBall->SetActive(true);
    pBall->SetToggleRender(true);
    pBall->AddEventFunc(eBallEvent::BoundToGroundDouble, Call<&KXJudge::OnBallEventToGroundRuleDouble>(this));
    EventCreateBall.CallBack(pBall);
    return pBall;
}
void KXJudge::DisableBall() {
    for (const auto& pBall : m_pListBall) pBall->SetActive(false);
}
void KXJudge::ResetBallList() {
    for (const auto& pBall : m_pListBall) pBall->Initialize();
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
void KXJudge::SetHitterSwing(eEnterOrder eHitter, bool bHits, bool bIsBunt) {
    m_bIsBunt = bIsBunt;
    m_bIsSwing = !bIsBunt;
    m_bIsStrike = !bHits;
    m_bIsHit = bHits;
    if (!bHits) return;
    if (KXActor* pHitter = Single::Engine()->GetActorToAttacker(eHitter))
        (bIsBunt ? pHitter->RecordToHitter.IsBuntHit : pHitter->RecordToHitter.IsSwingHit) = true;
    CloseHitter();
}
bool KXJudge::IsHitterBuntting() const {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    return pHitter && pHitter->IsBuntting();
}
void KXJudge::SetCatcherCatchToPitchBall(eEnterOrder eHitter, Vec3 vBallArrivalPos, bool bIsError) {
    if (IsHitterBuntting()) {
        m_bIsSwing = m_bIsHit = m_bIsBall = false;
        m_bIsBunt = m_bIsStrike = true;
    } else {
        m_bIsStrike = m_bIsStrike || IsStrikeToPos(vBallArrivalPos);
        m_bIsBall = !m_bIsStrike;
    }
    if (CheckToNotout(bIsError)) SetNotOut(eHitter);
}
bool KXJudge::IsStrikeToPos(Vec3 vPos) const { return IsStrikeToPos(Single::StrikeZone()->GetSizeToZone(1, 0), vPos); }
bool KXJudge::IsStrikeToPos(Vec4 vRect, Vec3 vPos) {
    return vRect.x <= vPos.x && vPos.x <= vRect.z && vRect.y <= vPos.y && vPos.y <= vRect.w;
}
bool KXJudge::CheckToNotout(bool bIsPitchError) const {
    const KXGameState* pState = Single::GameState();
    return bIsPitchError && (m_bIsSwing || m_bIsBunt) && pState->m_iStrikeCount >= 2 &&
           (pState->Is2Out() || !pState->IsMainSafeRunner(eBASE::BASE_1));
}
void KXJudge::SetNotOut(eEnterOrder eHitter) {
    m_bIsNotOut = true;
    if (KXActor* pHitter = Single::Engine()->GetActorToAttacker(eHitter)) pHitter->RecordToHitter.IsStrikOut = true;
    Single::Recorder()->WriteRecordToStrikeOutCount(eHitter, 1);
    CloseHitter();
}
void KXJudge::SetCatchError(eDefensePosition eDefPos) {
    const KXBall* pBall = GetCurrentBall();
    if (std::exchange(m_bIsCatchError, true) || !pBall) return;
    m_bIsFlyDropped = pBall->GetBoundCount() == 0;
    m_bIsHitFumbled = !m_bIsFlyDropped && KXHardKXT::IsOutFieldDefender(eDefPos);
}
void KXJudge::CheckBallCount() {
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    if (!pHitter) return;
    m_bIsBall = !m_bIsStrike;
    const eEnterOrder eHitter = pHitter->m_tTransform.m_eOrderID;
    if (m_bIsStrike) {
        Single::GameState()->AddStrikeCount(eHitter, 1);
    } else {
        Single::GameState()->AddBallCount(eHitter, 1);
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
void KXJudge::SetFoulBall(eEnterOrder eHitter) {
    // Between two players a ball can come down here that the other client's fielder has caught: an out, and no strike.
    if (std::exchange(m_bIsFoul, true) || m_bIsFlyOut) return;
    const int iStrikes = Single::GameState()->m_iStrikeCount;
    m_bIsThreeBuntFoul = m_bIsBunt && iStrikes == 2;
    if (iStrikes <= 1 || m_bIsBunt) Single::GameState()->AddStrikeCount(eHitter, 1, true);
    if (m_bIsThreeBuntFoul) {
        Single::Sound()->PlayOneShotSoundCommentary(KXHardKXT::GetSoundCMToBuntFoul());
        Single::Sound()->PlayOneShotSoundReferee(eSoundID::SoundReferee_Voice_Out_1);
    } else {
        CancleCloseHitter();
    }
}

namespace {
// What ends a batter's turn at the plate.
void EndAtPlate(KXJudge& judge, eEnterOrder eHitter, bool KXJudge::*flag, bool HitterRecordValue::*record,
                std::string_view strMissing) {
    KXActor* pHitter = Single::Engine()->GetActorToAttacker(eHitter);
    if (!pHitter) {
        KXUtil::LogError(strMissing, eHitter);
        return;
    }
    judge.*flag = true;
    pHitter->RecordToHitter.*record = true;
    judge.CloseHitter();
}
}  // namespace
void KXJudge::OnStateEventToStrikeOut(eEnterOrder eHitter) {
    EndAtPlate(*this, eHitter, &KXJudge::m_bIsStrikeOut, &HitterRecordValue::IsStrikOut,
               "스트라이크 아웃된 타자가 없습니다!!(OrderID : {0})");
    if (KXActor* pPitcher = Single::Engine()->GetActorToPitcher())
        pPitcher->m_pInfo->SkillRecordInfo.bVelocityByHitAndScore = false;
}
void KXJudge::OnStateEventToFourBall(eEnterOrder eHitter) {
    EndAtPlate(*this, eHitter, &KXJudge::m_bIsFourBall, &HitterRecordValue::IsFourBall,
               "포볼된 타자가 없습니다!!(OrderID : {0})");
}
void KXJudge::OnActionEventToDeadBall(eEnterOrder eHitter, eEnterOrder) {
    EndAtPlate(*this, eHitter, &KXJudge::m_bIsDeadBall, &HitterRecordValue::IsDeadBall,
               "데드볼된 타자가 없습니다!!(OrderID : {0})");
}

// How far a pitch lies outside the zone, as the strength that it takes from a hit.
float KXJudge::GetBallSubtractPoint(Vec3 vPos) const {
    constexpr float Least = 18, Most = 50, Step = 2.5f, Growth = 0.05f;
    float fPoint = Least;
    for (float fScale = 1; fPoint < Most && !IsStrikeToPos(Single::StrikeZone()->GetSizeToZone(fScale, 0), vPos);
         fScale += Growth)
        fPoint += Step;
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false);
    return pHitter ? fPoint * pHitter->m_pInfo->GetBallReduceAdventage() : fPoint;
}
bool KXJudge::IsSafeBase1ToHitterRunner() const {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    return pHitter && pHitter->m_eBaseOfSafe() > eBASE::BASE_HOME;
}

// ---- outs

namespace {
// None also once the winning run has ended the match.
KXActor* ActorToPutOut(eEnterOrder eRunner, std::string_view strMissing) {
    KXActor* pRunner = Single::Engine()->GetActorToAttacker(eRunner);
    if (!pRunner) KXUtil::LogError(strMissing, eRunner);
    return Single::GameState()->IsByeHit() ? nullptr : pRunner;
}
}  // namespace
void KXJudge::SetFlyOut(eEnterOrder eRunner, eDefensePosition eDefPos) {
    KXActor* pRunner = ActorToPutOut(eRunner, "[KXJudge] 플라이 아웃된 주자가 없습니다.(OrderID : {0})");
    if (!pRunner) return;
    pRunner->RecordToHitter.IsFlyOut = m_bIsFlyOut = true;
    OutRunner(eRunner, eDefPos, eBASE::BASE_NONE, eOutType::FlyOut);
    EventToFlyOut.CallBack(eRunner);
}
void KXJudge::SetForceOut(eEnterOrder eRunner, eDefensePosition eDefPos, eBASE eBase) {
    KXActor* pRunner = ActorToPutOut(eRunner, "[KXJudge] 포스아웃된 주자가 없습니다.(OrderID : {0})");
    if (!pRunner) return;
    pRunner->RecordToHitter.IsForceOut = m_bIsForceOut = true;
    m_bIsTagOut = false;
    OutRunner(eRunner, eDefPos, eBase, eOutType::ForceOut);
    EventToForceOut.CallBack(eRunner);
}
void KXJudge::SetTagOut(eEnterOrder eRunner, eDefensePosition eDefPos, eBASE eBase) {
    KXActor* pRunner = ActorToPutOut(eRunner, "[KXJudge] 태그 아웃된 주자가 없습니다.(OrderID : {0})");
    if (!pRunner) return;
    pRunner->RecordToHitter.IsTagOut = m_bIsTagOut = true;
    m_bIsForceOut = false;
    OutRunner(eRunner, eDefPos, eBase, eOutType::TagOut);
    EventToTagOut.CallBack(eRunner);
}

void KXJudge::OutRunner(eEnterOrder eOutRunner, eDefensePosition eDefPos, eBASE eOutBase, eOutType eType) {
    KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eOutRunner);
    if (!pRunner) return KXUtil::LogError("[KXJudge] 아웃된 주자가 없습니다.(Runner : {0})", eOutRunner);
    Single::GameState()->AddOutCount(1);
    CountRunnerOut(*pRunner);
    Single::GameState()->FailSteal(eOutRunner);
    const bool bBatter = pRunner->Actor == Single::Engine()->GetActorToNowHitter(false);
    if (!bBatter) {
        m_bIsRunnerOut = true;
        if (KXActionHitter* pBatting = Single::Engine()->GetActionToNowHitter(false); m_bIsHit && pBatting) {
            pBatting->CancleSacrificeFly(pRunner);
            pBatting->CancleSacrificeBunt(pRunner);
            pBatting->SetFrontRunnerOut(pRunner);
        }
    }

    if (IsNiceCatch(eDefPos, eOutBase, eType))
        Single::Engine()->GetActionToDefender(eDefPos)->Info()->HitterMentalCheck(eWriteRecordToBatter::NiceCatchOut,
                                                                                  1);
    PlaySoundToRunnerOut(eOutRunner, eDefPos, eOutBase, eType);
    pRunner->SetAnimToOut();
    if (Single::GameState()->Is3Out()) KXUtil::ForEachToRunner([](KXActionHitter* pOther) { pOther->SetAnimToOut(); });

    CreditFielders(eDefPos, eType);
    std::erase(m_pScoreKeepInfo, eOutRunner);
    if (Single::GameState()->Is3Out() && bBatter && !IsSafeBase1ToHitterRunner())
        ClearToKeepScore();  // the batter makes the last out before first base: nobody has scored
}

void KXJudge::CountRunnerOut(KXActionHitter& runner) {
    if (Single::GameStep()->IsCurrentStep(eGameStep::StealPlay))
        runner.Info()->HitterMentalCheck(eWriteRecordToBatter::StealOut, 1);
    if (Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay))
        runner.Info()->HitterMentalCheck(eWriteRecordToBatter::CheckOut, 1);
    ++m_iRunnerOutToAllCount;
    if (m_iRunnerOutToAllCount == 2) {
        KXBall* pBall = GetCurrentBall();
        if (KXActor* pCatcher = pBall ? pBall->AttachInfo().m_pFirstCatchActor.Get() : nullptr)
            pCatcher->m_pInfo->WriteRecordToBatter(pCatcher, eWriteRecordToBatter::DoubleOutPlay, 1);
        if (KXActor* pPitcher = Single::Engine()->GetActorToPitcher())
            pPitcher->m_pInfo->WriteRecordToPitcher(pPitcher, eWriteRecordToPitcher::DoubleOutPlay, 1);
    }
    if (!m_bIsFlyOut) ++m_iRunnerOutToNoFlyCount;
    if (KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false)) {
        pHitter->RecordToHitter.iRunnerOutToAllCount = m_iRunnerOutToAllCount;
        if (!m_bIsFlyOut) pHitter->RecordToHitter.iRunnerOutToNoFlyCount = m_iRunnerOutToNoFlyCount;
    }
}

// Of a fly, whoever caught it; else all through whose hands the ball went.
void KXJudge::CreditFielders(eDefensePosition eDefPos, eOutType eType) {
    const auto Credit = [](KXActor* pFielder, eWriteRecordToBatter eRecord) {
        if (pFielder) pFielder->m_pInfo->WriteRecordToBatter(pFielder, eRecord, 1);
    };
    if (eType == eOutType::FlyOut)
        Credit(Single::Engine()->GetActorToDefender(eDefPos), eWriteRecordToBatter::FlyOutCatch);
    KXBall* pBall = GetCurrentBall();
    if (!pBall) return;
    const auto handlers = std::exchange(pBall->AttachInfo().m_listCatchActor, {});
    if (eType != eOutType::ForceOut && eType != eOutType::TagOut) return;
    for (auto fielder = handlers.begin(); fielder != handlers.end(); ++fielder)
        if (std::find(handlers.begin(), fielder, *fielder) == fielder)  // once, however often he had the ball
            Credit(fielder->Get(), eWriteRecordToBatter::OutAssist);
}

bool KXJudge::IsDoublePlay(eBASE eOutBase, eOutType eType) const {
    return eType != eOutType::None && eOutBase != eBASE::BASE_HOME && m_iRunnerOutToAllCount == 2;
}
bool KXJudge::IsNiceCatch(eDefensePosition eDefPos, eBASE eOutBase, eOutType eType) const {
    const KXActionDefender* pCatcher = Single::Engine()->GetActionToDefender(eDefPos);
    return eType == eOutType::FlyOut && !IsDoublePlay(eOutBase, eType) && GetCurrentBall() && pCatcher &&
           (pCatcher->IsStateToDiveCatch() || pCatcher->IsStateToSlidingCatch() || pCatcher->IsStateToJumpCatch());
}

void KXJudge::PlaySoundToRunnerOut(eEnterOrder eOutRunner, eDefensePosition eDefPos, eBASE eOutBase, eOutType eType) {
    const KXBall* pBall = GetCurrentBall();
    const KXActionDefender* pCatcher = Single::Engine()->GetActionToDefender(eDefPos);
    const KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eOutRunner);
    ShowDice scope;  // which words are said changes nothing
    SoundManagerKXT* pSound = Single::Sound();
    if (IsDoublePlay(eOutBase, eType)) {
        pSound->PlayOneShotSoundCommentary(m_bIsFlyOut ? KXHardKXT::GetSoundToDoublePlay()
                                                       : KXHardKXT::GetSoundToDoublePlayOfNoFly());
        pSound->PlayOneShotSoundSpectator(eSoundID::SoundSpectator_spectator_cheer_jeer);
    } else if (IsNiceCatch(eDefPos, eOutBase, eType)) {
        pSound->PlayOneShotSoundCommentary(pCatcher->IsStateToDiveCatch() ? eSoundID::SoundCommentary_CB_I_L_ALL_4
                                                                          : eSoundID::SoundCommentary_CB_I_L_ALL_5);
    } else if (eType == eOutType::FlyOut && pBall && pCatcher) {
        pSound->PlayOneShotSoundCommentary(KXHardKXT::GetSound_FlyOut(eDefPos));
    } else if (eType == eOutType::ForceOut && pRunner) {
        constexpr float StillFar = 0.67f;  // of his way
        const eBASE eFrom = pRunner->m_eBaseOfSafe();
        const bool bRelax = pRunner->GetDistRatioToBase(eFrom, KXHardKXT::GetNextBase(eFrom)) < StillFar;
        pSound->PlayOneShotSoundCommentary(bRelax ? KXHardKXT::GetSound_ForceOutOfRelax()
                                                  : KXHardKXT::GetSound_ForceOut());
    } else if (eType == eOutType::TagOut && pRunner && pBall && pBall->GetAttachAction()) {
        eSoundID eID;
        if (m_bIsSteal) {
            eID = KXHardKXT::GetBaseDist(pRunner->m_eBaseOfSafe(), pRunner->m_eBaseOfMainSafe()) != 0
                      ? eSoundID::SoundCommentary_AD_FT_TAG_O_3
                  : pBall->GetAttachAction()->m_pThrowInfo.m_eThrowerDefPos == eDefensePosition::CATCHER
                      ? KXHardKXT::GetSound_StealThrowerOfCatcher()
                      : KXHardKXT::GetSound_Steal();
        } else {
            eID = eOutBase == eBASE::BASE_HOME ? KXHardKXT::GetSound_TagOutOfHomeBase()
                  : eOutBase >= eBASE::BASE_1  ? KXHardKXT::GetSound_TagOutOf123Base()
                                               : KXHardKXT::GetSound_TagOutOfLineBase();
        }
        pSound->PlayOneShotSoundCommentary(eID);
    }
}

// ---- safe runners

void KXJudge::SetSafeToTag(eEnterOrder eRunner, eBASE) {
    if (eRunner == eEnterOrder::NONE) return KXUtil::LogError("[KXJudge] 태그세이프된 주자 ID가 NONE입니다.");
    PlaySoundToRunnerSafe(eRunner);
}
void KXJudge::SetSafeToForce(eEnterOrder eRunner, eBASE) {
    if (eRunner == eEnterOrder::NONE) return KXUtil::LogError("[KXJudge] 포스세이프 된 주자 ID가 NONE입니다.");
    PlaySoundToRunnerSafe(eRunner);
}
void KXJudge::PlaySoundToRunnerSafe(eEnterOrder eRunner) {
    const KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner);
    if (!GetCurrentBall() || !pRunner) return;
    ShowDice scope;
    const int Relaxed = KXTimerKXT::GetRevisionAbility(25);  // ticks since he was safe
    const bool bRelax = Single::Engine()->m_lFixedUpdateCount - pRunner->m_lSafeOfEngineTic() > Relaxed;
    const bool bMain = KXHardKXT::GetBaseDist(pRunner->m_eBaseOfSafe(), pRunner->m_eBaseOfMainSafe()) == 0;
    Single::Sound()->PlayOneShotSoundCommentary(bMain        ? KXHardKXT::GetSound_MainSafe(bRelax)
                                                : m_bIsSteal ? KXHardKXT::GetSound_Safe_Steal(bRelax)
                                                             : KXHardKXT::GetSound_Safe(bRelax));
}
void KXJudge::OnEventToSafeBase1(eEnterOrder eRunner) {
    if (eRunner != eEnterOrder::NONE) EventToSafeBase1.CallBack(eRunner);
}
void KXJudge::OnEventToSafeBase2(eEnterOrder eRunner) {
    if (eRunner != eEnterOrder::NONE) EventToSafeBase2.CallBack(eRunner);
}
void KXJudge::OnEventToSafeBase3(eEnterOrder eRunner) {
    if (eRunner != eEnterOrder::NONE) EventToSafeBase3.CallBack(eRunner);
}
void KXJudge::OnEventToSafeBaseHome(eEnterOrder eRunner) {
    if (eRunner == eEnterOrder::NONE) return;
    SetHomeIn(eRunner);
    EventToSafeBaseHome.CallBack(eRunner);
}
bool KXJudge::IsSafeInfo(eEnterOrder eTargetRunner, eBASE eTargetBase) {
    return std::exchange(DicSafeInfo[eTargetRunner], eTargetBase) == eTargetBase;
}

// ---- umpires

void KXJudge::JudgeActionControl(eJudge eJudgeType, eCtrlToJudge eCtrlMenu) {
    const auto* ppJudge = m_dicJudges.Find(eJudgeType);
    if (!ppJudge) return;
    KXActionJudge& judge = **ppJudge;
    switch (eCtrlMenu) {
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
