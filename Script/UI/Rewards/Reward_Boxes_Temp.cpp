#include "Script/UI/Rewards/Reward_Boxes_Temp.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_SelectPlayerCard.h"
#include "Script/UI/Events/EventPromotion_Selector.h"
#include "Script/UI/Events/LinkedPromotionMainUI.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Money/GoodsInfoController.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Pass/SecondSeasonPass_UI.h"
#include "Script/UI/Rewards/ChestLook.h"
#include "Script/UI/Rewards/ChestSwaps.h"
#include "Script/UI/Rewards/GoodsCard.h"
#include "Script/UI/Rewards/Reward_Box_Navi.h"
#include "engine/render/Theme.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using ClientGameData::Model;

namespace {

constexpr float QueueSeconds = 1.35f, LandingSeconds = 0.15f, OpeningSeconds = 0.517f;
constexpr eGoodsType BarGoods[] = {eGoodsType::GOLD, eGoodsType::GEM, eGoodsType::SHARD};

// Some main screens have music of their own, which goes on.
bool KeepsItsMusic(const BaseUI* main) {
    if (!main) return false;
    return main->Class() == typeid(LinkedPromotionMainUI) || main->Class() == typeid(SecondSeasonPass_UI) ||
           (main->Class() == typeid(EventPromotion_Selector) &&
            Single::Sound()->CurruentBGM != eSoundID::SoundBGM_lobby_01);
}

template<class T> void ReturnAll(std::vector<Ref<T>>& controls) {
    for (T* control : std::exchange(controls, {}))
        if (control) control->ReturnPool();
}

}  // namespace

// ---- opening and closing

void Reward_Boxes_Temp::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    m_playsMusic = !KeepsItsMusic(KXUIManager::Instance()->CurrentBaseUI());
    if (m_playsMusic) Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_chest_loop_01);
}

void Reward_Boxes_Temp::OnFrame() {
    NoTouchTime = std::max(0.0f, NoTouchTime - Time().Delta());
    if (mStep == eStep::PlayerLegendCardComeOut) hint->SetActive(!IsRevealing());  // until then taps are ignored
}

void Reward_Boxes_Temp::Show(KXUtil::Results results, eTicker ticker) {
    std::erase_if(results, [](const auto& result) { return result->chestType == eChestType::None; });
    ListGetItemResult = std::move(results);
    mTicker = ticker;
    Start(Set_Coroutine());
}

Routine<> Reward_Boxes_Temp::IShow(KXUtil::Results results, eTicker ticker) {
    Show(std::move(results), ticker);
    co_await WaitClose();
}

Routine<> Reward_Boxes_Temp::IShow(std::shared_ptr<const PacketData::pd_ClubLeagueReward> reward) {
    co_await IShow({RewardCounts::ResultOf(*reward)}, eTicker::Enable);
    KXCoroutine_Extension::CheckOverShard();
}

void Reward_Boxes_Temp::Hide() {
    if (!IsOpen()) return;
    mStep = eStep::None;
    CancelCalls();
    ReturnAll(listRewardBoxNavi);
    RetunPool();
    BaseUI::Hide();
    if (const MoneyUI* bar = MoneyUI::Find(); bar && !m_amounts.empty())
        for (const eGoodsType type : BarGoods) bar->Display(type).Refresh_DisplayData(m_amounts[type]);
    m_amounts.clear();
    if (m_playsMusic) Single::Sound()->PlaySoundPrevMainBGM();
    if (LobbyUISet* lobby = LobbyUISet::InFront()) lobby->Set_QuestUI();
}

void Reward_Boxes_Temp::RetunPool() {
    overview.Go_RewardRepalce->End();
    if (mSelectPlayerCard) std::exchange(mSelectPlayerCard, nullptr)->ReturnPool();
    if (mOverGoodsCard) std::exchange(mOverGoodsCard, nullptr)->ReturnPool();
    ReturnAll(list_control_PlayerCards);
    ReturnAll(mListGoodsCard);
}

// ---- the run

