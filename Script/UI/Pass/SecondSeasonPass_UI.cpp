#include "Script/UI/Pass/SecondSeasonPass_UI.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Controls/ChestSummary.h"
#include "Script/UI/Controls/OpenBgmComponent.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/InputOff.h"
#include "Script/UI/Money/GoodsInfoController.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Pass/PassOrders.h"
#include "Script/UI/Pass/ScoreBalls.h"
#include "Script/UI/Pass/SeasonPass_Base_Reward.h"
#include "Script/UI/Pass/SeasonPass_BuyAction.h"
#include "Script/UI/Pass/SecondSeasonPass_LobbyButton.h"
#include "Script/UI/Uniforms/UniformInfoUI.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "Script/UI/Widgets/UIFlatList.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Tween.h"

using namespace ClientGameData;

namespace {

constexpr float SpringStrength = 4;

const PassRules::Rewards& Rewards() { return Model<SeasonInfo>().seasonPassRewardList; }
int CurrentIndex() { return Model<SeasonInfo>().CurrentTier() - 1; }

bool IsWithin(const SceneObject* object, const SceneObject& area) {
    while (object && object != &area) object = object->Parent();
    return object != nullptr;
}

void ShowGems(bool isShown) {
    MoneyUI* bar = MoneyUI::Find();
    if (!bar) return;
    bar->SetActive(isShown);
    bar->Gem_Controller->Object().SetActive(isShown);
}

}  // namespace

// ---- opening

void SecondSeasonPass_UI::OnCreate() {
    BaseUI::OnCreate();
    EventManager::Instance().AddHandler<::OnGetSeasonPassReward>(
        Call<&SecondSeasonPass_UI::OnGetSeasonPassReward>(this));
}

void SecondSeasonPass_UI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (!Model<SeasonInfo>().SeasonPassData || Rewards().empty()) return After(0, Call<&BaseUI::Hide>(this));
    mIsBuySeasonPass = false;
    FlatList->onInitializeItem = Call<&SecondSeasonPass_UI::InitItem>(this);
    scrollview->GetPanel()->onClipMoved.Add(Call<&SecondSeasonPass_UI::OnMove>(this));
    TheTouches().onPress.Add(Call<&SecondSeasonPass_UI::OnPress>(this));
    GameDataManager::AddHandle<SeasonInfo>(Call<&SecondSeasonPass_UI::OnRefresh>(this));
    Set();
    if (std::exchange(isStopBGM, true)) bgmComponent->PlayBGM();
}

void SecondSeasonPass_UI::OutFocus(bool isHide) {
    if (isHide) isStopBGM = true;
    if (isStopBGM) bgmComponent->StopBGM();
    scrollview->GetPanel()->onClipMoved.RemoveOwner(this);
    TheTouches().onPress.RemoveOwner(this);
    GameDataManager::RemoveOwner(this);
    scrollview->momentum = {};
    BaseUI::OutFocus(isHide);
}

void SecondSeasonPass_UI::Set() {
    const int passIDN = Model<SeasonInfo>().SeasonPassData->seasonpass_idn;
    go_AddScorePoint->SetActive(false);
    go_AddScorePoint_Effect->SetActive(false);
    Select(nullptr);
    sprite_bg->sprite = Format("BG_{0}", passIDN);
    label_title->SetText(Upper(KFSLocalization::GetSeasonpassName(passIDN)));
    if (const auto music = ValueOf<eSoundID>(Format("SoundBGM_Seasonpass_{0}", passIDN))) bgmComponent->bgm.id = *music;
    FlatList->maxIndex = static_cast<int>(Rewards().size()) - 1;
    if (rewardPool.empty()) CreateSlots();
    const Callback<> onArrival(this, "OnMove", [this] { OnMove(*scrollview->GetPanel()); });
    FlatList->ScrollTarget(PassRules::OpeningIndex(*Model<SeasonInfo>().SeasonPassData, Rewards()), 0, onArrival);
    OnRefresh();
}

void SecondSeasonPass_UI::CreateSlots() {
    constexpr size_t MostSlots = 14;  // enough for a view of 2,000 units
    while (rewardPool.size() < std::min(MostSlots, Rewards().size()))
        rewardPool.emplace_back(
            KXUtil::Get_GameObjectCloneFromResources<SeasonPass_Base_Reward>("UI/Pass/Slot", &FlatList->Object()));
}

