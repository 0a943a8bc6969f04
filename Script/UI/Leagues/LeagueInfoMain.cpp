#include "Script/UI/Leagues/LeagueInfoMain.h"

#include "Script/ClientGameData/RewardSlotBoost.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Records/Common.h"
#include "Script/Records/SampleWorld.h"
#include "Script/UI/Controls/SpeechBubble.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Leagues/Control_WinningReward.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/LeagueInfo.h"
#include "Script/UI/Leagues/LeagueInfo_RankingList.h"
#include "Script/UI/Leagues/LeagueInfo_RewardList.h"
#include "Script/UI/Leagues/LeagueInfo_World.h"
#include "Script/UI/Leagues/LeaguePlayerCards.h"
#include "Script/UI/Leagues/LeagueTrophy.h"
#include "Script/UI/Leagues/League_HallOfFame.h"
#include "Script/UI/Leagues/RankerView.h"
#include "Script/UI/Leagues/WorldClassTutorial.h"
#include "Script/UI/Leagues/WorldClass_LeagueOpen.h"
#include "Script/UI/Lobby/PvPLeague_Stadium.h"
#include "Script/UI/Lobby/PvpLeague_Up.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Shop/OfferContents.h"
#include "Script/UI/Shop/OfferItem.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/scene/Template.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Tween.h"

using namespace LeagueUI;
using namespace Tcp::Session::Game;

namespace {

std::string SeasonResetText() {
    const int score = Season().BeforeEloPoint;
    const bool isWorld = TableOf<LeagueInfoTable>().Get_League(score)->IsWorldLeague();
    const int cap = isWorld ? GameConfig::WorldClassUserSeasonResetEloPoint() : GameConfig::SeasonResetEloCutline();
    const std::string afterReset = Format("[b]{0:n0}[/b]", PacketData::pd_Common::ResetEloPoint(score, cap, isWorld));
    const int boost = TableOf<BoostTable>().Get_TrophyBoost(SeasonID(), Season().Get_MyLeagueTier()).TrophyBoostReward;
    return boost != 0 ? Extensions::Format(eString::Lobby_Tpboost_SeasonResult_Desc, afterReset, boost)
                      : Extensions::Format(eString::Lobby_Season_Result_Desc, afterReset);
}

// All that the league fund adds to the road, a sum for each currency.
std::vector<OfferItem> FundTotals() {
    OrderedMap<eGoodsType, int64_t> sums;
    for (const auto& reward : TableOf<TrophyRewardTable>().GetSpecialRewardData())
        if (reward.ItemType == pe_ItemType::Goods)
            sums[KXUtil::StringToEnum<eGoodsType>(reward.RewardType)] += reward.RewardCount;
    std::vector<OfferItem> totals;
    for (const auto& [goods, sum] : sums) totals.push_back(OfferItem::Of(goods, sum));
    return totals;
}

}  // namespace

// ---- opening and closing

void LeagueInfoMain::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    BackKeyManager::Instance()->Add_BackKeyAction(Call<&LeagueInfoMain::OnClick_Back>(this));
    GameDataManager::AddHandle<ClientGameData::UserInfo>(Call<&LeagueInfoMain::OnChangeUserInfo>(this));
    GameDataManager::AddHandle<ClientGameData::RewardSlotBoost>(Call<&LeagueInfoMain::ShowChestBoost>(this));
    ClosePopups();
    m_unlockAni->Object().SetActive(false);

    if (mDicCard.empty()) GroupCards();
    FillEntries();
    ShowChestBoost();
    m_LeagueInfoRankingList->Show(isNew);
    m_LeagueInfoRewardList->Show();
    m_leagueGrid->Reposition();
    m_trophy->Set(mlstLeague);
    m_leagueScroll->InvalidateBounds();
    m_scrolling.Stop();
    m_scrolling = Start(CoScrollAni());

    m_helpDescription->SetText(SeasonResetText());
    m_ResetSeasonTimer->Play(Season().SeasonPassEndAt);
    m_goAlramHallofFame->SetActive(Rankings().isAlramHallOfFame());
    OnChangeUserInfo();
    if (!isNew) return;
    m_topRanker->Object().SetActive(false);
    Start(LoadRanking());
}

void LeagueInfoMain::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    BackKeyManager::Del_BackKeyActionOf(this);
    GameDataManager::RemoveOwner(this);
    m_leagueInfo->Object().SetActive(false);
    m_playerCard->Release();
    for (const auto& entry : mlstLeague) entry->Release();
}

// The currency bar shows here only while it counts a gain, and takes the place of the header's buttons meanwhile.
void LeagueInfoMain::OnLate() {
    m_topRight->SetActive(!KXUIManager::Instance()->IsActive<MoneyUI>());
    UpdateArrows();
    PlaceSeasonText();
    m_trophy->FadeSignsBefore({m_trophyBuyBtn.Get(), m_helpDescription->Object().Parent()});
}

