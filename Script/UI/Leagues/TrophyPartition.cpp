#include "Script/UI/Leagues/TrophyPartition.h"

#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Rewards.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/LeagueInfoMain.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Shop/TrackStep.h"
#include "Script/UI/Widgets/UISpriteGray.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Tween.h"

using namespace LeagueUI;
using namespace Tcp::Session::Game;

namespace {

void Toast(eString text) { PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(text)); }

bool IsPurseFull(const StaticData::sd_TrophyReward& reward) {
    return reward.ItemType == pe_ItemType::Goods &&
           Model<ClientGameData::Goods>().IsMaxGoods(KXUtil::StringToEnum<eGoodsType>(reward.RewardType));
}

}  // namespace

// ---- what it shows

void TrophyPartition::Set(int leaguePoint) {
    mLP = leaguePoint;
    tile->Object().SetActive(false);
    post->SetActive(false);
    SetLookIfAny(Object(), "CutLine");
    m_scoreLabel->SetText(Format("{0:n0}", leaguePoint));
}

void TrophyPartition::Set(const StaticData::sd_TrophyReward& reward) {
    mReward = &reward;
    mRewardType = TableOf<TrophyRewardTable>().IsSpecialReward(&reward) ? eRewardType::Special : eRewardType::Normal;
    m_scoreLabel->SetText(Format("{0:n0}", reward.SeasonLP));
    ShowItem();
    RefreashUI(StateOfAccount());
}

void TrophyPartition::ShowItem() {
    const std::string& what = mReward->RewardType;
    if (mReward->ItemType == pe_ItemType::Goods) {
        const auto goods = KXUtil::StringToEnum<eGoodsType>(what);
        const bool isHeap = mRewardType == eRewardType::Special && goods == eGoodsType::GOLD;
        m_rewardIcon->sprite = isHeap ? "icon_item_13" : KXUtil::Get_GoodsSpriteName(goods);
    } else if (mReward->ItemType == pe_ItemType::Chest) {
        m_rewardIcon->sprite = KXUtil::Get_BoxSpriteName(KXUtil::StringToEnum<eChestType>(what));
    } else if (mReward->ItemType == pe_ItemType::Player) {
        const auto* card =
            TableOf<PlayerCardTable>().Get_BasePlayerCardData(static_cast<int>(ReadInt(what).value_or(0)));
        if (!card) return;
        if (!mControlPlayerCard) mControlPlayerCard = Control_Base::Get<Control_PlayerCard>(m_playerCardPos);
        mControlPlayerCard->SetWidth(Control_PlayerCard::SmallWidth);
        mControlPlayerCard->Set_Normal(*card, {}, false);
    } else {
        return;
    }
    m_rewardLabel->SetText(Format("x{0:n0}", mReward->RewardCount));
}

void TrophyPartition::Release() {
    UISpriteGray::Apply(*m_playerCardPos, 0, 1);
    if (const Ref<Control_PlayerCard> card = std::exchange(mControlPlayerCard, {})) card->ReturnPool();
}

int TrophyPartition::LP() const { return mReward ? mReward->SeasonLP : mLP; }

TrophyPartition::eState TrophyPartition::StateOfAccount() const {
    if (mRewardType == eRewardType::Special && !HasLeagueFund()) return eState::Locked;
    const TrackStep step{.progress = Season().TrophyReward_EloPoint(),
                         .threshold = mReward->SeasonLP,
                         .isTaken = std::ranges::count(Season().TrophyRewardedList(), mReward->RewardIDN) > 0};
    return step.isTaken ? eState::Completed : step.State() == StepState::Ready ? eState::On : eState::Normal;
}

void TrophyPartition::RefreashUI(eState state) {
    constexpr std::string_view LookOfState[] = {"Normal", "Ready", "Taken", "Locked", "Locked"};
    mState = state;
    const bool isSpecialAhead = state == eState::Normal && mRewardType == eRewardType::Special;
    SetLookIfAny(tile->Object(), isSpecialAhead ? "Special" : LookOfState[static_cast<size_t>(state)]);
    if (state == eState::Completed) UISpriteGray::Apply(*m_playerCardPos, 1, 1);
}

// A reward that is not taken yet rises into its place whenever it comes into view.
void TrophyPartition::OnFrame() {
    if (!mReward || mState == eState::UnLock || mState == eState::Completed) return;
    const bool wasVisible = std::exchange(visible, tile->GetPanel()->Shows(*tile));
    if (visible && !wasVisible) tile->Object().Get<DrawShift>()->Enter(0);
}

// ---- the league fund

void TrophyPartition::OnEnable() {
    GameDataManager::AddHandle<ClientGameData::UserInfo>(Call<&TrophyPartition::OnChangeUserInfo>(this));
}

void TrophyPartition::OnDisable() { GameDataManager::RemoveOwner(this); }

void TrophyPartition::OnChangeUserInfo() {
    if (mState == eState::Locked && HasLeagueFund()) Start(CoUnlock());
}

Routine<> TrophyPartition::CoUnlock() {
    RefreashUI(eState::UnLock);
    m_unLock->PlayForward();
    while (m_unLock->Enabled()) co_await NextFrame();
    m_unLock->Reset();
    RefreashUI(StateOfAccount());
}

// ---- claiming

void TrophyPartition::OnClick_Reward() {
    if (!mReward) return;
    switch (mState) {
    case eState::Normal: return Toast(eString::Lobby_Alert_LPreward_Not);
    case eState::Locked: return Object().GetUp<LeagueInfoMain>()->OnClick_GrowthfundPopup();
    case eState::On: return IsPurseFull(*mReward) ? Toast(eString::Lobby_Shard_Shop_Buy_Max_Msg) : Claim();
    case eState::Completed:
    case eState::UnLock: return;
    }
}

void TrophyPartition::Claim() {
    TrophyRewardGet request;
    request.reward_idn = mReward->RewardIDN;
    const std::string product = mRewardType == eRewardType::Special ? LeagueInfoMain::FundProductID() : "";
    const auto apply = [product, id = mReward->RewardIDN](const TrophyRewardGetAck& answer) {
        KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::Default);
        Platform::Analytics::CustomEvent_Result(&answer, product);
        Season().TrophyRewardedList().push_back(id);
    };
    const auto present = [self = Ref<TrophyPartition>(this),
                          from = tile->Place().Position()](const TrophyRewardGetAck& answer) {
        if (answer.result->add_players.empty()) {
            KXUtil::Play_PurchaseGoods(answer.result, from);
        } else {
            KXUtil::Play_PurchaseItem(answer.result, {});
        }
        if (self) self->RefreashUI(eState::Completed);
    };
    Purchases::Buy<TrophyRewardGetAck>({},
                                       {.request = Purchases::Request(request), .apply = apply, .present = present});
}

DESCRIBE(TrophyPartition)