void SecondSeasonPass_UI::InitItem(SceneObject* item, int wrapIndex, int realIndex) {
    auto* slot = item->Get<SeasonPass_Base_Reward>();
    if (!slot) return KXUtil::LogError("rewardUI is null : {0} {1}", wrapIndex, realIndex);
    if (realIndex < std::ssize(Rewards())) slot->Set(Rewards()[static_cast<size_t>(realIndex)], mIsBuySeasonPass);
}

// The currency bar shows while goods fly to it or a price is asked, and then takes the countdown's place.
void SecondSeasonPass_UI::OnLate() { ends->Object().SetActive(!KXUIManager::Instance()->IsActive<MoneyUI>()); }

void SecondSeasonPass_UI::OnClick_Close() {
    if (BackKeyManager::Instance()->Active) Hide();
}

void SecondSeasonPass_UI::OnClick_GetPass() { PassOrders::OpenBuyChoice(); }

// ---- showing the model

void SecondSeasonPass_UI::OnRefresh() {
    goGetPass->SetActive(!Model<SeasonInfo>().IsPlatinumPass());
    for (const auto& slot : rewardPool) slot->Refresh();
    UpdateCurrentTierUI();
    SetSkipLine();
    Set_ScorePoint();
    ends->Play(Model<SeasonInfo>().SeasonPassEndAt);
}

void SecondSeasonPass_UI::Set_ScorePoint() const {
    const bool isFull = Model<SeasonInfo>().BeforeScorePoint >= Rewards().back()->SeasonLP;
    const int balls = Model<SeasonInfo>().SeasonPassData->score_point % SeasonInfo::ScoreThreshold;
    label_tier->SetText(Format(KFSLocalization::Get("Pass_Step"), Model<SeasonInfo>().CurrentTier()));
    label_balls->SetText(isFull ? Extensions::Get(eString::Common_Info_Max)
                                : Format("{0}/{1}", balls, SeasonInfo::ScoreThreshold));
    slider_score->SetValue(isFull ? 1 : PassRules::GaugeValue(balls));
}

void SecondSeasonPass_UI::SetSkipLine() const {
    const int way = FlatList->itemSize * CurrentIndex() + FlatList->itemSize / 2;
    goSkipLine->SetActive(!Model<SeasonInfo>().IsCompleteSeasonReward());
    goSkipLine->place.SetLocalPosition({FlatList->Place().LocalPosition().x + static_cast<float>(way), 0, 0});
    goSkipLine->place.SetLocalScale({1, 1, 1});
    scrollview->InvalidateBounds();
}

// ---- scrolling

void SecondSeasonPass_UI::OnMove(Panel& /*panel*/) {
    UpdateCurrentTierUI();
    SetHiglightReward();
}

void SecondSeasonPass_UI::UpdateCurrentTierUI() {
    const SeasonPass_Base_Reward* current = SlotAt(CurrentIndex());
    goCurrentTier->SetActive(!current || !scrollview->GetPanel()->Shows(current->Place().Position()));
    FlatList->SetVisibleRealIndex();
    SetLookIfAny(*goCurrentTier, CurrentIndex() <= FlatList->RangeVisibleRealIndex.x ? "Left" : "Right");
}

void SecondSeasonPass_UI::SetHiglightReward() {
    m_highlightIndex = PassRules::HighlightIndex(Rewards(), FlatList->RangeVisibleRealIndex.y);
    goHighlight->SetActive(m_highlightIndex.has_value());
    if (m_highlightIndex) highLightRewardIcon->SetItem(*Rewards()[static_cast<size_t>(*m_highlightIndex)]);
}

SeasonPass_Base_Reward* SecondSeasonPass_UI::SlotAt(int index) const {
    const SceneObject* item = FlatList->GetItem(index);
    return item ? item->Get<SeasonPass_Base_Reward>() : nullptr;
}

void SecondSeasonPass_UI::ScrollToIndex(int index) const { FlatList->ScrollTarget(index, SpringStrength); }

void SecondSeasonPass_UI::ScrollToGetBonusReward() const {
    ScrollToIndex(SeasonInfo::BonusRewardStartTier + Model<SeasonInfo>().SeasonPassData->plus_rewarded_count);
}