void LeagueInfoMain::OnClick_Back() {
    if (!ClosePopups()) Hide();
}

// ---- the road

void LeagueInfoMain::GroupCards() {
    for (const auto& [id, card] : TableOf<PlayerCardTable>().Get_PlayerCardDic_byKFS())
        if (card.Visible) mDicCard[card.UnlockLeague].push_back(&card);
    for (auto& [league, cards] : mDicCard)
        std::ranges::stable_sort(cards, std::greater(), &StaticData::sd_PlayerCard::CardGrade);
}

// The world's entry and panels are the grid's last children; the ordinary entries are put before them.
void LeagueInfoMain::FillEntries() {
    const auto& leagues = TableOf<LeagueInfoTable>().Get_LeagueInfoList();
    for (size_t i = 0; i < leagues.size(); ++i) {
        const StaticData::sd_LeagueInfo& league = leagues[i];
        if (i == mlstLeague.size()) {
            SceneObject& entry = league.IsWorldLeague() ? m_worldLeague->Object()
                                                        : *Instantiate(m_origin->Object(), &m_leagueGrid->Object());
            entry.SetSibling(static_cast<int>(i));
            entry.SetActive(true);
            mlstLeague.emplace_back(entry.Get<LeagueInfo_Base>());
        }
        mlstLeague[i]->Set(league, mDicCard[league.LeagueIDN],
                           {Call<&LeagueInfoMain::OnMoreClick>(this), Call<&LeagueInfoMain::OnInfoClick>(this)});
        if (league.LeagueIDN == Season().Get_MyLeagueTier()) mCurrentLeague = mlstLeague[i];
    }
}

void LeagueInfoMain::ShowChestBoost() {
    const auto& boost = Model<ClientGameData::RewardSlotBoost>();
    chestBoostInfo->Object().SetActive(boost.isBoost());
    if (!boost.isBoost()) return;
    for (const auto& entry : mlstLeague)
        if (entry->GetLeagueInfo()->LeagueIDN == Season().Get_MyHighLeagueTier())
            entry->SetBoost(chestBoostInfo->Object());
    chestBoostInfo->Play(ServerInfo::ServerTime() + boost.RemainTime(), Call<&LeagueInfoMain::HideChestBoost>(this));
}

void LeagueInfoMain::HideChestBoost() { chestBoostInfo->Object().SetActive(false); }

// ---- the world ranking

// The ranks around the player's own need not include the first, so the whole list is fetched too.
Routine<> LeagueInfoMain::LoadRanking() {
    const auto range = co_await ServerInfo::IC2S_Send(
        WorldClassRaningRangeGet(), [](const auto& answer) { Rankings().Update_Ranking(answer.wc_data->my_rank); });
    if (!range) co_return;
    m_LeagueInfoRankingList->UpdateRankList(range->wc_data->wc_rank_data);
    m_trophy->UpdateRank();
    co_await LeagueInfo_RankingList::RefreshRanking();
    ShowTopRanker();
}

void LeagueInfoMain::ShowTopRanker() {
    m_topRanker->Object().SetActive(true);
    const auto first = Rankings().Get_SeasonRankingInfo(1);
    if (!first || SeasonID() <= GameConfig::WorldClassRankingStartSeasonIDN()) return m_topRanker->SetNoChampion();
    if (ServerInfo::Instance()->IsThatMe(first->account_idx))
        ClientGameData::WorldClassExtension::UpdateMyRankData(*first);
    m_topRanker->SetChampion(*first);
}

void LeagueInfoMain::OnClick_HallOfFame() {
    if (!m_openingHall.Running()) m_openingHall = Start(OpenHallOfFame());
}

Routine<> LeagueInfoMain::OpenHallOfFame() {
    if (co_await League_HallOfFame::LoadPodium(Rankings().PrevSeason))
        KXUIManager::Instance()->OpenUI<League_HallOfFame>();
}

// ---- the popups

bool LeagueInfoMain::ClosePopups() {
    bool wasOpen = false;
    for (SceneObject* popup : {m_SPTrophyBuyPopup.Get(), &m_playerCard->Object(), &m_rewardPopup->Object()}) {
        wasOpen |= popup->ActiveSelf();
        popup->SetActive(false);
    }
    return wasOpen;
}

void LeagueInfoMain::OnLeagueInfoClick() { m_leagueInfo->Object().SetActive(true); }

void LeagueInfoMain::OnInfoClick(int leagueIDN) {
    m_rewardPopup->Object().SetActive(true);
    m_rewardPopup->Set(leagueIDN);
}

void LeagueInfoMain::OnInfoCloseClick() { m_rewardPopup->Object().SetActive(false); }

