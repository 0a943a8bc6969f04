#include "Script/UI/InGame/Hud/KXUIGameStateBarManager.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBar_CheatCtrl.h"
#include "Script/UI/InGame/KXUIInGameOptionManager.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerManager.h"
#include "Script/UI/Widgets/KXUIMultiImgButton.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "Script/UI/Widgets/UIWifiController.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"

// ---- its parts

void KXUIGameStateBar_InningCtrl::SetInningInfo(int iInning, eInning eHalf) {
    constexpr float BesideArrow = 8;
    for (size_t i = 0; i < gos_inningtype.size(); ++i) Show(gos_inningtype[i], i + 1 == static_cast<size_t>(eHalf));
    Write(m_pInningInfo, iInning);
    if (m_pInningInfo)
        m_pInningInfo->Place().SetLocalPosition({0, eHalf == eInning::Bottom ? BesideArrow : -BesideArrow, 0});
}

void KXUIGameStateBar_TeamCtrl::SetTeamInfo(int iScore, const KXTeam& cTeam) {
    Write(m_pScore, iScore);
    if (m_pColour) m_pColour->color = MatchFacts::ColourOf(cTeam);
    Show(m_pIsAttack, cTeam.m_bIsAttacker);
    MatchFacts::SetName(m_pName, cTeam);
    SetScoreAction(iScore);
}
void KXUIGameStateBar_TeamCtrl::SetScoreAction(int iScore) {
    if (std::exchange(m_iScore, iScore) >= iScore) return;
    Write(m_pActionScore, iScore);
    if (m_pActionScore) m_pActionScore->Object().SetActive(true);
    for (Tween* pTween : {static_cast<Tween*>(m_pTwsScore.Get()), static_cast<Tween*>(m_pTwaScore.Get())}) {
        if (!pTween) continue;
        pTween->Reset();
        pTween->SetEnabled(true);
        pTween->PlayForward();
    }
}
void KXUIGameStateBar_TeamCtrl::OnEventToEndTweenScale() {
    if (m_pActionScore) m_pActionScore->Place().SetLocalScale({1, 1, 1});
}
void KXUIGameStateBar_TeamCtrl::OnEventToEndTweenAlpha() {
    if (!m_pActionScore) return;
    m_pActionScore->SetAlpha(1);
    m_pActionScore->Object().SetActive(false);
}

void KXUIGameStateBar_BallCountCtrl::Light(const std::vector<Ref<SceneObject>>& arrLamp, int iCount) {
    for (size_t i = 0; i < arrLamp.size(); ++i) Show(arrLamp[i], static_cast<int>(i) < iCount);
}
void KXUIGameStateBar_BaseCtrl::SetActiveToBase(eBASE eBase, bool bTaken) {
    if (eBase == eBASE::BASE_1) Show(m_pBase1On, bTaken);
    if (eBase == eBASE::BASE_2) Show(m_pBase2On, bTaken);
    if (eBase == eBASE::BASE_3) Show(m_pBase3On, bTaken);
}

void KXUIGameStateBar_ButtonsCtrl::SetState(eGameStateBarButton eButton, ButtonState eState) {
    KXUIMultiImgButton* pButton = eButton == eGameStateBarButton::Option         ? m_pOption.Get()
                                  : eButton == eGameStateBarButton::ChangePlayer ? m_pChangePlayer.Get()
                                                                                 : nullptr;
    if (pButton && pButton->GetState() != eState) pButton->SetState(eState);
}
ButtonState KXUIGameStateBar_ButtonsCtrl::GetOptionButtonState() const {
    return m_pOption ? m_pOption->GetState() : ButtonState::Disabled;
}

// ---- the bar