void SecondSeasonPass_UI::OnClick_ScrollToCurrentTier() { ScrollToIndex(CurrentIndex()); }

void SecondSeasonPass_UI::OnClick_ScrollToHiglight() {
    if (m_highlightIndex) ScrollToIndex(*m_highlightIndex);
}

void SecondSeasonPass_UI::OnGetSeasonPassReward(const ::OnGetSeasonPassReward& event) {
    if (event.reward) ScrollToIndex(event.reward->Info()->Sequence - 1);
}

// ---- selection and info

void SecondSeasonPass_UI::Select(SeasonPass_Base_Reward* slot) {
    if (selectedReward && selectedReward.Get() != slot) selectedReward->DeSelect();
    selectedReward = slot;
    CloseInfo();
}

void SecondSeasonPass_UI::OnPress(SceneObject* pressed, bool begins) {
    if (!begins) return;
    if (selectedInfoObject && !IsWithin(pressed, *selectedInfoObject->goInfo)) CloseInfo();
    if (selectedReward && !IsWithin(pressed, selectedReward->Object())) Select(nullptr);
}

void SecondSeasonPass_UI::CloseInfo() {
    selectedInfoObject = nullptr;
    tooltip->SetActive(false);
}

void SecondSeasonPass_UI::ToggleInfo(SeasonPass_Base_Reward& slot) {
    const PassRules::Reward& reward = *slot.Info();
    if (selectedInfoObject.Get() == &slot) return CloseInfo();
    if (reward.ProvideItem_Type == pe_ItemType::Uniform) return OpenUniformInfo(reward);
    selectedInfoObject = &slot;
    tooltip->SetActive(true);
    const bool isChest = reward.ProvideItem_Type == pe_ItemType::Chest;
    SetLookIfAny(*tooltip, isChest ? "Chest" : "Bonus");
    if (isChest)
        chestFacts->Set(TableOf<RewardBoxTable>().Get_RewardBoxInfo(
            KXUtil::StringToEnum<eChestType>(reward.ProvideItem_IDN), Model<SeasonInfo>().Get_MyRewardTier(false)));

    // Above the ticket, as far as the screen's margin allows.
    const Widget& body = *tooltip->Parent()->Get<Widget>();
    const auto reach = static_cast<float>(body.Width() - tooltip->Get<Widget>()->Width()) / 2;
    const float x = body.Place().ToLocal(slot.Place().Position()).x;
    tooltip->place.SetLocalPosition({Clamp(x, -reach, reach), tooltip->place.LocalPosition().y, 0});
}

void SecondSeasonPass_UI::OpenUniformInfo(const PassRules::Reward& reward) {
    const auto idn = ReadInt(reward.ProvideItem_IDN);
    const auto* uniform = idn ? TableOf<UniformTable>().Get_UniformInfo(static_cast<int>(*idn)) : nullptr;
    if (!uniform) return;
    isStopBGM = false;
    KXUIManager::Instance()->OpenUI<UniformInfoUI>()->Set_Info(
        *uniform, Extensions::Get(eString::UniformTab_Confirm_Desc_Season));
}

// ---- buying a tier

void SecondSeasonPass_UI::OnClick_Skip() { Start(AskToSkip()); }

Routine<> SecondSeasonPass_UI::AskToSkip() {
    PopupBuySomething& question = *KXUIManager::Instance()->OpenUI<PopupBuySomething>();
    question.Open_Popup_Buy_OnlyMessage(
        eGoodsType::GEM, GameConfig::SeasonpassSkipNewCost(), Extensions::Get(eString::Seasonpass_Info_SkipTier),
        Extensions::Get(eString::Seasonpass_Info_SkipTierDesc), Call<&SecondSeasonPass_UI::BuySkip>(this));
    ShowGems(true);
    co_await question.WaitClose();
    ShowGems(false);
}

void SecondSeasonPass_UI::BuySkip() { PassOrders::Skip(Call<&SecondSeasonPass_UI::OnSkipped>(this)); }

void SecondSeasonPass_UI::OnSkipped() {
    if (Active()) Start(Co_Skip());
}

