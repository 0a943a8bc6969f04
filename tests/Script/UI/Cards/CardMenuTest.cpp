// The line-up editor and the card info screen, by touches against the server.
#include "Script/UI/Cards/CardMenu.h"

#include "Script/App/ClientWindow.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/UI/Cards/BatterOrder.h"
#include "Script/UI/Cards/BatterOrder_PlayerSlot.h"
#include "Script/UI/Cards/CardMenu_Keystone.h"
#include "Script/UI/Cards/CardMenu_LineUp.h"
#include "Script/UI/Cards/CardMenu_Replace.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Cards/PlayerCardInfo_PitchInfo.h"
#include "Script/UI/Cards/PlayerCardInfo_RecordnPitching.h"
#include "Script/UI/Controls/CardFace.h"
#include "Script/UI/Controls/CardStatRow.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_SelectPlayerCard.h"
#include "Script/UI/Controls/PlayerCardInfo_SkillInfo.h"
#include "Script/UI/Controls/PlayerCardInfo_StatInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Widgets/Spare/BenchMemberSlot.h"
#include "Script/UI/Widgets/UIScrollViewBound.h"
#include "engine/data/Preferences.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "tests/Script/UI/Cards/Collector.h"

namespace {

using PacketData::eLineupType;
using eState = SquadEditor::eState;

constexpr int Infielder = 206, Keystone = 10088, Versatile = 10095;  // the last two by their skills
constexpr int FirstBaseman = 106;                                    // of a new account
constexpr int PairedPitcher = 10002, HerPartner = 10015;

Collector::Change Owning(std::vector<int> cards) {
    return [=](Server::Call& call) {
        for (const int card : cards) call.Grant({{pe_ItemType::Player, card, 1}});
    };
}

struct Manager : Collector {
    explicit Manager(const Change& prepare = {}, CardMenu::eKind kind = CardMenu::eKind::League)
        : Collector(prepare), menu(Open<CardMenu>()) {
        menu.Set(kind);
        Stored();
    }
    static int64_t Seq(int card) { return Owned(card)->m_pd_PlayerData->player_seq; }
    int At(eDefensePosition position) const { return menu.m_CardMenu_LineUp->PlayerAt(position)->Table()->CardUID; }
    void Tap(int card) { Press(*menu.FindCard(card)); }
    bool Offers(std::string_view button) const {
        return menu.Object().GetDown<Control_SelectPlayerCard>()->Object().Below(button)->ActiveSelf();
    }
    void Lift(int card) {
        Tap(card);
        Press(menu, "Replace");
        Steps(30);
    }
    void Swap(int card, int partner) {
        Lift(card);
        Tap(partner);
        Until([&] { return menu.State() == eState::None; });
    }
    PlayerCardInfo& Inspect(int card) {
        menu.On_SelectCardAndLevelUp(card);
        Stored();
        return *Screen<PlayerCardInfo>();
    }
    Squad Saved(eLineupType type) {
        const Server::Account account = Stored();
        const auto& lineUp = *std::ranges::find(account.lineups, type, &PacketData::pd_Lineup::lineup_idn);
        return {lineUp.slot_player_seqs, lineUp.hitter_player_seqs};
    }
    Server::OwnedCard SavedCard(int card) {
        return *std::ranges::find(m_account.emplace(Stored()).cards, card, &Server::OwnedCard::idn);
    }

    CardMenu& menu;
    std::optional<Server::Account> m_account;
};

}  // namespace

TEST(CardMenu, ACardFromTheCollectionTakesPlaceAndTurnOfTheOneItReplaces) {
    Manager game(Owning({Infielder}));
    const Squad before = game.Saved(eLineupType::League1);
    const Vec3 shelfPlace = game.menu.FindCard(Infielder)->Place().LocalPosition();

    game.Lift(Infielder);
    game.Tap(game.At(eDefensePosition::CATCHER));
    game.Press(game.menu, "Button-LineUp_02");
    ASSERT_EQ(game.menu.State(), eState::Repleace) << "another group and the tabs leave it waiting";
    game.Tap(FirstBaseman);
    ASSERT_TRUE(game.Until([&] { return game.menu.State() == eState::None; }));
    EXPECT_EQ(game.At(eDefensePosition::BASE1), Infielder);
    EXPECT_EQ(game.menu.FindCard(FirstBaseman)->Place().LocalPosition(), shelfPlace);
    EXPECT_TRUE(game.Saved(eLineupType::League1) == before) << "nothing is sent yet";

    game.Press(game.menu, "Button-LineUp_02");
    Squad expected = before;
    std::ranges::replace(expected.slots, game.Seq(FirstBaseman), game.Seq(Infielder));
    std::ranges::replace(expected.batting, game.Seq(FirstBaseman), game.Seq(Infielder));
    EXPECT_TRUE(game.Saved(eLineupType::League1) == expected);
    game.PressBack();
    EXPECT_FALSE(game.Shows<CardMenu>());
    EXPECT_EQ(game.Stored().user.SelectedLineupIDN, eLineupType::League2);
}

