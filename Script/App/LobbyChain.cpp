#include "Script/App/LobbyChain.h"

#include "Script/ClientGameData/Achievement.h"
#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/UserLevelTable.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/AppServices/NativeIntentParameterApi.h"
#include "Script/Platform/AppServices/NativeReviewRequest.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/LiveLog.h"
#include "Script/Records/Account.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Lobby/LobbyEntry.h"
#include "Script/UI/Lobby/UserLevelUp.h"
#include "Script/UI/Notices/NoticePopup.h"
#include "Script/UI/Options/Popup_UserReport.h"
#include "engine/data/Preferences.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;
using eState = LobbyEntry::eState;

namespace {

// A routine, which is awaited, or a plain call. A link without either has no screen yet and is passed over.
struct ChainLink {
    constexpr ChainLink(std::string_view name) : name(name) {}
    constexpr ChainLink(std::string_view name, Routine<> (*routine)()) : name(name), routine(routine) {}
    constexpr ChainLink(std::string_view name, void (*call)()) : name(name), call(call) {}

    std::string_view name;
    Routine<> (*routine)() = nullptr;
    void (*call)() = nullptr;
};

void InviteClub() { GameDataManager::GetData<Club>()->InviteClub(); }

void NoteWin() {
    const SeasonInfo& season = *GameDataManager::GetData<SeasonInfo>();
    LobbyEntry::Current().isWin = season.MatchInfo() && season.BeforeEloPoint < season.MatchInfo()->elo_point;
}

Routine<> ShowRaisedLevel() {
    const int level = LobbyEntry::Current().raisedLevel;
    if (level == 0) co_return;
    KXUIManager::Instance()->OpenUI<::UserLevelUp>()->Set(level);
    while (KXUIManager::Instance()->IsActive<::UserLevelUp>()) co_await NextFrame();
}

// Links share LobbyEntry::Current(). One that leaves its state at Tutorial ends the chain.
constexpr ChainLink Chain[] = {
    {"CheckTutorial_Coroutine"},
    {"ShopBanner.Set"},
    {"InviteClub", InviteClub},
    {"isWin", NoteWin},
    {"GetTrophy_Coroutine"},
    {"CheckOverShard_Coroutine", KXCoroutine_Extension::CheckOverShard_Coroutine},
    {"Retry_Purcahse_Item", +[] { return LumoSDKObject::Instance()->Retry_Purcahse_Item(); }},
    {"RetryChanceChest", LobbyChain::RetryChanceChest},
    {"CheckDeepLink_Coroutine", LobbyChain::CheckDeepLink_Coroutine},
    {"NewSeasonPass_Coroutine"},
    {"ReciveClubCard_Coroutine", +[] { return GameDataManager::GetData<Club>()->ReciveClubCard_Coroutine(); }},
    {"RequestReview_Coroutine", LobbyChain::RequestReview_Coroutine},
    {"FacebookNotice_Coroutine", LobbyChain::FacebookNotice_Coroutine},
    {"LinkedPromotionPopup_Coroutine"},
    {"CheckLevel_Coroutine", LobbyChain::CheckLevel_Coroutine},
    {"UserLevelUp", ShowRaisedLevel},
    {"BlackFridayPromotionPopup_Coroutine"},
    {"OpenBannerToScene_Coroutine"},  // unless isWin
    {"ReportNotice", LobbyChain::ReportNotice},
    {"CheckNewEventMode"},
    {"Lobby_TrophyGauge.SetReward"},
    {"OnChangeShopPromotionData"},
};

// What a launch link may ask for, by its second part.
constexpr std::string_view DeepLinkScheme = "baseballvexor://";
constexpr ChainLink DeepLinks[] = {
    {"shop"},
    {"seasonpass"},
};

Routine<> Follow(ChainLink link) {
    if (link.routine) co_await link.routine();
    if (link.call) link.call();
}

}  // namespace

Routine<> LobbyChain::OnEnter_Lobby_CheckPopup() {
    LobbyEntry& entry = LobbyEntry::Current();
    entry.mState = eState::IngCheckPopup;
    for (const ChainLink& link : Chain) {
        if (!ServerInfo::Instance()->m_ConnectAck) co_return;  // the player is on his way to the login
        co_await Follow(link);
        if (entry.mState == eState::Tutorial) co_return;
    }
    entry.mState = eState::DoneCheckPopup;
}