void KXUIGameStateBarManager::OnFrame() {
    if (!KXGameEngineKXT::Living() || !Single::GameState() || !IsActive()) return;
    SetEnableButton(IsButtonsDue());
    Show(m_goBoard, IsBoardDue());
    if (IsChanged()) SetInformation();
    SetWifiInfo(Facts().userPing, Single::TeamUser()->IsHome());
    SetWifiInfo(Facts().opponentPing, !Single::TeamUser()->IsHome());
}
// In practice nothing is counted, and beside the winning run the score alone matters.
bool KXUIGameStateBarManager::IsBoardDue() {
    return MatchKinds::Current() != MatchKinds::Practice && !Single::Camera()->FilmsWinningRun() &&
           Single::GameStep()->GetCurrentStep() < eGameStep::EndGame;
}
// Nobody may stop a pitch in the air: the buttons are away from the moment at which it can come until the call.
bool KXUIGameStateBarManager::IsButtonsDue() {
    using enum eGameStep;
    constexpr StepSet Choice{InPlayReady, SelectBallType};
    constexpr StepSet Live = StepSet::From(SelectBallSpeed, CatcherCatch) | GameSteps::BallInPlay |
                             StepSet{IntentionFourBall, ThrowPitchBall, FoulPlay};
    if (MatchKinds::Current() == MatchKinds::Watched || Single::Camera()->FilmsWinningRun()) return false;
    if (MatchKinds::Current() == MatchKinds::Practice) return true;
    return !IsStep(Single::Engine()->IsAttackToUser() ? Live | Choice : Live);
}
bool KXUIGameStateBarManager::IsChanged() {
    const KXGameState& cState = *Single::GameState();
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    const std::array<int, 12> arrNow = {cState.m_iInningCount,
                                        static_cast<int>(cState.m_eInning),
                                        cState.GetTotalScoreToHome(),
                                        cState.GetTotalScoreToAway(),
                                        cState.m_iBallCount,
                                        cState.m_iStrikeCount,
                                        cState.m_iOutCount,
                                        HasRunner(eBASE::BASE_1) + 2 * HasRunner(eBASE::BASE_2) +
                                            4 * HasRunner(eBASE::BASE_3),
                                        Single::Engine()->IsAttackToUser(),
                                        pPitcher ? pPitcher->RecordToPitcher.iPitchCount : 0,
                                        Port().IsOpen(eCtrlOrder::ChangePitcher),
                                        Port().IsOpen(eCtrlOrder::Skip)};
    return std::exchange(m_arrShown, arrNow) != arrNow;
}

void KXUIGameStateBarManager::SetShow(eBOOL eIsShow) {
    if (eIsShow == m_eIsShowType) return;
    m_eIsShowType = eIsShow;
    Object().SetActive(true);
    const bool bPractice = MatchKinds::Current() == MatchKinds::Practice;
    Show(m_goBoard, IsBoardDue());
    for (TweenPosition* pTween : {m_pTween2.Get(), m_pTween3.Get()}) {
        if (!pTween || (bPractice && pTween == m_pTween2)) continue;
        pTween->SetEnabled(true);
        pTween->Play(IsActive());
    }
    if (!IsActive()) return;
    SetInformation();
    for (UIWifiController* pSignal : {m_HomeUIWifiController.Get(), m_AwayUIWifiController.Get()})
        if (pSignal) pSignal->Object().SetActive(ShowsSignals());
}
bool KXUIGameStateBarManager::ShowsSignals() {
    return Single::GameInfo()->FriendlyMode || MatchKinds::Current() == MatchKinds::League;
}

