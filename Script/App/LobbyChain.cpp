#include "Script/App/LobbyChain.h"

#include "Script/ClientGameData/Achievement.h"
#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/AppServices/NativeIntentParameterApi.h"
#include "Script/Platform/AppServices/NativeReviewRequest.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/LiveLog.h"
#include "Script/Records/Account.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/Shop.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Events/LinkedPromotionMainUI.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Leagues/LeagueInfoMain.h"
#include "Script/UI/Leagues/NewSeasonReset.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyEntry.h"
#include "Script/UI/Lobby/LobbyRules.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Lobby/LobbyUserUI.h"
#include "Script/UI/Lobby/Lobby_TrophyGauge.h"
#include "Script/UI/Lobby/UserLevelUp.h"
#include "Script/UI/Notices/NoticePopup.h"
#include "Script/UI/Options/Popup_UserReport.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Shop/Shop.h"
#include "Script/UI/Shop/Shop_BuyChoicePass.h"
#include "Script/UI/Tutorial/LobbyTutorial.h"
#include "engine/data/Preferences.h"

using ClientGameData::Achievement;
using ClientGameData::GameDataManager;
using ClientGameData::LineUpInfo;
using ClientGameData::Model;
using ClientGameData::PlayersBaseInfo;
using ClientGameData::SeasonInfo;
using ClientGameData::WorldClass;
using namespace Tcp::Session::Game;
using eState = LobbyEntry::eState;

namespace {

using ChainLink = Routine<> (*)();

constexpr std::string_view DeepLinkScheme = "baseballvexor://";

void InviteClub() { Model<ClientGameData::Club>().InviteClub(); }

Routine<> OpenBanners() {
    if (LobbyEntry::Current().isWin) co_return;
    if (ShopBanner* banners = ShopBanner::Current()) co_await banners->OpenBannerToScene_Coroutine();
}

// In the order in which they show. After the lobby tutorial they are left out.
constexpr ChainLink Popups[] = {
    LobbyChain::GetTrophy_Coroutine,
    KXCoroutine_Extension::CheckOverShard_Coroutine,
    +[] { return LumoSDKObject::Instance()->Retry_Purcahse_Item(); },
    LobbyChain::RetryChanceChest,
    LobbyChain::CheckDeepLink_Coroutine,
    LobbyChain::NewSeasonPass_Coroutine,
    +[] { return Model<ClientGameData::Club>().ReciveClubCard_Coroutine(); },
    LobbyChain::RequestReview_Coroutine,
    LobbyChain::FacebookNotice_Coroutine,
    LobbyChain::LinkedPromotionPopup_Coroutine,
    LobbyChain::CheckLevel_Coroutine,
    ShopBanner::BlackFridayPromotionPopup_Coroutine,
    OpenBanners,
};

LobbyRules::TutorialFacts ReadTutorialFacts() {
    using Facts = LobbyRules::TutorialFacts;
    constexpr int TutorialCardID = LobbyTutorial::Cards_01_select_PlayerCardID_collect;
    ClientGameData::ConnectAck& account = GameDataManager::StoredAnswer();
    Facts facts{.progress = account.user_info->TutorialProgress};
    const auto& slots = ClientGameData::Require(account.reward_slot).slot_data;
    if (!slots.empty() && slots.front()->chest_idn == LobbyTutorial::TutorialBox_IDN)
        facts.chest = slots.front()->is_progress ? Facts::Chest::Started : Facts::Chest::Closed;
    if (Model<PlayersBaseInfo>().GetPlayerDataByIdn(TutorialCardID)) {
        const bool plays = Model<LineUpInfo>().IsContainLineupByIdn(PacketData::eLineupType::League1, TutorialCardID);
        facts.card = plays ? Facts::Card::InLineUp : Facts::Card::Owned;
    }
    return facts;
}

// Once a season.
Routine<> OpenWorldLeague(int season) {
    auto& shown = Model<WorldClass>().WorldClassSaveData;
    if (!shown || std::exchange(shown->Show_OpenWorldLeague, season) == season) co_return;
    PlayerPrefsInfo::SetInfoByAccout(*shown);
    co_await KXUIManager::Instance()->OpenUI<LeagueInfoMain>()->CoOpenWorldClass();
}

// The lobby may be covered by now: by the search that ends the tutorial, or by a screen that a popup has opened.
void FinishChain() {
    LobbyChain::ReportNotice();
    Lobby::CheckNewEventMode();
    if (LobbyUISet* lobby = LobbyUISet::InFront()) {
        lobby->trophyGauge->SetReward();
        lobby->OnChangeShopPromotionData();
        lobby->go_NoTouch->SetActive(false);
    }
    LobbyEntry::Current().mState = eState::DoneCheckPopup;
}

}  // namespace