void LeagueInfoMain::OnMoreClick(int leagueIDN) {
    ClosePopups();
    ScrollToPos(mlstLeague.at(static_cast<size_t>(leagueIDN - 1))->ScrollPos());
    m_playerCard->Object().SetActive(true);
    m_playerCard->Set(mDicCard[leagueIDN]);
}

void LeagueInfoMain::OnClick_CloseLeaguePlayerCard() { m_playerCard->Object().SetActive(false); }

// ---- the league fund

std::string LeagueInfoMain::FundProductID() {
    const auto* item = TableOf<ShopInfoTable>().Get_PassItem(PacketData::ePassCategory::GrowthFundLeague);
    return item ? item->AosInappID : "";
}

void LeagueInfoMain::OnChangeUserInfo() { m_trophyBuyBtn->SetActive(!HasLeagueFund()); }

void LeagueInfoMain::OnClick_GrowthfundPopup() {
    ClosePopups();
    m_SPTrophyBuyPopup->SetActive(true);
    m_fundContents->Set(FundTotals());
    OfferPrice::InStore(FundProductID()).ShowOn(*m_costGrowthFund);
}

void LeagueInfoMain::OnClick_GrowthfundBuy() {
    ClosePopups();
    const auto onEnd = [this](PurchaseEnd end) {
        if (end == PurchaseEnd::Bought && Active()) Start(CoPlayUnlockAni());
    };
    Purchases::Buy<PurchaseGrowthFundIAPAck>(
        {.price = OfferPrice::InStore(FundProductID()), .owner = this, .onEnd = onEnd},
        {.apply = [](const PurchaseGrowthFundIAPAck& /*answer*/) { User().SetGrowthfundTrophy(true); }});
}

Routine<> LeagueInfoMain::CoPlayUnlockAni() {
    constexpr double HoldSeconds = 1;
    m_unlockAni->Object().SetActive(true);
    m_unlockAni->Reset();
    m_unlockAni->PlayForward();
    co_await RealSeconds(m_unlockAni->duration + HoldSeconds);
    m_unlockAni->Object().SetActive(false);
}

Routine<> LeagueInfoMain::ShowUntil_UnLock() {
    const RoutineHandle animation = Start(CoPlayUnlockAni());
    while (animation.Running()) co_await NextFrame();
    if (Active()) OnClick_Back();
}

// ---- after a match

Routine<> LeagueInfoMain::Set_Coroutine() {
    KXUIManager& screens = *KXUIManager::Instance();
    const int tier = Season().Get_MyLeagueTier();
    m_scrolling.Stop();
    if (Season().MyHighTire_BeforeInGamePlay < tier) {
        HideChestBoost();
        screens.OpenUI<PvpLeague_Up>()->Set(tier, *mCurrentLeague->Stadium(), Call<&LeagueInfoMain::Anim_Return>(this));
        Season().Update_BeforeElo();
        m_helpDescription->SetText(SeasonResetText());
    }
    SetScrollPos(tier);
    while (screens.IsActive<PvpLeague_Up>()) co_await NextFrame();

    if (Active() && TableOf<LeagueInfoTable>().Get_LeagueByIDN(Season().Get_MyHighLeagueTier())->IsMaterLeague()) {
        screens.OpenUI<WorldClassTutorial>()->Set(*this);
        while (screens.IsActive<WorldClassTutorial>()) co_await NextFrame();
    }
    co_await WaitClose();
}

void LeagueInfoMain::Anim_Return() {
    if (!Active()) return;
    mCurrentLeague->Stadium()->MoveTo(*mCurrentLeague->m_stadiumparent);
    ShowChestBoost();
    SetScrollPos(Season().Get_MyLeagueTier());
    if (auto* entry = mCurrentLeague->Object().Get<LeagueInfo>()) Start(entry->CoPlayUnlockAni());
}

Routine<> LeagueInfoMain::CoOpenWorldClass() {
    SetScrollPos(Season().Get_MyLeagueTier());
    co_await KXUIManager::Instance()->OpenUI<WorldClass_LeagueOpen>()->WaitClose();
}

DESCRIBE(LeagueInfoMain)
SCREEN(LeagueInfoMain)
SCREEN_STATE(LeagueInfoMain, world, [] { SampleWorld::Enter(SampleWorld::Scene::WorldClass); })
SCREEN_STATE(LeagueInfoMain, wins, [](LeagueInfoMain& screen) { screen.OnInfoClick(Season().Get_MyLeagueTier()); })
SCREEN_STATE(LeagueInfoMain, cards, [](LeagueInfoMain& screen) { screen.OnMoreClick(1); })
SCREEN_STATE(LeagueInfoMain, fund, [](LeagueInfoMain& screen) { screen.OnClick_GrowthfundPopup(); })
