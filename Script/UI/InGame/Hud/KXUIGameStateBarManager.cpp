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

void KXUIGameStateBar_InningCtrl::SetInningInfo(int inning, eInning half) {
    constexpr float BesideArrow = 8;
    for (size_t i = 0; i < gos_inningtype.size(); ++i) Show(gos_inningtype[i], i + 1 == static_cast<size_t>(half));
    Write(m_pInningInfo, inning);
    if (m_pInningInfo)
        m_pInningInfo->Place().SetLocalPosition({0, half == eInning::Bottom ? BesideArrow : -BesideArrow, 0});
}

void KXUIGameStateBar_TeamCtrl::SetTeamInfo(int score, const KXTeam& team) {
    Write(m_pScore, score);
    if (m_pColour) m_pColour->color = MatchFacts::ColourOf(team);
    Show(m_pIsAttack, team.m_bIsAttacker);
    MatchFacts::SetName(m_pName, team);
    SetScoreAction(score);
}
void KXUIGameStateBar_TeamCtrl::SetScoreAction(int score) {
    if (std::exchange(m_iScore, score) >= score) return;
    Write(m_pActionScore, score);
    if (m_pActionScore) m_pActionScore->Object().SetActive(true);
    for (Tween* tween : {static_cast<Tween*>(m_pTwsScore.Get()), static_cast<Tween*>(m_pTwaScore.Get())}) {
        if (!tween) continue;
        tween->Reset();
        tween->SetEnabled(true);
        tween->PlayForward();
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

void KXUIGameStateBar_BallCountCtrl::Light(const std::vector<Ref<SceneObject>>& lamps, int count) {
    for (size_t i = 0; i < lamps.size(); ++i) Show(lamps[i], static_cast<int>(i) < count);
}
void KXUIGameStateBar_BaseCtrl::SetActiveToBase(eBASE base, bool taken) {
    if (base == eBASE::BASE_1) Show(m_pBase1On, taken);
    if (base == eBASE::BASE_2) Show(m_pBase2On, taken);
    if (base == eBASE::BASE_3) Show(m_pBase3On, taken);
}

void KXUIGameStateBar_ButtonsCtrl::SetState(eGameStateBarButton kind, ButtonState state) {
    KXUIMultiImgButton* button = kind == eGameStateBarButton::Option         ? m_pOption.Get()
                                 : kind == eGameStateBarButton::ChangePlayer ? m_pChangePlayer.Get()
                                                                             : nullptr;
    if (button && button->GetState() != state) button->SetState(state);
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
    const KXGameState& state = *Single::GameState();
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    const std::array<int, 12> now = {state.m_iInningCount,
                                     static_cast<int>(state.m_eInning),
                                     state.GetTotalScoreToHome(),
                                     state.GetTotalScoreToAway(),
                                     state.m_iBallCount,
                                     state.m_iStrikeCount,
                                     state.m_iOutCount,
                                     HasRunner(eBASE::BASE_1) + 2 * HasRunner(eBASE::BASE_2) +
                                         4 * HasRunner(eBASE::BASE_3),
                                     Single::Engine()->IsAttackToUser(),
                                     pitcher ? pitcher->RecordToPitcher.iPitchCount : 0,
                                     Port().IsOpen(eCtrlOrder::ChangePitcher),
                                     Port().IsOpen(eCtrlOrder::Skip)};
    return std::exchange(m_arrShown, now) != now;
}

void KXUIGameStateBarManager::SetShow(eBOOL shown) {
    if (shown == m_eIsShowType) return;
    m_eIsShowType = shown;
    Object().SetActive(true);
    const bool isPractice = MatchKinds::Current() == MatchKinds::Practice;
    Show(m_goBoard, IsBoardDue());
    for (TweenPosition* tween : {m_pTween2.Get(), m_pTween3.Get()}) {
        if (!tween || (isPractice && tween == m_pTween2)) continue;
        tween->SetEnabled(true);
        tween->Play(IsActive());
    }
    if (!IsActive()) return;
    SetInformation();
    for (UIWifiController* signal : {m_HomeUIWifiController.Get(), m_AwayUIWifiController.Get()})
        if (signal) signal->Object().SetActive(ShowsSignals());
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
    const KXTeam *away = Single::Engine()->GetTeamToAway(), *home = Single::Engine()->GetTeamToHome();
    if (!away || !home) return;
    const KXGameState& state = *Single::GameState();
    if (m_pHomeTeamCtrl) m_pHomeTeamCtrl->SetTeamInfo(state.GetTotalScoreToHome(), *home);
    if (m_pAwayTeamCtrl) m_pAwayTeamCtrl->SetTeamInfo(state.GetTotalScoreToAway(), *away);
}
void KXUIGameStateBarManager::SetBallCountInfo() {
    if (!m_pBallCountCtrl) return;
    const KXGameState& state = *Single::GameState();
    const bool batterIsUp = state.m_iHitterCntOfInning > 0;  // until then the count is that of the other side's last
    m_pBallCountCtrl->SetStrike(batterIsUp ? state.m_iStrikeCount : 0);
    m_pBallCountCtrl->SetBall(batterIsUp ? state.m_iBallCount : 0);
    m_pBallCountCtrl->SetOut(state.m_iOutCount);
}
void KXUIGameStateBarManager::SetBaseInfo() {
    if (!m_pBaseCtrl) return;
    for (eBASE base : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        m_pBaseCtrl->SetActiveToBase(base, HasRunner(base));
}
// Who has only stepped off during a pitch, or run past his base in the last play, still holds it.
bool KXUIGameStateBarManager::HasRunner(eBASE base) {
    using enum eGameStep;
    const KXGameState& state = *Single::GameState();
    constexpr StepSet Pitched = GameSteps::AtBat | StepSet{EnterPitcher, EnterHitter, StrikeOut, FoulPlay};
    return state.IsSafeRunner(base) || (IsStep(Pitched) && state.IsLineRunner(base));
}

// The pitcher can be changed between two pitches. In scenes that can be skipped, the key for that takes the place.
void KXUIGameStateBarManager::SetButtonCtrl() {
    if (!m_pButtonCtrl) return;
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    const KXTeam* team = Single::Engine()->GetTeamToDefense();
    const bool mayChangePitcher = MatchKinds::Current() == MatchKinds::Local && !Single::Engine()->IsAttackToUser() &&
                                  pitcher && !team->m_dicChangeToPitcher.Empty() && !Port().IsOpen(eCtrlOrder::Skip);
    if (m_pButtonCtrl->m_pChangePlayer) Show(&m_pButtonCtrl->m_pChangePlayer->Object(), mayChangePitcher);
    if (!mayChangePitcher) return;
    Write(m_labelPitches, Format(KFSLocalization::Get("Ingame_Change_Pitches"), pitcher->RecordToPitcher.iPitchCount));
    m_pButtonCtrl->SetState(eGameStateBarButton::ChangePlayer,
                            Port().IsOpen(eCtrlOrder::ChangePitcher) ? ButtonState::Normal : ButtonState::Disabled);
}
void KXUIGameStateBarManager::SetEnableButton(bool enabled) {
    if (m_pButtonCtrl) Show(&m_pButtonCtrl->Object(), enabled && MatchKinds::Current() != MatchKinds::Tutorial);
}
bool KXUIGameStateBarManager::IsActiveOptionButton() const {
    return IsActive() && m_pButtonCtrl && m_pButtonCtrl->GetOptionButtonState() != ButtonState::Disabled;
}
void KXUIGameStateBarManager::SetWifiInfo(float ping, bool isHome) {
    UIWifiController* signal = isHome ? m_HomeUIWifiController : m_AwayUIWifiController;
    if (signal) signal->SetState(ping);
}

void KXUIGameStateBarManager::OnEventToButtonOfChangePlayer() {
    if (!Port().IsOpen(eCtrlOrder::ChangePitcher) && !Port().IsOpen(eCtrlOrder::ChangeHitter)) return;
    KXUIManager::Instance()->ExcuteFunction<KXUIChangePlayerManager>(
        [](KXUIChangePlayerManager* popup) { popup->Init(); });
}
void KXUIGameStateBarManager::OnEventToButtonOfOption() {
    if (!IsButtonsDue()) return;
    KXUIManager::Instance()->ExcuteFunction<KXUIInGameOptionManager>(
        [](KXUIInGameOptionManager* options) { options->OnUIEventOpenOption(); });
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