Routine<> LobbyChain::OnEnter_Lobby_CheckPopup() {
    const bool wasTutorial = co_await CheckTutorial_Coroutine();
    LobbyEntry::Current().mState = eState::IngCheckPopup;
    if (ShopBanner* banners = ShopBanner::Current()) banners->Set();
    InviteClub();
    for (const ChainLink link : wasTutorial ? std::span<const ChainLink>() : Popups) {
        // A chest that a popup has led to must not be covered: the next one, as the season's, waits for its end.
        while (Purchases::IsBusy() || KXUIManager::Instance()->GetUI<Reward_Boxes_Temp>()) co_await NextFrame();
        if (!ServerInfo::Instance()->m_ConnectAck) co_return;  // the player is on his way to the login
        co_await link();
    }
    FinishChain();
}

void LobbyChain::OnEnter_ETC_UI() {
    InviteClub();
    ReportNotice();
    LobbyEntry::Current().mState = eState::DoneCheckPopup;
}

Routine<bool> LobbyChain::CheckTutorial_Coroutine() {
    LobbyEntry::Current().mState = eState::Tutorial;
    const LobbyRules::TutorialFacts facts = ReadTutorialFacts();
    const eTutorialStep step = LobbyRules::TutorialStepToResume(facts);
    if (step == eTutorialStep::a99_iT_skip) {
        GameDataManager::StoredAnswer().user_info->TutorialProgress = static_cast<int>(step);
        co_return false;
    }
    KXUtil::Log("Prev : {0}", facts.progress);
    KXUtil::Log("Cur : {0}", step);
    KXUIManager::Instance()->OpenUI<LobbyTutorial>()->Set_TutorialStep(step);
    while (KXUIManager::Instance()->IsActive<LobbyTutorial>()) co_await NextFrame();
    KXUtil::Log("OnFinishTutorial");
    co_return true;
}

Routine<> LobbyChain::GetTrophy_Coroutine() {
    const StaticData::sd_LeagueInfo *league = Model<SeasonInfo>().Get_MyLeague(),
                                    *best = Model<SeasonInfo>().Get_MyBeforeSeasonHighLeague();
    LobbyUISet* lobby = LobbyUISet::InFront();
    if (!lobby || !league) co_return;
    const PacketData::pd_MatchInfo match = *Model<SeasonInfo>().MatchInfo();
    LobbyEntry::Current().isWin = Model<SeasonInfo>().BeforeEloPoint < match.elo_point;
    const bool entersWorld = league->IsWorldLeague() && best && best->LeagueIDN < league->LeagueIDN;
    const bool isNewBest = Model<SeasonInfo>().MyHighTire_BeforeInGamePlay < league->LeagueIDN;
    co_await lobby->CheckTrophy_Coroutine(entersWorld || isNewBest);

    if (entersWorld) co_await OpenWorldLeague(match.season);
    if (!isNewBest) co_return;
    Platform::Analytics::SendEvent(Format("League_{0:00}_upgrade", league->LeagueIDN));
    co_await KXUIManager::Instance()->OpenUI<LeagueInfoMain>()->Set_Coroutine();
}

