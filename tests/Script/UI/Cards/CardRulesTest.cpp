// The decisions of the card, profile and uniform screens, as tables.
#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/UI/Cards/BatterOrder.h"
#include "Script/UI/Cards/CollectionSort.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Cards/PlayerCardInfo_PitchInfo.h"
#include "Script/UI/Cards/Squad.h"
#include "Script/UI/Profile/Profile_ChangeName.h"
#include "Script/UI/Uniforms/UniformInvenUI.h"
#include "tests/Script/UI/Lobby.h"

TEST(Squad, ASwapKeepsTheBattingOrderToTheNine) {
    const Squad before{{1, 2, 3}, {3, 1, 2}, {7, 1, 8}, {{1, 20}, {2, 21}}};
    const struct {
        const char* what;
        int64_t first, second;
        Squad after;
    } cases[] = {{"two of the nine", 2, 3, {{1, 3, 2}, {3, 1, 2}, {7, 1, 8}, before.bench}},
                 {"from the collection", 50, 3, {{1, 2, 50}, {50, 1, 2}, {7, 1, 8}, before.bench}},
                 {"the starter and another of the rotation", 1, 8, {{8, 2, 3}, {3, 8, 2}, {7, 8, 1}, before.bench}},
                 {"from the bench", 2, 21, {{1, 21, 3}, {3, 1, 21}, {7, 1, 8}, {{1, 20}, {2, 2}}}},
                 {"onto the bench", 20, 50, {{1, 2, 3}, {3, 1, 2}, {7, 1, 8}, {{1, 50}, {2, 21}}}}};
    for (const auto& c : cases) {
        Squad squad = before;
        squad.Swap(c.first, c.second);
        EXPECT_TRUE(squad == c.after) << c.what;
    }
    EXPECT_EQ(before.Board(), (std::vector<int64_t>{7, 1, 8, 2, 3}));
    EXPECT_TRUE(before.Holds(21) && before.Holds(7) && !before.Holds(50));
}

TEST(CollectionSort, PutsOwnedCardsFirstAndBreaksTiesByTheOtherFamilies) {
    TestGame game;
    using enum eCardGrade;
    using enum eGroupPosition;
    const struct {
        char name;
        eCardGrade grade;
        int16_t level;  // 0: not owned
        eGroupPosition group;
        int league;
    } cards[] = {{'x', Legendary, 0, InFielder, 10}, {'a', Common, 12, Pitcher, 1}, {'b', Epic, 6, Catcher, 9},
                 {'c', Epic, 7, InFielder, 2},       {'d', Rare, 7, OutFielder, 5}, {'y', Common, 0, Pitcher, 1}};
    std::array<StaticData::sd_PlayerCard, std::size(cards)> rows;
    std::vector<CollectedCard> collection;
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i].PlayerName = cards[i].name;
        rows[i].CardGrade = cards[i].grade;
        rows[i].GroupPosition = cards[i].group;
        rows[i].UnlockLeague = cards[i].league;
        collection.push_back({&rows[i], cards[i].level ? std::make_shared<ClientGameData::PlayerInfo>() : nullptr});
        if (cards[i].level) collection.back().owned->m_pd_PlayerData->player_level = cards[i].level;
    }
    const char* const orders[] = {"cbdaxy", "adbcyx", "acdbxy", "bdcayx", "cdbaxy",
                                  "abdcyx", "bdcaxy", "acdbyx", "cbdaxy", "adbcyx"};  // by eCollectSort
    for (int sort = 0; sort < std::ssize(orders); ++sort) {
        SortCollection(collection, static_cast<eCollectSort>(sort), false);
        std::string order;
        for (const CollectedCard& card : collection) order += card.row->PlayerName;
        EXPECT_EQ(order, orders[sort]) << sort;
    }
    for (const auto [present, family, next] : {std::array{0, 0, 1}, {1, 0, 0}, {1, 2, 4}, {6, 3, 7}, {8, 0, 0}})
        EXPECT_EQ(static_cast<int>(NextSort(static_cast<eCollectSort>(present), family)), next) << present;
}