TEST(CardMenu, EveryWayOutOfAReplacementLeavesTheLineUpAlone) {
    Manager game;
    const Squad before = game.menu.Edited();
    const std::function<void()> ways[] = {
        [&] { game.PressBack(); }, [&] { game.Press(game.menu, "Leave"); }, [&] { game.Press(game.menu, "Cancel"); },
        [&] { game.menu.m_CardMenu_Collection->Set_Sort({}); },
        [&] {
            game.Drag(*game.menu.FindCard(game.At(eDefensePosition::CATCHER)), {-60, 0});
        }};
    for (const auto& leave : ways) {
        game.Lift(FirstBaseman);
        ASSERT_EQ(game.menu.State(), eState::ChangePosition);
        leave();
        ASSERT_TRUE(game.Shows<CardMenu>());
        EXPECT_EQ(game.menu.State(), eState::None);
        EXPECT_TRUE(game.menu.Edited() == before);
        EXPECT_TRUE(game.menu.FindCard(FirstBaseman)->mPlayerInfo);
        game.Steps(30);
    }
    game.Tap(game.At(eDefensePosition::CATCHER));
    EXPECT_FALSE(game.Offers("Replace"));
    game.menu.OnClick_Back();
    EXPECT_FALSE(ServerInfo::IsWaiting()) << "an unchanged line-up is not sent";
}

TEST(CardMenu, TheBattingOrderIsSavedWithTheBoardAndOnlyByOK) {
    Manager game;
    game.Swap(FirstBaseman, game.At(eDefensePosition::BASE3));
    Squad expected = game.menu.Edited();
    for (const bool confirms : {false, true}) {
        game.Press(game.menu, "Order");
        BatterOrder& order = *game.Screen<BatterOrder>();
        EXPECT_FALSE(order.m_uiButton->Enabled());
        for (const size_t place : {4u, 4u, 0u, 8u}) game.Press(*order.m_arrBatterOrder_PlayerSlot[place]);
        confirms ? game.Press(*order.m_uiButton) : game.PressBack();
        if (confirms) std::swap(expected.batting[0], expected.batting[8]);
        EXPECT_TRUE(game.menu.Edited() == expected);
        EXPECT_EQ(game.Saved(eLineupType::League1) == expected, confirms);
    }
}

TEST(CardMenu, ALineUpIsSavedThoughTheWindowIsClosedOverIt) {
    Manager game;
    game.Swap(FirstBaseman, game.At(eDefensePosition::BASE3));
    const Squad shown = game.menu.Edited();
    CloseScreens();
    EXPECT_TRUE(game.Saved(eLineupType::League1) == shown);
}

TEST(CardMenu, ALineUpIsSavedThoughTheConnectionBreaks) {
    Manager game;
    game.Press(game.menu, "Button-LineUp_02");
    game.Swap(FirstBaseman, game.At(eDefensePosition::BASE3));
    const Squad shown = game.menu.Edited();
    game.errorsWanted = true;  // the cut is logged
    game.host->up.delay = 1;   // second
    game.PressBack();
    game.host->up.delay = 0;
    game.host->Cut();
    EXPECT_TRUE(game.Until([&] { return game.Stored().user.SelectedLineupIDN == eLineupType::League2; }));
    EXPECT_TRUE(game.Saved(eLineupType::League2) == shown);
}