Routine<> SecondSeasonPass_UI::Co_Skip() {
    constexpr float UnlockSeconds = 0.5f, LineSeconds = 0.2f;
    const InputOff inputOff;
    if (SeasonPass_Base_Reward* reached = SlotAt(CurrentIndex())) {
        reached->Refresh();
        reached->PlayUnlockRewardAnimation();
    }
    co_await Seconds(UnlockSeconds);
    const auto scaleLine = [this](Vec3 scale) { Tween::Begin<TweenScale>(*goSkipLine, LineSeconds, scale); };
    scaleLine({1, 0, 1});
    co_await Seconds(LineSeconds);
    OnRefresh();
    ScrollToIndex(CurrentIndex());
    goSkipLine->place.SetLocalScale({1, 0, 1});
    scaleLine({1, 1, 1});
    co_await Seconds(LineSeconds);
}

// ---- after a platinum pass has been bought

void SecondSeasonPass_UI::ScrollToBeforeTier() const { ScrollToIndex(Model<SeasonInfo>().BeforeTier() - 1); }

Routine<> SecondSeasonPass_UI::Update_ScoreBallPoint() {
    constexpr int Balls = 15;
    const int start = Model<SeasonInfo>().BeforeScorePoint,
              gain = Model<SeasonInfo>().SeasonPassData->score_point - start;
    const float perBall = static_cast<float>(gain) / Balls;
    KXUtil::Log("Score points for each ball: {0}", perBall);
    const auto shown = std::make_shared<float>(static_cast<float>(start));
    const MoneyController::PieceAction onBall(this, "OnBall", [this, shown](float points) {
        *shown += points;
        if (ToInt(RoundEven(*shown)) % SeasonInfo::ScoreThreshold == 0)
            Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_xp_count_01, &Object());
        go_AddScorePoint_Effect->SetActive(true);
    });
    const Ref<MoneyController> balls = FlyScoreBalls(Balls, *go_AddScorePoint_Effect, perBall, {}, onBall);
    while (balls && balls->isPlaying()) co_await NextFrame();
    go_AddScorePoint_Effect->SetActive(false);
    go_AddScorePoint->GetDown<Label>(true)->SetText(Format("+{0}", gain));
    go_AddScorePoint->SetActive(true);
}

Routine<> SecondSeasonPass_UI::Co_BuySeasonPass() {
    constexpr float SlowSpring = 0.5f, SecondsApart = 0.1f, RestSeconds = 2;
    mIsBuySeasonPass = true;
    const int firstIndex = std::max(Model<SeasonInfo>().BeforeTier() - 1, 0);
    Model<SeasonInfo>().Update_BeforeScorePoint();
    Set_ScorePoint();
    FlatList->ScrollTarget(CurrentIndex(), SlowSpring);
    for (int index = firstIndex; index < FlatList->maxIndex; ++index) {
        const SeasonPass_Base_Reward* slot = SlotAt(index);
        if (!slot || slot->State() != SeasonPass_Base_Reward::E_BUTTON_STATE::ENABLE_GET_REWARD) continue;
        slot->PlayUnlockRewardAnimation();
        co_await Seconds(SecondsApart);
    }
    co_await Seconds(RestSeconds);
    mIsBuySeasonPass = false;
}

Routine<> SecondSeasonPass_UI::ShowBoughtPoints() {
    const InputOff inputOff;
    KXUtil::Log("BeforeScorePoint: {0}, score_point : {1}", Model<SeasonInfo>().BeforeScorePoint,
                Model<SeasonInfo>().SeasonPassData->score_point);
    ScrollToBeforeTier();
    co_await Update_ScoreBallPoint();
    co_await Co_BuySeasonPass();
}

Routine<> SecondSeasonPass_UI::PresentPurchase(bool isPlatinumPass) {
    SecondSeasonPass_LobbyButton::IsPurchaseTime() = true;
    const Ref<SecondSeasonPass_UI> screen = KXUIManager::Instance()->OpenUI<SecondSeasonPass_UI>();
    SecondSeasonPass_LobbyButton::IsPurchaseTime() = false;
    if (!screen) co_return;
    screen->Set();
    SeasonPass_BuyAction& show = *KXUIManager::Instance()->OpenUI<SeasonPass_BuyAction>();
    show.Set(isPlatinumPass);
    co_await show.WaitClose();
    if (!isPlatinumPass || !screen || !screen->Active()) co_return;
    const RoutineHandle points = screen->Start(screen->ShowBoughtPoints());  // ends with the screen
    while (points.Running()) co_await NextFrame();
}

DESCRIBE(SecondSeasonPass_UI)