TEST(PlayerCardInfo, TheLevelUpButtonFollowsPriceAndHoldings) {
    using Info = PlayerCardInfo;
    using enum Info::Upgrade_State;
    StaticData::sd_CardUpgrade gold, shards;
    gold.ItemType = eGoodsType::GOLD, gold.UpgPrice = 50, gold.UpgCondition = 10;
    shards.ItemType = eGoodsType::SHARD, shards.UpgPrice = 40;
    const struct {
        const StaticData::sd_CardUpgrade* step;
        int copies, saved, held;
        Info::UpgradeOffer offer;
    } cases[] = {{&gold, 10, 0, 50, {LevelUp, 50}},
                 {&gold, 9, 0, 50, {LevelUp, 50, Info::Cards}},
                 {&gold, 9, 0, 49, {LevelUp, 50, Info::Gold | Info::Cards}},
                 {&shards, 0, 15, 10, {AddShard, 10}},
                 {&shards, 0, 15, 99, {AddShard, 25}},
                 {&shards, 0, 15, 0, {AddShard, 0, Info::Shard}},
                 {&shards, 0, 40, 0, {LevelUP_Free}},
                 {nullptr, 99, 0, 99, {MaxLevel}}};
    for (const auto& c : cases) EXPECT_TRUE(Info::OfferOf(c.step, c.copies, c.saved, c.held) == c.offer) << &c - cases;
}

TEST(PlayerCardInfo, APitchsArrowFollowsTheThrowingHand) {
    using enum ePitchType;
    for (const auto& [type, left, right] :
         {std::tuple{Curve, true, false}, {Cutter, false, true}, {Fork, false, false}}) {
        EXPECT_EQ(PlayerCardInfo_PitchInfo::IsMirrored(true, type), left);
        EXPECT_EQ(PlayerCardInfo_PitchInfo::IsMirrored(false, type), right);
    }
}

TEST(BatterOrder, EqualStatsMakeAFlatGraph) {
    EXPECT_EQ(BatterOrder::Get_Value(60, 40, 80), 0.5f);
    EXPECT_EQ(BatterOrder::Get_Value(60, 60, 60), 0);
}

TEST(Nickname, TheFirstFailingCheckIsTold) {
    TestLobby lobby;
    const std::pair<const char*, eString> cases[] = {{"Old Name", eString::Profile_NickName_ChangeAlready},
                                                     {"", eString::Common_Popup_Type1_NicknameFail},
                                                     {"Abcdefghijklmno", eString::Common_Popup_Type1_NicknameFail},
                                                     {"Abcdefghijklmn", eString::None},
                                                     {"민들레", eString::None},
                                                     {"Two Words", eString::Profile_NickName_Filter}};
    for (const auto& [name, objection] : cases)
        EXPECT_EQ(Profile_ChangeName::Objection(name, "Old Name"), objection) << name;
}

TEST(Uniforms, StateAndRouteGiveThePlaceOnTheShelfAndTheButton) {
    using Item = UniformInvenItem;
    using enum Uniform_BaseUI::eButtonState;
    StaticData::sd_UniformInfo uniform;
    const struct {
        Item::ItemData item;
        Uniform_BaseUI::eButtonState button, withPass;
    } shelf[] = {{{&uniform, Item::Gain | Item::Equip}, Equiped, Equiped},
                 {{&uniform, Item::Gain | Item::New}, Equip, Equip},
                 {{&uniform, Item::Gain}, Equip, Equip},
                 {{&uniform, Item::Lock, "None", eGoodsType::GOLD}, Buy, Buy},
                 {{&uniform, Item::Lock, "None", eGoodsType::GEM}, Buy, Buy},
                 {{&uniform, Item::Lock, "Daily", eGoodsType::GOLD}, Buy, Buy},
                 {{&uniform, Item::Lock, "Active_GoldenPass"}, BuyGoldenPass, Disable},
                 {{&uniform, Item::Lock, "GoldenPass"}, Disable, Disable}};
    int above = INT32_MAX;
    for (const auto& c : shelf) {
        EXPECT_LT(c.item.Weight(), above);
        above = c.item.Weight();
        EXPECT_EQ(UniformInvenUI::ButtonOf(c.item, false), c.button);
        EXPECT_EQ(UniformInvenUI::ButtonOf(c.item, true), c.withPass);
    }
}