TEST(CardMenu, SkillsOfAPositionAreShownAndASwapThatIsCutShortIsKept) {
    Manager game(Owning({Keystone, Versatile}));
    game.Swap(Versatile, FirstBaseman);
    EXPECT_TRUE(game.menu.m_CardMenu_LineUp->SkillEffectsForPositionBuf->ActiveSelf());
    const std::string atFirstBase = game.Inspect(Versatile).m_skill->label_toast_skillinfo->Text();
    game.PressBack();
    game.menu.Off_SelectCard();
    game.Swap(Versatile, game.At(eDefensePosition::BASE3));
    EXPECT_NE(game.Inspect(Versatile).m_skill->label_toast_skillinfo->Text(), atFirstBase);
    game.PressBack();

    game.Lift(Keystone);
    game.Tap(game.At(eDefensePosition::SHORTSTOP));
    ASSERT_TRUE(game.Until([&] { return game.menu.KeyStoneUI->m_meeting->ActiveInTree(); }));
    game.PressBack();
    EXPECT_EQ(game.menu.State(), eState::ActiveKeyStone);
    game.menu.Hide();
    EXPECT_EQ(game.Saved(eLineupType::League1).slots[5], game.Seq(Keystone));
    game.Open<CardMenu>().Set(CardMenu::eKind::League);
    game.Tap(Keystone);
    EXPECT_TRUE(game.Offers("Replace"));
}

TEST(CardMenu, AFifthPitchShowsWhileBothPartnersAreOnTheBoard) {
    Manager game(Owning({PairedPitcher, HerPartner}));
    for (const int card : {PairedPitcher, HerPartner}) {
        for (const Control_PlayerCard* placed : game.menu.m_CardMenu_LineUp->Object().AllDown<Control_PlayerCard>()) {
            if (placed->m_GroupPosition != game.Owned(card)->Table()->GroupPosition) continue;
            game.Swap(card, placed->m_sd_PlayerCard->CardUID);
            break;
        }
        EXPECT_EQ(game.Inspect(PairedPitcher).m_arrPlayerCardInfo_PitchInfo[4]->Active(), card == HerPartner);
        game.PressBack();
    }
}

TEST(CardMenu, TheSortIsRememberedAndACardThatIsNotOwnedOnlyShowsItself) {
    Manager game;
    CardMenu_Collection& collection = *game.menu.m_CardMenu_Collection;
    for (int twice = 0; twice < 2; ++twice) {
        game.Press(collection, "Sort");
        game.Press(collection, "Sort_07");
    }
    game.Press(collection, "check_level_Boost");
    game.menu.Set(CardMenu::eKind::League);
    EXPECT_EQ(collection.Sort(), eCollectSort::a8_League_Ascending);
    EXPECT_EQ(ThePreferences().Int("SORT_LEVEL_BOOSTING", 1), 0);

    game.Tap(collection.Cards().back().row->CardUID);
    ASSERT_TRUE(game.Shows<PlayerCardInfo>());
    EXPECT_FALSE(game.Screen<PlayerCardInfo>()->button_lvupback->Active());
    game.PressBack();
}

TEST(CardMenu, TheFullCountLineUpPlaysAtLevelNineAndIsNeverSelected) {
    Manager game({}, CardMenu::eKind::EventMode_FullCount);
    EXPECT_FALSE(game.menu.go_LeagueLineUp->ActiveSelf());
    EXPECT_EQ(game.menu.FindCard(FirstBaseman)->Face().m_level->Text(), "9");
    game.Swap(FirstBaseman, game.At(eDefensePosition::BASE2));
    game.PressBack();
    EXPECT_EQ(game.Saved(eLineupType::EventMode_FullCount).slots[3], game.Seq(FirstBaseman));
    EXPECT_EQ(game.Stored().user.SelectedLineupIDN, eLineupType::League1);
}