void LobbyChain::OnEnter_ETC_UI() {
    InviteClub();
    ReportNotice();
    LobbyEntry::Current().mState = eState::DoneCheckPopup;
}

Routine<> LobbyChain::RetryChanceChest() {
    if (!Single::Scene()->IsBeforeScene(eSceneType::Login)) co_return;
    const auto answer = co_await ServerInfo::IC2S_Send(UnfinishedChanceRewardInfo());
    if (!answer || answer->pd_ChanceRewardInfos.empty()) co_return;

    Platform::LogLive(eLOG_TITLE::UI, "RetryChanceChest");
    KXUtil::Results chests;
    for (const auto& unfinished : answer->pd_ChanceRewardInfos) {
        auto& chest = *chests.emplace_back(std::make_shared<PacketData::pd_GetItemResult>());
        chest.add_chanceReward = unfinished;
        if (unfinished->reward_data) chest.chestType = unfinished->reward_data->chest_type;
    }
    co_await KXUtil::IPlay_PurchaseItem(std::move(chests), {}, eTicker::Enable, {});
}

Routine<> LobbyChain::CheckDeepLink_Coroutine() {
    const std::string address = NativeIntentParameterApi::GetUrlString();
    if (address.empty()) co_return;
    const auto parts = Split(address, '?');
    for (std::string_view part : parts) Log(std::string(part));
    if (parts.size() < 2 || Lower(parts[0]) != DeepLinkScheme) co_return;
    for (const ChainLink& target : DeepLinks)
        if (target.name == Lower(parts[1])) co_await Follow(target);
}

Routine<> LobbyChain::RequestReview_Coroutine() {
    constexpr int MostWins = 24, EveryWins = 4;
    const int64_t wins = GameDataManager::GetData<Achievement>()->GetCount(eAchievementCondition::Wins);
    if (LobbyEntry::Current().isWin && Single::Scene()->IsBeforeScene(eSceneType::InGame) && wins <= MostWins &&
        wins % EveryWins == 0 && !NativeReviewRequest::IsDone())
        co_await NativeReviewRequest::IRequestReview();
}

Routine<> LobbyChain::FacebookNotice_Coroutine() {
    const auto stored = ServerInfo::Instance()->m_ConnectAck;
    if (stored->facebook_confirm) co_return;
    co_await KXUIManager::Instance()->OpenUI<NoticePopup>()->Show_Coroutine();
    ServerInfo::C2S_Send(FacebookConfirm(), {.apply = [stored](const FacebookConfirmAck& answer) {
                             if (!answer.get_reward) return;
                             stored->is_gift_notify = GiftNotiType::Gift;
                             EventManager::Instance().TriggerEvent(OnAccountNoticesChanged());
                         }});
    stored->facebook_confirm = true;
}

// Above this level the server raises the player by itself.
Routine<> LobbyChain::CheckLevel_Coroutine() {
    constexpr int HighestAskedLevel = 13;
    const auto user = ServerInfo::Instance()->m_ConnectAck->user_info;
    const auto* next = Single::TableData()->GetTable<UserLevelTable>()->Get_UserLevelInfo(user->UserLevel + 1);
    if (user->UserLevel > HighestAskedLevel || !next || user->UserExp < next->NeedExp) co_return;
    const auto raised =
        co_await ServerInfo::IC2S_Send(Tcp::Session::Game::UserLevelUp(), [](const UserLevelUpAck& answer) {
            ServerInfo::Instance()->Set_UserInfo(answer.user_level, answer.user_exp);
        });
    if (raised) LobbyEntry::Current().raisedLevel = raised->user_level;
}

void LobbyChain::ReportNotice() {
    if (!ServerInfo::CanSend()) return;
    const auto report = PlayerPrefsInfo::GetInfoAccountIdx<C2S_ReportNotice>(Popup_UserReport::WaitingKey);
    if (!report) return;
    ServerInfo::C2S_Send(*report);
    PlayerPrefsInfo::DeleteKeyByAccount(Popup_UserReport::WaitingKey);
}