void KXUIGameStateBarManager::SetInformation() {
    SetInningInfo();
    SetTeamInfo();
    SetBallCountInfo();
    SetBaseInfo();
    SetButtonCtrl();
}
void KXUIGameStateBarManager::SetInningInfo() {
    if (m_pInningCtrl)
        m_pInningCtrl->SetInningInfo(Single::GameState()->m_iInningCount, Single::GameState()->m_eInning);
}
void KXUIGameStateBarManager::SetTeamInfo() {
    const KXTeam *pAway = Single::Engine()->GetTeamToAway(), *pHome = Single::Engine()->GetTeamToHome();
    if (!pAway || !pHome) return;
    const KXGameState& cState = *Single::GameState();
    if (m_pHomeTeamCtrl) m_pHomeTeamCtrl->SetTeamInfo(cState.GetTotalScoreToHome(), *pHome);
    if (m_pAwayTeamCtrl) m_pAwayTeamCtrl->SetTeamInfo(cState.GetTotalScoreToAway(), *pAway);
}
void KXUIGameStateBarManager::SetBallCountInfo() {
    if (!m_pBallCountCtrl) return;
    const KXGameState& cState = *Single::GameState();
    const bool bBatterIsUp = cState.m_iHitterCntOfInning > 0;  // until then the count is that of the other side's last
    m_pBallCountCtrl->SetStrike(bBatterIsUp ? cState.m_iStrikeCount : 0);
    m_pBallCountCtrl->SetBall(bBatterIsUp ? cState.m_iBallCount : 0);
    m_pBallCountCtrl->SetOut(cState.m_iOutCount);
}
void KXUIGameStateBarManager::SetBaseInfo() {
    if (!m_pBaseCtrl) return;
    for (eBASE eBase : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        m_pBaseCtrl->SetActiveToBase(eBase, HasRunner(eBase));
}
// Who has only stepped off during a pitch still holds his base.
bool KXUIGameStateBarManager::HasRunner(eBASE eBase) {
    const KXGameState& cState = *Single::GameState();
    constexpr StepSet Pitched = GameSteps::AtBat | StepSet{eGameStep::StrikeOut, eGameStep::FoulPlay};
    return cState.IsSafeRunner(eBase) || (IsStep(Pitched) && cState.IsLineRunner(eBase));
}

// The pitcher can be changed between two pitches. In scenes that can be skipped, the key for that takes the place.
void KXUIGameStateBarManager::SetButtonCtrl() {
    if (!m_pButtonCtrl) return;
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    const KXTeam* pTeam = Single::Engine()->GetTeamToDefense();
    const bool bPitches = MatchKinds::Current() == MatchKinds::Local && !Single::Engine()->IsAttackToUser() &&
                          pPitcher && !pTeam->m_dicChangeToPitcher.Empty() && !Port().IsOpen(eCtrlOrder::Skip);
    if (m_pButtonCtrl->m_pChangePlayer) Show(&m_pButtonCtrl->m_pChangePlayer->Object(), bPitches);
    if (!bPitches) return;
    Write(m_labelPitches, Format(KFSLocalization::Get("Ingame_Change_Pitches"), pPitcher->RecordToPitcher.iPitchCount));
    m_pButtonCtrl->SetState(eGameStateBarButton::ChangePlayer,
                            Port().IsOpen(eCtrlOrder::ChangePitcher) ? ButtonState::Normal : ButtonState::Disabled);
}
void KXUIGameStateBarManager::SetEnableButton(bool bEnable) {
    if (m_pButtonCtrl) Show(&m_pButtonCtrl->Object(), bEnable && MatchKinds::Current() != MatchKinds::Tutorial);
}
bool KXUIGameStateBarManager::IsActiveOptionButton() const {
    return IsActive() && m_pButtonCtrl && m_pButtonCtrl->GetOptionButtonState() != ButtonState::Disabled;
}
void KXUIGameStateBarManager::SetWifiInfo(float fPing, bool bIsHome) {
    UIWifiController* pSignal = bIsHome ? m_HomeUIWifiController : m_AwayUIWifiController;
    if (pSignal) pSignal->SetState(fPing);
}

void KXUIGameStateBarManager::OnEventToButtonOfChangePlayer() {
    if (!Port().IsOpen(eCtrlOrder::ChangePitcher) && !Port().IsOpen(eCtrlOrder::ChangeHitter)) return;
    KXUIManager::Instance()->ExcuteFunction<KXUIChangePlayerManager>(
        [](KXUIChangePlayerManager* pPopup) { pPopup->Init(); });
}
void KXUIGameStateBarManager::OnEventToButtonOfOption() {
    if (!IsButtonsDue()) return;
    KXUIManager::Instance()->ExcuteFunction<KXUIInGameOptionManager>(
        [](KXUIInGameOptionManager* pOptions) { pOptions->OnUIEventOpenOption(); });
}

bool KXUIGameStateBarManager::IsCheat() {
    const auto* bar = KXUIManager::Instance()->GetUI<KXUIGameStateBarManager>();
    return bar && bar->m_cheats->IsCheat();
}

void KXUIGameStateBarManager::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::EnterReady}); });
}

DESCRIBE(KXUIGameStateBar_InningCtrl)
DESCRIBE(KXUIGameStateBar_TeamCtrl)
DESCRIBE(KXUIGameStateBar_BallCountCtrl)
DESCRIBE(KXUIGameStateBar_BaseCtrl)
DESCRIBE(KXUIGameStateBar_ButtonsCtrl)
INGAME_UI(KXUIGameStateBarManager)
