// The real models against the real server: after every action of a long seeded walk both must hold the same account.
// Each action applies its answer as the screen that offers it does.
#include <random>

#include "Script/ClientGameData/Attendance.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Records/ServerTime.h"
#include "server/Economy/ChestSlots.h"
#include "server/GameServer.h"
#include "server/ServerRules.h"
#include "server/Transaction.h"
#include "tests/Script/Platform/PlatformGame.h"

namespace {

using namespace ClientGameData;
using namespace Tcp::Session::Game;

// The answer the client keeps is handed out by reference. The actions write new slots and quests
// into it, and ExpectTheServersPicture reads them back from there.
ConnectAck& Stored() { return GameDataManager::StoredAnswer(); }

// One JSON line for a record, so two lists compare as plain text and a failure shows the record
// that differs. The order of the records counts too.
template<class T> std::string Lines(const std::vector<T>& records) {
    std::string text;
    for (const T& record : records) text += ToJson(record) + "\n";
    return text;
}
// Here the records are held by pointer, so a null entry would be dereferenced.
template<class T> std::string Lines(const Records<T>& records) {
    std::string text;
    for (const auto& record : records) text += ToJson(*record) + "\n";
    return text;
}

// The fixture joins a server in memory with a client game. Actions change both sides, Settle lets
// outstanding requests finish, and ExpectTheServersPicture then compares the two. The generator
// has a fixed seed, so a failing walk can be repeated.
class Walk : public testing::Test {
protected:
    // An action gives false when the client's picture doesn't allow it now.
    struct Action {
        std::string name;
        bool (Walk::*run)();
    };