TEST(PlayerCardInfo, ALevelUpRaisesTheCardAsPreviewedAndOnlyOnce) {
    Manager game([](Server::Call& call) { call.Grant({{pe_ItemType::Player, FirstBaseman, 5}}); });
    PlayerCardInfo& info = game.Inspect(FirstBaseman);
    game.Steps(60);
    const CardStatRow& contact = *info.m_stats->rows[0];
    const auto gain = ReadInt(contact.m_gain->Text().substr(1, contact.m_gain->Text().size() - 2));
    const int64_t expected = ReadInt(contact.m_value->Text()).value() + gain.value();
    EXPECT_FALSE(info.m_record->labels_hitter[0]->Child("Value")->Get<Label>()->Blank());

    info.OnClick_LevelUp();
    info.OnClick_LevelUp();
    ASSERT_TRUE(game.Until([&] { return info.go_levelupeffect->ActiveSelf(); }));
    game.Steps(6);
    EXPECT_EQ(game.SavedCard(FirstBaseman).level, 2);
    EXPECT_EQ(contact.m_value->Text(), std::to_string(expected));
    EXPECT_EQ(game.menu.FindCard(FirstBaseman)->Face().m_level->Text(), "2");

    info.OnClick_LevelUp();  // and he leaves before the answer
    info.Hide();
    const Server::Account account = game.Stored();
    EXPECT_EQ(game.Owned(FirstBaseman)->OriginLevel(), 3);
    EXPECT_EQ(ClientGameData::Model<ClientGameData::UserInfo>().Data().UserExp, account.user.UserExp);

    game.menu.Off_SelectCard();
    game.Press(*game.Inspect(FirstBaseman).button_lvupback);
    EXPECT_TRUE(PopupManager::Instance()->IsOpenPopupType(PopupType::Type3_Msg)) << "the copies are used up";
}

TEST(PlayerCardInfo, TheLastLevelIsPaidWithShardsThatAreSavedFirst) {
    Manager game([](Server::Call& call) {
        std::ranges::find(call.account.cards, FirstBaseman, &Server::OwnedCard::idn)->level = 13;
        call.Grant({{eGoodsType::SHARD, 900}});
    });
    PlayerCardInfo& info = game.Inspect(FirstBaseman);
    game.Press(*info.button_lvupback);
    game.Press(*game.Screen<PopupBuySomething>()->main);
    game.Steps(12);
    ASSERT_TRUE(game.Until([&] { return info.go_addShardupEffect->ActiveSelf(); }));
    EXPECT_EQ(game.SavedCard(FirstBaseman).savedShards, 800);
    EXPECT_FALSE(info.m_price->ActiveSelf());
    game.Press(*info.button_lvupback);
    EXPECT_EQ(game.SavedCard(FirstBaseman).level, 14);
    EXPECT_EQ(info.button_lvupback->State(), ButtonState::Disabled);
    game.Steps(60);
}

TEST(BenchMemberSlot, ReportsItsGroup) {
    TestLobby lobby;
    auto& slot = *Instantiate(Template::FromContent("UI/Cards/BenchMemberSlot"))->Get<BenchMemberSlot>();
    eGroupPosition heard{};
    EventManager::Instance().AddHandler<OnClickBenchMember>(
        {&slot, "Test", [&](const OnClickBenchMember& event) { heard = event.groupPos; }});
    slot.Set(eGroupPosition::OutFielder);
    slot.OnClick_ChangeMemberSlot();
    EXPECT_EQ(slot.m_label_position->Text(), "OF");
    EXPECT_EQ(heard, eGroupPosition::OutFielder);
}

TEST(PlayerCardInfo, ALostConnectionDoesNotLockTheLevelUp) {
    Manager game([](Server::Call& call) { call.Grant({{pe_ItemType::Player, FirstBaseman, 5}}); });
    PlayerCardInfo& info = game.Inspect(FirstBaseman);
    info.OnClick_LevelUp();
    game.errorsWanted = true;  // the cut is logged
    game.host->Cut();
    game.Steps(120);
    if (PopupManager::Instance()->m_pShown) PopupManager::Instance()->OnClick_Cancel();
    const int level = game.SavedCard(FirstBaseman).level;
    EXPECT_EQ(info.label_level->Text(), std::to_string(level));
    game.Press(*info.button_lvupback);
    EXPECT_EQ(game.SavedCard(FirstBaseman).level, level + 1);
    EXPECT_EQ(info.label_level->Text(), std::to_string(level + 1));
}

TEST(PlayerCardInfo, AfterALostAnswerStatsAndExperienceAreTheServers) {
    Manager game([](Server::Call& call) { call.Grant({{pe_ItemType::Player, FirstBaseman, 5}}); });
    PlayerCardInfo& info = game.Inspect(FirstBaseman);
    const std::string contact = info.m_stats->rows[0]->m_value->Text();
    info.OnClick_LevelUp();
    game.LoseAnswer();
    ASSERT_EQ(game.SavedCard(FirstBaseman).level, 2);
    EXPECT_NE(info.m_stats->rows[0]->m_value->Text(), contact);
    EXPECT_EQ(ClientGameData::Model<ClientGameData::UserInfo>().Data().UserExp, game.Stored().user.UserExp);
}
