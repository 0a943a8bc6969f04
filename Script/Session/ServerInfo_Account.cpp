#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/Packages.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/ServerInfo.h"

using namespace Tcp::Session::Game;

namespace {

constexpr int LastUniformIdn = 9999;  // pictures and frames lie above
constexpr std::string_view TopLeagueKey = "SHOWED_BANNER_TOPLEAGUE_{0}", TopLevelKey = "SHOWED_BANNER_TOPLEVEL_{0}";

template<class T> T& Table() { return TableOf<T>(); }

enum class ChestState { Opening, Finished };

// The started chests in that state, the earliest end first. None on the way to the login, when the account is gone.
std::vector<ServerInfo::ChestSlot> Chests(const std::shared_ptr<ConnectAck>& account, ChestState state) {
    std::vector<ServerInfo::ChestSlot> chests;
    if (!account || !account->reward_slot) return chests;
    const DateTime now = ServerInfo::ServerTime();
    for (const auto& slot : account->reward_slot->slot_data)
        if (slot->is_progress && (slot->complete_at > now) == (state == ChestState::Opening)) chests.push_back(slot);
    std::ranges::stable_sort(chests,
                             [](const auto& a, const auto& b) { return ServerInfo::BoxTimeCompare(*a, *b) < 0; });
    return chests;
}

ServerInfo::ChestSlot ChestAt(const std::vector<ServerInfo::ChestSlot>& chests, int position) {
    return position >= 0 && position < std::ssize(chests) ? chests[static_cast<size_t>(position)] : nullptr;
}

}  // namespace

// ---- level and progress

bool ServerInfo::Comparison_TutorialStep(eTutorialStep step) const {
    if (!m_ConnectAck) return step == eTutorialStep::a99_iT_skip;
    return static_cast<int>(step) == static_cast<int>(m_ConnectAck->user_info->TutorialProgress);
}

void ServerInfo::Set_UserInfo(int nextLevel, int nextExp) {
    if (nextLevel == 0 || !m_ConnectAck) return;  // without one, the player is on his way to the login
    m_ConnectAck->user_info->UserLevel = nextLevel;
    m_ConnectAck->user_info->UserExp = nextExp;
}

void ServerInfo::UpdateQuestInfo(const std::vector<std::shared_ptr<pd_QuestResultData>>& results) {
    if (!m_ConnectAck->quest_info) return;
    const auto& slots = m_ConnectAck->quest_info->slots;
    for (const auto& result : results) {
        const auto found = std::ranges::find(slots, result->quest_seq, &pd_QuestSlot::quest_seq);
        if (found == slots.end() || (*found)->now_progress == result->progress_count) continue;
        pd_QuestSlot& slot = **found;
        slot.now_progress = result->progress_count;
        const pd_QuestInfo* quest = Table<QuestInfoTable>().Get_Questinfo(slot.quest_idn);
        if (quest && quest->ConditionCount == slot.now_progress) OnQuestComplete.Raise(slot.quest_idn);
    }
}

void ServerInfo::SavePackageInfo() const {
    int league = PlayerPrefsInfo::GetIntByAccount(TopLeagueKey), level = PlayerPrefsInfo::GetIntByAccount(TopLevelKey);
    for (const auto& package : m_ConnectAck->package_infos) {
        const auto* row = Table<ShopInfoTable>().Get_PackageData(package->package_idn);
        if (!row) continue;
        if (row->Condition == eShopPackageCondition::League) league = std::max(league, row->ConditionValue);
        if (row->Condition == eShopPackageCondition::UserLevel) level = std::max(level, row->ConditionValue);
    }
    PlayerPrefsInfo::SetKeyByAccount(TopLeagueKey, league);
    PlayerPrefsInfo::SetKeyByAccount(TopLevelKey, level);
}

std::vector<int32_t>& ServerInfo::Get_LevelRewardedList() { return m_ConnectAck->level_rewarded_list; }

bool ServerInfo::IsEnableReward_GrowthFundLevel() {
    const pd_UserInfo& user = *m_ConnectAck->user_info;
    const auto isUntaken = [this](const auto* row) {
        return !std::ranges::count(Get_LevelRewardedList(), row->RewardIDN);
    };
    return std::ranges::any_of(Table<UserLevelRewardTable>().GetAll_Below(user.UserLevel, user.GrowthfundLv),
                               isUntaken);
}

bool ServerInfo::Check_ErrorCode(int errorCode) const {
    if (errorCode != 0) Toast(eString::Profile_NickName_Filter);
    return errorCode == 0;
}

// ---- money

bool ServerInfo::Check_EnoughMoney(eGoodsType type, double price, OnLack onLack, Callback<> beforeShop) {
    if (type == eGoodsType::None || type == eGoodsType::AD) return true;
    if (price <= static_cast<double>(ports.GetGoodsValue ? ports.GetGoodsValue(type) : 0)) return true;
    if (onLack == OnLack::OfferShop) Popup_EnoughMoney(type, std::move(beforeShop));
    return false;
}