Routine<> Reward_Boxes_Temp::Set_Coroutine() {
    isTab = false;
    TakeStartAmounts();
    const bool hasQueue = ListGetItemResult.size() > 1;
    go_BoxList->Object().SetActive(hasQueue);
    for (size_t i = 0; hasQueue && i < ListGetItemResult.size(); ++i)
        listRewardBoxNavi.emplace_back(Control_Base::Get<Reward_Box_Navi>(parentNaviBox))
            ->Set(ListGetItemResult[i]->chestType, static_cast<int>(i));

    for (mIndexResult = 0; mIndexResult < ListGetItemResult.size(); ++mIndexResult) {
        Step_Init();
        if (hasQueue) co_await Step_WaitBoxComeIn();
        Step_BoxComeIn();
        co_await WaitTab();
        co_await Step_BoxOpen();
        co_await Step_GoodsCardComeOut();
        co_await Step_PlayerCardComeOut();
        co_await Step_ArrangeGetCard();
        co_await WaitTab();
        RetunPool();
    }
    Hide();
}

// The models hold the rewards already; the currency bar still shows the amounts from before.
void Reward_Boxes_Temp::TakeStartAmounts() {
    auto& held = Model<ClientGameData::Goods>();
    const MoneyUI* bar = MoneyUI::Find();
    for (const eGoodsType type : BarGoods)
        m_amounts[type] = bar ? bar->Display(type).TargetGoods() : held.GetGoodsValue(type);
    m_amounts[eGoodsType::QUEST] = held.GetGoodsValue(eGoodsType::QUEST);
    isMaxShard = held.IsMaxGoods(eGoodsType::SHARD, m_amounts[eGoodsType::SHARD]);
}

void Reward_Boxes_Temp::UpdateGoods(const Result& result) {
    for (const auto& total : result.result_goods) m_amounts[total->goods_idn] = total->goods_value;
}

bool Reward_Boxes_Temp::isReplaceChest() const {
    const Result& result = CurrentResult();
    return Extensions::IsReplaceChest(result.chestType) && result.add_chanceReward &&
           result.add_chanceReward->reward_data;
}

void Reward_Boxes_Temp::Step_Init() {
    mStep = eStep::Init;
    SetLookIfAny(Object(), "Empty");
    ClearStages();
    Result& result = CurrentResult();
    SetSky(ChestLook::Of(result.chestType).hour);
    if (isReplaceChest()) RewardCounts::RestructChaneReward(result);
    RewardCounts::SetOverReward(result);
    if (isReplaceChest()) return;
    // Where the result names a total, the count-up ends on it, whatever was paid for the chest.
    for (const auto& total : result.result_goods) {
        int64_t gained = total->goods_idn == eGoodsType::SHARD ? RewardCounts::OverShardTotal(result) : 0;
        for (const auto& goods : result.add_goods)
            if (goods->goods_idn == total->goods_idn) gained += goods->goods_value;
        m_amounts[total->goods_idn] = std::max<int64_t>(0, total->goods_value - gained);
    }
}

Routine<> Reward_Boxes_Temp::Step_WaitBoxComeIn() {
    static constexpr size_t MostShown = 4;  // more would reach over the card
    constexpr int Margins = 16;
    const auto showWaiting = [this](size_t first) {
        const size_t shown = std::min(listRewardBoxNavi.size() - first, MostShown);
        go_BoxList->SetWidth(Margins + ToInt(Reward_Box_Navi::BetweenDistance * static_cast<float>(shown)));
        go_BoxList->Stretch();
        go_BoxList->Object().SetActive(shown > 0);
        for (size_t i = first; i < listRewardBoxNavi.size(); ++i)
            listRewardBoxNavi[i]->Object().SetActive(i < first + shown);
    };
    mStep = eStep::WaitBoxComeIn;
    showWaiting(mIndexResult);
    listRewardBoxNavi[mIndexResult]->Set_Next(false);
    listRewardBoxNavi[mIndexResult]->Box_ComeIn();
    for (size_t i = mIndexResult + 1; i < listRewardBoxNavi.size(); ++i) Start(listRewardBoxNavi[i]->Box_WaitMove());
    co_await Seconds(QueueSeconds);
    showWaiting(mIndexResult + 1);
    if (mIndexResult + 1 < listRewardBoxNavi.size()) listRewardBoxNavi[mIndexResult + 1]->Set_Next(true);
}

