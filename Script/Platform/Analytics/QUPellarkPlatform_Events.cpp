// Which of the partner's records each of the game's event keys becomes.
#include "Script/Platform/Analytics/QUPellarkPlatform.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Framework/Single.h"
#include "Script/Platform/Analytics/EventRecords.h"
#include "Script/Platform/Analytics/PellarkRecord.h"
#include "Script/Records/Cards.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rewards.h"

namespace Platform {

namespace {

using Quillbar::PellarkEvents::PellarkRecord;
using namespace PacketData;

const JsonValue& ValueAt(const EventArguments& arg, size_t index) {
    static const JsonValue none;
    return index < arg.size() ? arg[index].Value() : none;
}
template<class T> const T* RecordAt(const EventArguments& arg, size_t index) {
    return index < arg.size() ? arg[index].As<T>() : nullptr;
}

int64_t UnixMilliseconds(const JsonValue& date) {
    return (date.Date() - DateTime::FromUnix(0)).ticks / (TimeSpan::PerSecond / 1000);
}

// Each function below sets what a row cannot say. False: the arguments don't fit, and nothing is sent.

bool AddLevel(PellarkRecord& record, const EventArguments& /*arg*/) {
    using namespace ClientGameData;
    if (Single::Login()->m_ConnectAck) record.Set("LevelPostMovement", Model<UserInfo>().Data().UserLevel);
    return true;
}

bool AddInteraction(PellarkRecord& record, const EventArguments& arg) {
    const bool isImpression = ValueAt(arg, 2).Flag();
    record.Set("Interaction", isImpression ? "impression" : "click")
        .Set("Start", UnixMilliseconds(ValueAt(arg, 5)))
        .Set("Expiration", UnixMilliseconds(ValueAt(arg, 6)))
        .Set("ClickPlacement", isImpression ? 0 : ValueAt(arg, 7).Int());
    return true;
}

bool AddMovement(PellarkRecord& record, const EventArguments& arg) {
    record.Set("Movement", ValueAt(arg, 0).Int() < ValueAt(arg, 1).Int() ? "promotion" : "depromotion");
    return true;
}

bool AddSeasonPoints(PellarkRecord& record, const EventArguments& arg) {
    const auto* flow = RecordAt<SeasonPointFlow>(arg, 0);
    if (!flow) return false;
    record.Set("CompletedSeason", flow->CompletedSeason)
        .Set("Context", flow->Context)
        .Set("PointsEarned", flow->PointsEarned)
        .Set("PointsTotal", flow->PointsTotal)
        .Set("Rank", flow->Rank)
        .Set("SeasonId", flow->SeasonID);
    if (!flow->RefID.empty()) record.Set("RefId", flow->RefID);
    return true;
}

bool AddSeasonPrize(PellarkRecord& record, const EventArguments& arg) {
    const auto* prize = RecordAt<SeasonPassPrizes>(arg, 0);
    if (!prize) return false;
    record.Set("Premium", prize->Premium)
        .Set("PrizeRank", prize->PrizeRank)
        .Set("Rank", prize->Rank)
        .Set("ProductId", prize->ProductID)
        .Set("Amount", prize->Amount)
        .Set("SeasonId", prize->SeasonID)
        .Set("CompletedSeason", prize->CompletedSeason)
        .Set("PrizeType", prize->PrizeType);
    if (!prize->RefID.empty()) record.Set("RefId", prize->RefID);
    return true;
}

bool AddEventMission(PellarkRecord& record, const EventArguments& arg) {
    const JsonValue& mission = ValueAt(arg, 0);
    record.Set("EventName", mission["event_name"])
        .Set("MissionType", mission["mission_type"])
        .Set("MissionId", mission["mission_id"])
        .Set("Action", mission["action"]);
    return mission.IsMap();
}

// The arguments: quest id, action, and optionally the item result, the mission points and the score points.
bool AddMission(PellarkRecord& record, const EventArguments& arg) {
    constexpr std::string_view Conditions[] = {"Win", "Home Run", "Hit", "StrikeOut", "Score", "Open Box", "Get Card"};
    const auto* quest = TableOf<QuestInfoTable>().Get_Questinfo(static_cast<int>(ValueAt(arg, 0).Int()));
    const size_t condition = quest ? static_cast<size_t>(quest->Condition) : std::size(Conditions);
    record.Set("MissionType", condition < std::size(Conditions) ? Conditions[condition] : "");

    JsonValue bundle = JsonValue::List();
    const auto addProductItem = [&bundle](std::string_view family, std::string_view id, int64_t amount) {
        JsonValue item;
        item.Set("product_family", family);
        item.Set("product_id", id);
        item.Set("amount", amount);
        bundle.Add(item.Json());
    };
    if (const auto* result = RecordAt<pd_GetItemResult>(arg, 2)) {
        for (const auto& player : result->add_players)
            if (player) addProductItem("player", Format("player_{0}", player->player_idn), player->player_exp);
        for (const auto& goods : result->add_goods)
            if (goods && (goods->goods_idn == eGoodsType::GEM || goods->goods_idn == eGoodsType::GOLD))
                addProductItem("currency", Lower(NameOf(goods->goods_idn)), goods->goods_value);
    }
    if (const JsonValue& points = ValueAt(arg, 3)) addProductItem("mission_point", "mission_point", points.Int());
    if (const int64_t points = ValueAt(arg, 4).Int(); points > 0) addProductItem("score_point", "score_point", points);
    record.Set("RewardBundle", bundle);
    return true;
}

bool AddPlacement(PellarkRecord& record, const EventArguments& arg) {
    if (arg.size() > 1) record.Set("PlacementName", "progressive_ads_" + ValueAt(arg, 1).Text());
    return true;
}

struct EventRow {
    std::string_view key, record;
    std::string_view arguments;   // the properties that take the arguments, in their order; "-" passes one over
    std::string_view fixed = {};  // "Property=value"
    bool (*complete)(PellarkRecord& record, const EventArguments& arg) = nullptr;
};

// clang-format off
constexpr EventRow EventRows[] = {
    {"promo_interaction", "PromoInteraction", "PromoId Family - Flow Placement - - - OfferId RefId", "", AddInteraction},
    {"promo_trigger", "PromoTrigger", "PromoId PromoType Trigger Expiration OfferId"},
    {"league_progression", "LeagueProgression", "- League", "", AddMovement},
    {"level_progression", "LevelProgression", "Level"},
    {"moderation", "Moderation", "Context"},
    {"ua_tracker", "UaTracker", "AdGroup Campaign Creative Network"},
    {"currency_flow", "CurrencyFlow", "CurrencyName CurrencyMovement Context CurrencyAmount RefId", "", AddLevel},
    {"source_gem", "CurrencyFlow", "Context CurrencyAmount RefId", "CurrencyMovement=source CurrencyName=gem", AddLevel},
    {"sinked_gems", "CurrencyFlow", "Context CurrencyAmount RefId", "CurrencyMovement=sink CurrencyName=gem", AddLevel},
    {"source_gold", "CurrencyFlow", "Context CurrencyAmount RefId", "CurrencyMovement=source CurrencyName=gold", AddLevel},
    {"sinked_gold", "CurrencyFlow", "Context CurrencyAmount RefId", "CurrencyMovement=sink CurrencyName=gold", AddLevel},
    {"season_point_flow", "SeasonPointsFlow", "", "", AddSeasonPoints},
    {"seasonpass_prizes", "SeasonPassPrizes", "", "", AddSeasonPrize},
    {"event_mission_points_flow", "EventMissionPointsFlow", "", "", AddEventMission},
    {"leaderboards", "Leaderboards", "LeaderboardType LeagueId LeagueStatus ClubRank ClubId"},
    {"leaderboards_vexorleague", "Leaderboards", "UserRank UserPoints", "LeaderboardType=vexor_league"},
    {"item_flow", "ItemFlow", "Context ItemFamily ItemName ItemAmount ItemMovement"},
    {"VirtualCurrencyPurchase", "VirtualCurrencyPurchase", "ProductId CurrencyName CurrencyAmount ProductFamily"},
    {"item_upgrade", "ItemUpgrade",
     "ItemId ItemLevelPostUpgrade ItemPiecesPostUpgrade ItemPiecesSpent CurrencyName CurrencyAmount"},
    {"club_league", "ClubLeague", "ClubId Action"},
    {"ExIDUpdate", "ExternalIdUpdate", "Id Type"},
    {"missions", "Missions", "MissionId Action", "", AddMission},
    {"video_ad", "VideoAd", "Step", "", AddPlacement},
    {"iT_intro", "TutorialFunnel", "", "Step=click_start"},
    {"af_tutorial_Lineup", "TutorialFunnel", "", "Step=update_team"},
    {"iTB_swing", "TutorialFunnel", "", "Step=complete_batting"},
    {"iTP_throwing", "TutorialFunnel", "", "Step=complete_throwing"},
    {"oT_boxstart", "TutorialFunnel", "", "Step=start_pack_unlock"},
    {"oT_boxopen", "TutorialFunnel", "", "Step=open_pack"},
    {"Play_01_ingame", "TutorialFunnel", "", "Step=start_first_match"},
    {"finish_first_match", "TutorialFunnel", "", "Step=finish_first_match"},
};
// clang-format on

}  // namespace

void QUPellarkPlatform::QueueRecord(std::string_view key, const EventArguments& arg) {
    const auto row = std::ranges::find(EventRows, key, &EventRow::key);
    if (row == std::end(EventRows)) return;
    PellarkRecord record(row->record);
    const std::vector<std::string_view> properties = SplitWords(row->arguments);
    for (size_t i = 0; i < std::min(properties.size(), arg.size()); ++i)
        if (properties[i] != "-") record.Set(properties[i], arg[i].Value());
    for (const std::string_view assignment : SplitWords(row->fixed)) {
        const std::vector<std::string_view> sides = Split(assignment, '=');
        record.Set(sides.at(0), sides.at(1));
    }
    if (!row->complete || row->complete(record, arg)) record.Queue();
}

}  // namespace Platform