bool ServerInfo::Check_EnoughPromotion(eEventTokenType type, double price, OnLack onLack, Callback<> beforeShop) {
    if (price <= static_cast<double>(ports.Get_PromotionGoods ? ports.Get_PromotionGoods(type) : 0)) return true;
    const bool isRare = type == eEventTokenType::Rare;
    if (onLack == OnLack::OfferShop)
        Popup_EnoughMoney(isRare ? eGoodsType::EVENT_TOKEN_RARE : eGoodsType::EVENT_TOKEN_COMMON,
                          std::move(beforeShop));
    return false;
}

void ServerInfo::Popup_EnoughMoney(eGoodsType type, Callback<> beforeShop) {
    Show({.kind = SessionPopup::Kind::TwoButtons,
          .title = Extensions::Get(eString::Common_Popup_Type2_EnoughGoods_Title),
          .text = Extensions::Get(eString::Common_Popup_Type2_EnoughGoods),
          .ok = [this, type, beforeShop] {
              beforeShop();
              if (ports.OpenShop) ports.OpenShop(type);
          }});
}

// ---- chests

int ServerInfo::BoxTimeCompare(const pd_RewardSlotData& first, const pd_RewardSlotData& second) {
    return (first.complete_at > second.complete_at) - (first.complete_at < second.complete_at);
}

ServerInfo::ChestSlot ServerInfo::Get_ProgressBox() const {
    return ChestAt(Chests(m_ConnectAck, ChestState::Opening), 0);
}

ServerInfo::ChestSlot ServerInfo::Get_EnableRewardBoxOpen() const {
    return ChestAt(Chests(m_ConnectAck, ChestState::Finished), 0);
}

ServerInfo::ChestSlot ServerInfo::Get_QueuedBox(int queueOrder) const {
    return ChestAt(Chests(m_ConnectAck, ChestState::Opening), queueOrder + 1);
}

bool ServerInfo::Get_IsQueueBox(int slotIdn) const {
    const auto opening = Chests(m_ConnectAck, ChestState::Opening);
    const auto found = std::ranges::find(opening, slotIdn, &pd_RewardSlotData::slot_idn);
    return found != opening.end() && found != opening.begin();
}

// ---- marks on new items

PlayerPrefsInfo::NewItem& ServerInfo::NewItem() {
    if (!mNewItem) mNewItem = PlayerPrefsInfo::GetInfoByAccount<PlayerPrefsInfo::NewItem>();
    return mNewItem ? *mNewItem : mNewItem.emplace();
}

void ServerInfo::Add_NotiApperance(const std::vector<std::shared_ptr<pd_Appearance>>& appearances) {
    for (const auto& appearance : appearances)
        if (appearance->appearance_idn <= LastUniformIdn) NewItem().Add_Uniform({appearance->appearance_idn});
    OnNotiUniformAlram.Raise();
    PlayerPrefsInfo::SetInfoByAccout(NewItem());
}

void ServerInfo::Add_NotiEmoji(const std::vector<int32_t>& ids) {
    NewItem().Add_Emoji(ids);
    PlayerPrefsInfo::SetInfoByAccout(NewItem());
}

// ---- the link to the social network

void ServerInfo::SetFacebookName(const std::string& name) {
    if (!name.empty() && name != MyTeamName) Start(CoChangeFacebookName(name));
}

Routine<> ServerInfo::CoChangeFacebookName(std::string name) {
    if (!CanSend()) co_await Until([] { return CanSend() || !IsWaiting(); });
    if (!CanSend() || !m_ConnectAck) co_return;
    m_ConnectAck->user_info->NickName = MyTeamName = name;
    FacebookConnectComplete request;
    request.nickname = name;
    // The answer doesn't say whether the name may be had.
    if (co_await IC2S_Send(request) && co_await ReqRefresh({eRefresh::User}))
        EventManager::Instance().TriggerEvent(OnChangeProfileIcon());
}

Routine<> ServerInfo::CoRevokeFacebook(std::string platformId) {
    Log("CoRevokeFacebook");  // without the id, which proves the link
    PlatformRevoke request;
    request.platform = LoginPlatform::Facebook;
    request.platform_id = platformId;
    co_await IC2S_Send(request, [this, stored = m_ConnectAck](const PlatformRevokeAck& answer) {
        std::erase_if(stored->activated_platform, [](const auto& p) { return p->platform == LoginPlatform::Facebook; });
        stored->user_info->NickName = MyTeamName = answer.now_nickname;
        stored->user_info->UseThumbIDN = answer.now_icon_idn;
    });
}

void ServerInfo::SetFacebookIcon() {
    const auto& rows = Table<ProfileTable>().Get_ProfileInfoList();
    const auto row = std::ranges::find(rows, "Facebook", &StaticData::sd_Appearance::ProfileRoute);
    auto& owned = m_ConnectAck->appearance_info;
    if (row == rows.end() || std::ranges::count(owned, row->ProfileIDN, &pd_Appearance::appearance_idn)) return;
    owned.push_back(std::make_shared<pd_Appearance>());
    owned.back()->appearance_idn = row->ProfileIDN;
}