void Reward_Boxes_Temp::Step_BoxComeIn() {
    mStep = eStep::BoxComeIn;
    SetLookIfAny(Object(), "Arrival");
    const eChestType type = CurrentResult().chestType, picture = KXUtil::PicturedChest(type);
    box.sprite_Box->sprite = KXUtil::Get_CloseBoxSpriteName(picture);
    box.sprite_BoxTop->sprite = KXUtil::Get_BoxTopSpriteName(picture);
    box.sprite_BoxBottom->sprite = KXUtil::Get_BoxBottomSpriteName(picture);
    box.sprite_BoxOpen->sprite = Replace(box.sprite_Box->sprite, "close", "open");
    box.label_boxname->SetText(Upper(ChestName(type)));
    box.anim_Box->Play("BoxComeOn", isReplaceChest() ? "ChanceBoxClose_Idle" : "BoxClose_Idle");
    Set_RemainUI(0);
    After(LandingSeconds, Call<&Reward_Boxes_Temp::PlayLandingSound>(this));
}

void Reward_Boxes_Temp::PlayLandingSound() { PlayRewardSound(ChestLook::Of(CurrentResult().chestType).landing, *this); }

Routine<> Reward_Boxes_Temp::Step_BoxOpen() {
    mStep = eStep::BoxOpen;
    PlayRewardSound(ChestLook::Of(CurrentResult().chestType).opening, *this);
    SetLookIfAny(Object(), "Reveal");
    box.anim_Box->Play("BoxMove");
    co_await Seconds(OpeningSeconds);
}

// The chest shows the back of its next card, and how many it still holds. Goods come first and count as common cards.
void Reward_Boxes_Temp::Set_RemainUI(size_t cardsShown) {
    const Result& result = CurrentResult();
    const size_t goods = result.add_goods.size(), remaining = goods + result.add_players.size() - cardsShown;
    box.anim_Remain->Object().SetActive(remaining > 0);
    if (remaining == 0) return;
    const eCardGrade grade = cardsShown < goods
                                 ? eCardGrade::Common
                                 : RewardCounts::RowOf(*result.add_players[cardsShown - goods]).CardGrade;
    box.sprite_cardgrade->sprite = Format("card_mini_{0:D2}", static_cast<int>(grade));
    box.label_remaincount->SetText(std::to_string(remaining));
    box.anim_Remain->Play("Pop");
    box.remainLegendFX->SetActive(grade == eCardGrade::Legendary);
    if (grade == eCardGrade::Legendary) PlayRewardSound(eSoundID::Soundeffect_legendary_card_available_01, *this);
}

void Reward_Boxes_Temp::SetSky(std::string_view hour) const {
    ground->sprite = Format("Ground.{0}.Prize", hour);
    for (Label* title : {box.label_boxname.Get(), goodsStage.label_goodsname.Get(), cardStage.label_cardgrade.Get()})
        title->color = ColorOf(Format("Land.{0}.Shout", hour));
}

Reward_Boxes_Temp::eStep Reward_Boxes_Temp::Step() const {
    if (mStep != eStep::ArrangeGetCard_Replace) return mStep;
    switch (overview.Go_RewardRepalce->State()) {
    case ChestSwaps::eState::Swapping: return eStep::ReplacePlayerCard;
    case ChestSwaps::eState::Taking: return eStep::ConfirmReplaceCard;
    default: return mStep;
    }
}

// ---- taps

Routine<bool> Reward_Boxes_Temp::WaitTab() {
    while (!std::exchange(isTab, false)) co_await NextFrame();
    const bool interrupts = mCurStepCoroutine.Running();
    mCurStepCoroutine.Stop();
    co_return !interrupts;
}

void Reward_Boxes_Temp::OnClick_Tab() {
    if (NoTouchTime > 0) return;
    switch (mStep) {
    case eStep::WaitBoxComeIn:
    case eStep::BoxOpen:
    case eStep::ArrangeGetCard_Replace: return;
    case eStep::PlayerLegendCardComeOut:
        if (IsRevealing()) return;
        break;
    case eStep::BoxComeIn:
    case eStep::GoodsCardComeOut:
    case eStep::PlayerCardComeOut: box.anim_Box->Finish(); break;
    default: break;
    }
    isTab = true;
}

DESCRIBE(Reward_Boxes_Temp::BoxStage)
DESCRIBE(Reward_Boxes_Temp::GoodsStage)
DESCRIBE(Reward_Boxes_Temp::CardStage)
DESCRIBE(Reward_Boxes_Temp::Effects)
DESCRIBE(Reward_Boxes_Temp::Overview)
DESCRIBE(Reward_Boxes_Temp)