    // The client's clock is fixed to the server's time before anything else runs. The play count,
    // gold and gems are set before the login, so that its answer already brings them to the
    // models.
    Walk() {
        ServerClock::Instance().Fix(server.Time());
        SessionPorts& ports = ServerInfo::Instance()->ports;
        ports.ShowPopup = [this](const SessionPopup& popup) { lastPopup = popup.kind; };
        OnServer([](Server::Call& call) {
            call.account.user.TotalPlayCount = Server::Rules().NewUserMatches;
            call.Grant({{eGoodsType::GOLD, 2'000'000}, {eGoodsType::GEM, 50'000}});
        });
        LogIn();
    }

    // Works on the account directly, behind the client's back. The models don't learn of such a
    // change until a later answer brings it, so an action that uses this has to fetch one before
    // the comparison.
    void OnServer(const std::function<void(Server::Call&)>& use) {
        const int64_t me = ServerInfo::Instance()->AccountIdx;  // the transaction runs in the server's own runtime
        server.Game().Transact([&](Server::Transaction& transaction) { use(*transaction.Open(me)); });
    }
    // Server time moves first, then the client gets a few steps in which it can send what its
    // timers want. Waiting for the requests comes last, because a comparison in the middle of one
    // would find the two sides apart.
    void Settle() {
        constexpr double Pause = 0.5;  // keeps the client within the server's request limit
        server.Step(Pause);
        game.Steps(5);
        game.StepUntil([] { return !ServerInfo::IsWaiting(); });
    }
    // The old connection is closed first, so this serves for the first login as well as for one
    // after a season's end. A failure throws, as no later step means anything without a session.
    void LogIn() {
        ServerInfo::Instance()->Disconnect_Tcp();
        IGameLogin& login = *PlatformManager::Find<IGameLogin>();
        if (!game.Finish(ServerInfo::Instance()->LoginToServer(login.GetAccessToken(), login.GetLoginID(),
                                                               login.GetLoginPlatformType())))
            throw std::runtime_error("The login failed");
        Settle();
    }
    // Runs the game until the answer is there. The actions check the client's models before they
    // ask, so a refusal means that client and server disagree about what is allowed; the exception
    // then fails the test.
    template<class R> typename R::Ack Ask(R request) {
        const auto answer = game.Finish(ServerInfo::IC2S_Send(std::move(request)));
        if (!answer) throw std::runtime_error("The server refused " + std::string(TypeOf<R>().name));
        return *answer;
    }
    static void Receive(const KXUtil::Results& items) { KXUtil::Update_PurchaseItem(items, eUpdateItem::Default); }
    // Works on its own copy of the list, but the entries are pointers, so the one returned still
    // leads to the model's record. With nothing allowed it gives null and draws no random number.
    template<class List, class Test> typename List::value_type AnyOf(List list, Test allowed) {
        std::erase_if(list, std::not_fn(allowed));
        return list.empty() ? nullptr : list[random() % list.size()];
    }

    void ExpectTheServersPicture();
    void PassHours(int hours);
    void EnterNewSeason();

    bool DropConnection();
    bool WinMatch();
    bool OpenChest();
    bool BuyDailyCard();
    bool LevelUpCard();
    bool RefreshCards();
    bool TakeAttendanceReward();
    bool SkipPassTier();
    bool TakePassReward();
    bool TakeMissionReward();

    // The names are also the keys under which the test counts successes, so two entries must not
    // share one.
    const std::vector<Action> actions = {
        {"drop the connection", &Walk::DropConnection},
        {"win a match", &Walk::WinMatch},
        {"open a chest", &Walk::OpenChest},
        {"buy a daily card", &Walk::BuyDailyCard},
        {"level up a card", &Walk::LevelUpCard},
        {"refresh the cards", &Walk::RefreshCards},
        {"take an attendance reward", &Walk::TakeAttendanceReward},
        {"skip a pass tier", &Walk::SkipPassTier},
        {"take a pass reward", &Walk::TakePassReward},
        {"take a mission's reward", &Walk::TakeMissionReward},
    };
    // The server is declared before the game because the game takes its address; it is also
    // destroyed after it.
    Server::MemoryServer server{{}, TestContent()};
    PlatformGame game{{.server = &server}};
    std::mt19937 random{1};
    std::optional<SessionPopup::Kind> lastPopup;
    int seasonChanges = 0;
};

// The account is copied inside the transaction and compared outside it. Expectations are used
// throughout, so one run shows each part that differs.
void Walk::ExpectTheServersPicture() {
    Server::Account account;
    OnServer([&](Server::Call& call) { account = call.account; });

    for (const auto& total : account.GoodsTotals())
        EXPECT_EQ(Model<Goods>().GetGoodsValue(total->goods_idn), total->goods_value) << NameOf(total->goods_idn);
    // Cards are reduced to their recorded data on both sides, because the client's models and the
    // server wrap it in different types.
    Records<pd_PlayerData> held, recorded;
    for (const auto& card : Model<PlayersBaseInfo>().mList) held.push_back(card->m_pd_PlayerData);
    for (const auto& card : account.CardInfos()) recorded.push_back(card->Data);
    EXPECT_EQ(Lines(held), Lines(recorded));
    EXPECT_EQ(Lines(Model<LineUpInfo>().List()), Lines(account.lineups));
    EXPECT_EQ(Lines(Stored().reward_slot->slot_data), Lines(account.chestSlots));
    EXPECT_EQ(Lines(Stored().quest_info->slots), Lines(account.quests.slots));
    EXPECT_EQ(Lines(Stored().daily_shop_infos->slot_info), Lines(account.shop.cards));
    EXPECT_EQ(Model<UserInfo>().Data().UserLevel, account.user.UserLevel);
    EXPECT_EQ(Model<Attendance>().pd_Attendance->new_user_reward_active, account.attendance.new_user_reward_active);

    // This is a copy, so clearing the flag leaves the model's own record as it was.
    pd_SeasonPassData pass = *Model<SeasonInfo>().SeasonPassData;
    pass.is_new = false;  // only a season's first login answer sets it
    EXPECT_EQ(ToJson(pass), ToJson(account.pass));

    if (const EventPromotion& event = Model<EventPromotion>(); event.IsActive()) {
        EXPECT_EQ(ToJson(*event.Data), ToJson(account.events.tokens));
        EXPECT_EQ(Lines(Stored().event_promotion_quest_data), Lines(account.events.missions));
    }
}

// The models' own timers renew the daily shop, open attendance days and bring missions back.
void Walk::PassHours(int hours) {
    // The client's clock has to follow the server's before Settle, or the models' timers would
    // still see the old hour. The season is checked before the quests are asked for, since its end
    // calls for a new login instead.
    server.Pass(TimeSpan::Hours(hours));
    ServerClock::Instance().Fix(server.Time());
    if (Model<SeasonInfo>().SeasonPassEndAt < server.Time()) return EnterNewSeason();
    Settle();
    // The quests are fetched outright and replace the stored ones before the next comparison.
    Stored().quest_info = Ask(QuestInfoReload()).quest_data;
}

// A session doesn't outlast its season. The next login brings the season's chest.
void Walk::EnterNewSeason() {
    // The reconnection is expected to end in a forced error, which the popup handler set in the
    // constructor has noted. That is why a full login follows.
    DropConnection();
    EXPECT_EQ(lastPopup, SessionPopup::Kind::ForcedError);
    LogIn();
    // Reads the flag and clears it in one step, so that it can't pass for the sign of the next
    // season.
    EXPECT_TRUE(std::exchange(Model<SeasonInfo>().SeasonChangeData->is_new, false));
    ++seasonChanges;
}

bool Walk::DropConnection() {
    // After the cut the game runs until it is waiting, which shows that the client has noticed.
    // Without this, Settle could find nothing outstanding and return before the reconnection has
    // begun.
    game.host->Cut();
    game.StepUntil(ServerInfo::IsWaiting);
    Settle();
    return true;
}

// The client learns what a match has brought from the reconnection that follows it.
bool Walk::WinMatch() {
    // No match is played: the server puts a rare chest in a slot and counts each quest condition
    // up by two. The client's models are untouched until the connection is dropped and restored.
    OnServer([](Server::Call& call) {
        const auto& chest = Server::Table<RewardBoxTable>().Get_RewardBoxInfo(eChestType::Rare_Chest, 1);
        Server::PutChestInSlot(call, chest.ChestIDN);
        for (eQuestCondition condition : ValuesOf<eQuestCondition>()) call.Count(condition, 2);
    });
    return DropConnection();
}

bool Walk::OpenChest() {
    // A chest number of 0 marks a slot with nothing to open.
    const auto slot = AnyOf(Stored().reward_slot->slot_data, [](const auto& slot) { return slot->chest_idn != 0; });
    if (!slot) return false;
    RewardSlotEnd request;
    request.slot_idn = slot->slot_idn;
    request.use_goods = true;
    const auto answer = Ask(request);
    // The answer replaces the stored slots as a whole, while the chest's contents go through
    // Receive into the other models.
    Stored().reward_slot = answer.slot_data;
    Receive({answer.result});
    return true;
}

bool Walk::BuyDailyCard() {
    const auto slot = AnyOf(Stored().daily_shop_infos->slot_info, [](const auto& slot) {
        return !slot->is_purchased && slot->need_league <= Model<SeasonInfo>().Get_MyLeagueTier();
    });
    if (!slot) return false;
    PurchaseDailyItem request;
    request.item_type = pe_ItemType::Player;
    request.slot_idn = slot->slot_idn;
    // The chosen slot is still the stored record, so writing the answer through the pointer
    // updates the shop that ExpectTheServersPicture reads.
    const auto answer = Ask(request);
    *slot = *answer.purchased_item;
    Receive({answer.result});
    return true;
}

bool Walk::LevelUpCard() {
    // Whether a card can go up is the client model's own judgement; if the server sees it
    // otherwise, Ask throws.
    const auto card = AnyOf(Model<PlayersBaseInfo>().mList, [](const auto& card) { return card->IsEnableLevelUp(); });
    if (!card) return false;
    PlayerLevelUp request;
    request.player_seq = card->m_pd_PlayerData->player_seq;
    request.player_idn = card->m_pd_PlayerData->player_idn;
    request.player_now_level = card->m_pd_PlayerData->player_level;
    const auto answer = Ask(request);
    // The answer touches three models: goods, the card and the user's level. Leaving one out would
    // show in the next comparison.
    Model<Goods>().SetGoodsData(answer.result_goods, true);
    Model<PlayersBaseInfo>().LevelUp(*answer.result_player);
    ServerInfo::Instance()->Set_UserInfo(answer.user_level, answer.user_exp);
    return true;
}

// Copies that no answer has told of, as a club's donation brings them.
bool Walk::RefreshCards() {
    // Needs an account with at least one card. The refresh request is what carries the extra copy
    // to the client.
    OnServer([](Server::Call& call) { ++call.account.cards.front().copies; });
    return game.Finish(ServerInfo::Instance()->ReqRefresh({eRefresh::Player})) != nullptr;
}

bool Walk::TakeAttendanceReward() {
    const pd_AttendanceReward& book = *Model<Attendance>().pd_Attendance;
    // Days are taken in order, so the number of bits set is also the index of the next day. With
    // days one to three taken the mask is 7, the count 3, and the request asks for 1 << 3 = 8,
    // provided more than three days are open.
    const int day = std::popcount(static_cast<unsigned>(book.new_user_reward_received));
    if (day >= Model<Attendance>().ActiveLastDay_NewUser) return false;
    AttendanceRewardReceive request;
    request.attendance_type = Attendance::Track::NewUser;
    request.receive_reward_day = static_cast<eAttendanceReward>(1 << day);
    const auto answer = Ask(request);
    Model<Attendance>().Update_RecvieReward(request.attendance_type, answer.attendance_reward_info);
    Receive(answer.results);
    return true;
}

bool Walk::SkipPassTier() {
    constexpr int Price = 100;
    if (Model<SeasonInfo>().IsCompleteSeasonReward()) return false;
    Model<SeasonInfo>().Update_SeasonPasData(Ask(SeasonpassSkip()).seasonpass_data, false, true);
    // The answer is used for the pass alone, so the price is taken off here. If the server charged
    // another sum, the gem totals would differ in the next comparison.
    Model<Goods>().AddGoodsData(eGoodsType::GEM, -Price, true);
    return true;
}

bool Walk::TakePassReward() {
    const pd_SeasonPassData& pass = *Model<SeasonInfo>().SeasonPassData;
    // Leaves the free steps that the score has reached and whose flag is not yet set in the
    // progress mask. Steps that need a bought pass and bonus steps are passed over.
    const auto step = AnyOf(Model<SeasonInfo>().seasonPassRewardList, [&](const auto& step) {
        return !step->IsNeedGoldenPass && !step->IsNeedPlatinumPass && !step->IsBonusReward &&
               step->SeasonLP <= pass.score_point &&
               !Server::HasBits(pass.seasonpass_progress_idn, NewSeasonPassTable::GetRewardFlag(step->Sequence));
    });
    if (!step) return false;
    SeasonpassNewRewardGet request;
    request.reward_type = step->RewardType();
    request.reward_slot = NewSeasonPassTable::GetRewardFlag(step->Sequence);
    const auto answer = Ask(request);
    EXPECT_TRUE(answer.result);
    Model<SeasonInfo>().Update_SeasonPasData(answer.seasonpass_data, true, true);
    Receive({answer.result});
    return true;
}

bool Walk::TakeMissionReward() {
    EventPromotion& event = Model<EventPromotion>();
    const auto mission = AnyOf(event.List_MissionData, &EventPromotionMissionData::IsClaimable);
    // The mission is tested first, so the event's Info is not read when there is nothing to claim.
    if (!mission || ServerTime() >= event.Info->ProgressEndAt) return false;
    EventPromotionQuestComplete request;
    request.quest_idn = mission->Data->quest_idn;
    Receive({Ask(request).result});
    event.GetReward_PromotionMission(request.quest_idn);
    return true;
}

// Forty days are 960 hours, so visits 11 hours apart make about 88, with some 350 draws among ten
// actions. As 11 doesn't divide 24, the visits fall at changing hours of the day.
TEST_F(Walk, TheModelsHoldWhatTheServerHasRecordedThroughFortyDays) {
    constexpr int ActionsAVisit = 4, HoursBetweenVisits = 11;
    OrderedMap<std::string, int> done;
    for (const DateTime end = server.Time() + TimeSpan::Days(40); server.Time() < end;) {
        for (int turn = 0; turn < ActionsAVisit; ++turn) {
            const Action& action = actions[random() % actions.size()];
            SCOPED_TRACE(Format("{0}, at {1}", action.name, DateText(server.Time())));
            // Adds 1 for an action that was carried out and 0 for one that wasn't possible.
            done[action.name] += (this->*action.run)();
            Settle();
            ExpectTheServersPicture();
            // Stops at the first difference, while the trace still names the action that caused
            // it; later failures would merely follow from it.
            if (HasFailure()) return;
        }
        PassHours(HoursBetweenVisits);
        SCOPED_TRACE("waiting until " + DateText(server.Time()));
        ExpectTheServersPicture();
        if (HasFailure()) return;
    }
    // Guards against a walk that passes because little happened: a season must have changed, and
    // each action must have worked three times.
    EXPECT_GE(seasonChanges, 1);
    for (const Action& action : actions) EXPECT_GE(done[action.name], 3) << action.name;
}

}  // namespace