Routine<> LobbyChain::NewSeasonPass_Coroutine() {
    const auto change = Model<SeasonInfo>().SeasonChangeData;
    if (!change->is_new) co_return;
    if (change->chest_info && change->season_reward_chest != 0) Platform::Analytics::CustomEvent_Result(change.get());
    if (change->extra_goods && change->extra_goods->goods_idn == eGoodsType::GOLD)
        Platform::Analytics::CustomEvent("source_gold", "bonus_gold", change->extra_goods->goods_value);
    const int tierBefore = TableOf<LeagueInfoTable>().Get_LeagueTier(change->elo_point);
    const int tier = TableOf<LeagueInfoTable>().Get_LeagueTier(Model<SeasonInfo>().BeforeEloPoint);
    if (tier != tierBefore) Platform::Analytics::CustomEvent("league_progression", tierBefore, tier);
    co_await KXUIManager::Instance()->OpenUI<NewSeasonReset>()->Set_Coroutine(change,
                                                                              Model<SeasonInfo>().WorldClassReward);
    change->is_new = false;
}

// Shows one promotion that the player hasn't seen.
Routine<> LobbyChain::LinkedPromotionPopup_Coroutine() {
    constexpr std::string_view SeenKey = LinkedPromotionMainUI::FirstTimeKey;
    const LinkedPromotionData& promotions = Model<LinkedPromotionData>();
    if (!promotions.IsActive() || !LumoSDKObject::IsStoreOpen()) co_return;
    for (const auto& [id, promotion] : promotions.ActiveLinkedPromotions) {
        const std::string mark = Format("{0}_1", id);
        if (PlayerPrefsInfo::ContainValueByAccount(SeenKey, mark)) continue;
        PlayerPrefsInfo::SetKeyByAccount(SeenKey, true, {mark});
        auto* screen = KXUIManager::Instance()->OpenUI<LinkedPromotionMainUI>();
        screen->Set(promotion);
        co_return co_await screen->WaitClose();
    }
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
    const std::string target = Lower(parts[1]);
    if (target == "shop") {
        co_await Shop::IOpenShopUI(Shop::MoveTarget::Reset, true);
    } else if (target == "seasonpass") {
        Shop_BuyChoicePass* choice = Model<SeasonInfo>().OpenShopBuyChoice();
        if (!choice) co_return;
        choice->Set({});
        co_await choice->WaitClose();
    }
}

Routine<> LobbyChain::RequestReview_Coroutine() {
    constexpr int MostWins = 24, EveryWins = 4;
    const int64_t wins = Model<Achievement>().GetCount(eAchievementCondition::Wins);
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
    const auto* next = TableOf<UserLevelTable>().Get_UserLevelInfo(user->UserLevel + 1);
    if (user->UserLevel > HighestAskedLevel || !next || user->UserExp < next->NeedExp) co_return;
    const auto raised =
        co_await ServerInfo::IC2S_Send(Tcp::Session::Game::UserLevelUp(), [](const UserLevelUpAck& answer) {
            ServerInfo::Instance()->Set_UserInfo(answer.user_level, answer.user_exp);
        });
    if (!raised) co_return;
    if (LobbyUISet* lobby = LobbyUISet::InFront()) lobby->m_LobbyUserUI->Set();
    KXUIManager::Instance()->OpenUI<::UserLevelUp>()->Set(raised->user_level);
    while (KXUIManager::Instance()->IsActive<::UserLevelUp>()) co_await NextFrame();
}

void LobbyChain::ReportNotice() {
    if (!ServerInfo::CanSend()) return;
    const auto report = PlayerPrefsInfo::GetInfoAccountIdx<C2S_ReportNotice>(Popup_UserReport::WaitingKey);
    if (!report) return;
    ServerInfo::C2S_Send(*report);
    PlayerPrefsInfo::DeleteKeyByAccount(Popup_UserReport::WaitingKey);
}
