#include "Script/UI/Pass/SecondSeasonPass_LobbyButton.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Pass/ScoreBalls.h"
#include "Script/UI/Pass/SecondSeasonPass_UI.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;

namespace {

constexpr int BallsInTier = SeasonInfo::ScoreThreshold;

bool HasPass() { return Model<SeasonInfo>().SeasonPassData && !Model<SeasonInfo>().seasonPassRewardList.empty(); }

struct PurchaseTime {
    bool isNow = false;
};

}  // namespace

bool& SecondSeasonPass_LobbyButton::IsPurchaseTime() { return Runtime::Current().Service<PurchaseTime>().isNow; }

void SecondSeasonPass_LobbyButton::OnClick_SeasonPass() { KXUIManager::Instance()->OpenUI<SecondSeasonPass_UI>(); }

void SecondSeasonPass_LobbyButton::OnCreate() {
    EventManager::Instance().AddHandler<::OnUpdateScoreBall>(
        Call<&SecondSeasonPass_LobbyButton::OnUpdateScoreBall>(this));
}

void SecondSeasonPass_LobbyButton::OnEnable() {
    if (HasPass()) Start(Co_Progress());
}

void SecondSeasonPass_LobbyButton::OnDisable() {
    if (Runtime::Current().Quitting()) return;
    if (!IsPurchaseTime()) Model<SeasonInfo>().Update_BeforeScorePoint();
    StopRoutines();
    if (const auto balls = std::exchange(mScoreBallEffectController, nullptr); balls && balls->isPlaying())
        balls->StopEffect();
}

void SecondSeasonPass_LobbyButton::OnUpdateScoreBall(const ::OnUpdateScoreBall& /*event*/) {
    if (HasPass() && Active()) SetState();
}

// ---- what it shows

void SecondSeasonPass_LobbyButton::SetState() {
    const PassRules::Pass& pass = *Model<SeasonInfo>().SeasonPassData;
    Show(PassRules::LobbyState(pass, Model<SeasonInfo>().seasonPassRewardList, Model<SeasonInfo>().CurrentTier()),
         pass.score_point);
}

void SecondSeasonPass_LobbyButton::Show(E_STATE state, int score) {
    m_state = state;
    SetLookIfAny(Object(), NameOf(state));
    label_tier->SetText(std::to_string(Model<SeasonInfo>().ConvertScoreToSeasonTier(score)));
    slider_score->SetValue(PassRules::GaugeValue(score % BallsInTier));
}

void SecondSeasonPass_LobbyButton::ToastDayLeft() const {
    constexpr std::string_view ToldKey = "TOAST_SEASONPASS_CLOSE_{0}";
    const int passIDN = Model<SeasonInfo>().SeasonPassData->seasonpass_idn;
    const auto notice = PassRules::EndingNotice(Model<SeasonInfo>().SeasonPassEndAt - ServerTime());
    if (!ServerInfo::Instance()->m_ConnectAck || !notice || PlayerPrefsInfo::GetIntByAccount(ToldKey) == passIDN)
        return;
    if (PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(*notice), ColorOf("Pass.Toast")))
        PlayerPrefsInfo::SetKeyByAccount(ToldKey, passIDN);
}

// ---- new points

Routine<> SecondSeasonPass_LobbyButton::Co_Progress() {
    constexpr int MostBalls = 100;
    const int before = Model<SeasonInfo>().BeforeScorePoint, score = Model<SeasonInfo>().SeasonPassData->score_point;
    const bool countsUp = before < score && !Model<SeasonInfo>().SeasonChangeData->is_new &&
                          before < Model<SeasonInfo>().seasonPassRewardList.back()->SeasonLP;
    go_AddScore->SetActive(false);
    go_AddScorePoint_Effect->SetActive(false);
    countsUp ? Show(E_STATE::GAUGE, before) : SetState();
    co_await NextFrame();  // the lobby is still being opened, and no other screen may open meanwhile
    if (!HasPass()) co_return;
    ToastDayLeft();
    if (!countsUp) co_return;
    co_await FlyBalls(std::min(score - before, MostBalls));
    co_await Co_Animation(before, score);
    SetState();
}

Routine<> SecondSeasonPass_LobbyButton::FlyBalls(int count) {
    const MoneyController::PieceAction onBall(this, "OnBall",
                                              [this](float /*points*/) { go_AddScorePoint_Effect->SetActive(true); });
    mScoreBallEffectController = FlyScoreBalls(count, *go_ScorePosition, 1, {}, onBall);
    while (mScoreBallEffectController && mScoreBallEffectController->isPlaying()) co_await NextFrame();
    mScoreBallEffectController = nullptr;
    go_AddScorePoint_Effect->SetActive(false);
}

Routine<> SecondSeasonPass_LobbyButton::Co_Animation(int before, int score) {
    constexpr int maxScoreDiff = 15;  // of a larger gain, about so many points are counted up
    constexpr float SecondsForPoint = 0.2f;
    label_addScore->SetText(Format("+{0}", score - before));
    go_AddScore->SetActive(true);
    // Whole tiers are left out, so that the gauge ends where it belongs.
    if (score - before > maxScoreDiff) score = before - before % BallsInTier + maxScoreDiff + score % BallsInTier;
    for (int shown = before; shown < score; ++shown) {
        co_await SliderTransition(shown % BallsInTier, shown % BallsInTier + 1, SecondsForPoint);
        Show(E_STATE::GAUGE, shown + 1);
    }
}

Routine<> SecondSeasonPass_LobbyButton::SliderTransition(int start, int end, float duration) {
    for (float time = 0; time < duration; time += Time().Delta()) {
        slider_score->SetValue(Mix(PassRules::GaugeValue(start), PassRules::GaugeValue(end), time / duration));
        co_await NextFrame();
    }
}

DESCRIBE(SecondSeasonPass_LobbyButton)
