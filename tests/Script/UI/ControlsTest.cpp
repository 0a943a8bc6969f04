/*
 * Exercises the small interface controls on a bare stage: pooled player cards with their marks and
 * menu, speech bubbles, a 3D uniform preview, chest texts, ranked names, notice lines and colour
 * tints. The fixture loads the sample account, hangs a stage under the top of the interface, and
 * hands out controls from the pool or from part templates as children of that stage. A test sets a
 * control up, steps the game so that animations, layout and delayed callbacks get their turn, and
 * then looks at texts, marks and positions. Callbacks share one counter, so the expected numbers
 * are running totals within a test.
 */
#include "tests/Test.h"

#include "Script/App/SampleAccount.h"
#include "Script/Data/Objects/KXObjectPoolKXT.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Look/CardLook.h"
#include "Script/Look/FigureView.h"
#include "Script/Match/Presentation/Look/TeamLook.h"
#include "Script/UI/Controls/CardFace.h"
#include "Script/UI/Controls/CardInfo.h"
#include "Script/UI/Controls/ChestSummary.h"
#include "Script/UI/Controls/ClubLeagueSubColor.h"
#include "Script/UI/Controls/Control_3DUniform.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_ReplaceCard.h"
#include "Script/UI/Controls/Control_SelectPlayerCard.h"
#include "Script/UI/Controls/SpeechBubble.h"
#include "Script/UI/Widgets/ComplexWidget.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "Script/UI/Widgets/WidgetLayoutGroup.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Ui.h"

namespace {

class Controls : public testing::Test {
protected:
    void SetUp() override {
        LoadSampleAccount();
        // Loading the account may log lines of its own. They are dropped here, so that TearDown
        // judges just what building the stage and the test itself have logged.
        game.log.clear();
        stage = Create("Stage", &TheUi().Top());
        stage->Add<Panel>();
    }
    void TearDown() override {
        // Runs after each test of the fixture, so a test whose own checks pass still fails when a
        // log line mentions a template path.
        for (const LogLine& line : game.log) EXPECT_EQ(line.text.find("Templates/"), std::string::npos) << line.text;
    }

    // The control may be one that was returned earlier, so a reference kept from before ReturnPool
    // can name the same object as a later Take.
    template<class T> T& Take() { return *Control_Base::Get<T>(stage); }
    // T has to sit on the root of the template, because Get is asked of the new copy itself and
    // not of what lies below it.
    template<class T> T& Part(std::string_view name) {
        return *Instantiate(Load<Template>(Format("UI/Parts/{0}", name)), stage)->Get<T>();
    }
    // Fills the server's packet by hand, so a test can have a card at any level without changing
    // the account. The number of copies travels in player_exp, and the level is narrowed to 16
    // bits as the packet wants it. The name must be one that FindCard knows, since its result is
    // dereferenced at once.
    static Control_PlayerCard::Card Owned(std::string_view name, int level, int copies) {
        auto data = std::make_shared<PacketData::pd_PlayerData>();
        data->player_idn = FindCard(name)->CardUID;
        data->player_level = static_cast<int16_t>(level);
        data->player_exp = copies;
        auto card = std::make_shared<ClientGameData::PlayersBaseInfo::PlayerInfo>();
        card->SetUserPlayer(data, 1);
        return card;
    }
    static std::string TextBelow(const SceneObject& object, std::string_view name) {
        return object.Below(name)->Get<Label>()->Text();
    }
    // The callback drops its arguments and adds one to the fixture's counter, whichever control it
    // was given to. A second callback's first call therefore shows as 2 when the first one has
    // been called before.
    template<class... A> Callback<A...> Counting() {
        return {nullptr, "Count", [this](A...) { ++calls; }};
    }

    TestGame game;
    SceneObject* stage = nullptr;
    int calls = 0;
};

}  // namespace

TEST_F(Controls, ACardComesOutOfItsPoolAsNew) {
    auto& card = Take<Control_PlayerCard>();
    card.SetWidth(Control_PlayerCard::SmallWidth);
    card.Set_Normal(Owned("Tamarin", 7, 0));
    card.SetDisable(true);
    EXPECT_TRUE(card.IsDisable());
    card.Set_Click(false);
    card.SetScale({2, 2, 2});
    card.Place().SetLocalPosition({5, 5, 0});
    const Control_Base* copy = card.Copy();
    EXPECT_NE(copy, &card);
    EXPECT_EQ(copy->Object().Parent(), stage);

    // Returning a card twice must count once. If the second call put it into the pool again, both
    // Takes below would receive the same card and the EXPECT_NE would fail.
    card.ReturnPool();
    card.ReturnPool();
    EXPECT_EQ(card.Object().Parent(), &KXObjectPoolKXT::Instance()->Object());
    // The order of these two lines matters: the first Take empties the pool of this card and
    // leaves it in use, so the second has to come up with another one.
    EXPECT_EQ(&Take<Control_PlayerCard>(), &card);
    EXPECT_NE(&Take<Control_PlayerCard>(), &card);
    EXPECT_EQ(card.Place().LocalPosition(), Vec3{});
    EXPECT_EQ(card.Place().LocalScale(), (Vec3{1, 1, 1}));
    EXPECT_FALSE(card.IsDisable());
    EXPECT_TRUE(card.mEnableOnClick);
}

TEST_F(Controls, ACardShowsItsCountAndItsMarks) {
    auto& card = Take<Control_PlayerCard>();
    // The extra copies count towards the level-up mark but not in the text: 3 owned and 1 extra
    // reach the 4 needed, so the mark appears while the text stays "3/4". With 26 owned no extra
    // is needed. At level 14 there is no next level, so 9 copies read "MAX" and bring no mark.
    const struct {
        int level, copies, extra;
        const char* count;
        bool levelsUp;
    } cases[] = {{7, 3, 0, "3/4", false}, {7, 3, 1, "3/4", true}, {7, 26, 0, "26/4", true}, {14, 9, 0, "MAX", false}};
    for (const auto& c : cases) {
        card.Set_Normal(Owned("Tamarin", c.level, c.copies));
        card.Update_NotiLevelUp(true, c.extra);
        EXPECT_EQ(card.Face().m_count->Text(), c.count);
        EXPECT_EQ(card.Face().Shown(eCardMark::LevelUp) != nullptr, c.levelsUp) << c.count;
    }

    // A copy of the table's row, so that changing UnlockLeague below doesn't reach the table that
    // other code reads.
    StaticData::sd_PlayerCard row = *FindCard("Tamarin");
    // League 0 means that no league unlocks the card, which gets its own wording; any league above
    // it, such as 6, is named.
    for (const auto& [league, reason] : {std::pair(0, "From events only"), std::pair(6, "League 6")}) {
        row.UnlockLeague = league;
        card.Set_Normal(row);
        card.SetLock(true, true);
        EXPECT_EQ(TextBelow(*card.Face().Shown(eCardMark::Lock), "Reason"), reason);
    }
    // The card is still locked from the last round of the loop. The mark may stay while the
    // unlocking plays, so its absence is checked after 40 steps and not at once.
    EXPECT_GT(card.PlayUnlock(), 0);
    game.Steps(40);
    EXPECT_FALSE(card.Face().Shown(eCardMark::Lock));

    for (const int width : {Control_PlayerCard::FullWidth, Control_PlayerCard::SmallWidth}) {  // all marks can be made
        card.SetWidth(width);
        card.Set_Normal(row);
        for (const eCardMark mark : ValuesOf<eCardMark>()) card.Face().Show(mark, true);
        card.Set_Info(true);
        EXPECT_EQ(TextBelow(*card.Face().Shown(eCardMark::Info), "Name"), "Control");

        card.Face().HideMarks();  // a chest's overview shows both on a new card
        card.Face().Show(eCardMark::Offer, true)->GetDown<Label>(true)->SetText("x169");
        card.Face().Show(eCardMark::New, true);
        game.Steps(5);
        const Corners count = card.Face().Shown(eCardMark::Offer)->Get<Widget>()->WorldCorners();
        const Corners isNew = card.Face().Shown(eCardMark::New)->Get<Widget>()->WorldCorners();
        // Corner 0 holds the smallest x and y, corner 2 the largest. The marks are apart if New
        // ends before the count begins, or starts above the count's top; either is enough, as the
        // two card widths may place them differently.
        EXPECT_TRUE(isNew[2].x <= count[0].x || isNew[0].y >= count[2].y) << width;
    }
}

TEST_F(Controls, ACardTakesTapsAndAMenuAndMoves) {
    using Select = Control_SelectPlayerCard;
    auto& card = Take<Control_PlayerCard>();
    card.SetWidth(Control_PlayerCard::SmallWidth);
    card.Set_Normal(Owned("Tamarin", 7, 26), Counting<Control_PlayerCard&>());
    // In the first round the tap raises the total to 1. In the second, clicks are off, so the same
    // tap must leave it at 1.
    for (const bool enabled : {true, false}) {
        card.Set_Click(enabled);
        Press(card);
        game.Steps(5);
        EXPECT_EQ(calls, 1);
    }

    auto& menu = Take<Select>();
    menu.OnAction_LevelUp = Counting<Control_PlayerCard&>();
    menu.OnSelect(card, Select::eCondition::Replace);
    // The card has 26 copies where level 7 needs 4, so the menu offers the level-up and hides the
    // info key; the Replace condition adds the third.
    EXPECT_TRUE(menu.m_levelUp->ActiveInTree() && menu.m_replace->ActiveInTree() && !menu.m_info->ActiveInTree());
    game.Step();
    Press(*menu.m_levelUp->Get<Widget>());
    game.Steps(5);
    EXPECT_EQ(calls, 2);
    // Closing the menu doesn't return it to the pool: it stays a child of the stage. The card has
    // its level-up mark once the menu is gone.
    menu.OffSelect();
    EXPECT_EQ(menu.Object().Parent(), stage);
    EXPECT_TRUE(card.Face().Shown(eCardMark::LevelUp));

    // The move takes more than 5 steps and at most 12. The callback has to wait for its end, so
    // the total is still 2 after five steps and 3 after seven more, with the card at x 200 in its
    // new slot.
    card.MoveCard_AfterAttachParent(Create("Slot", stage), {200, 0, 0}, {1, 1, 1}, 0, Counting());
    game.Steps(5);
    EXPECT_EQ(calls, 2);
    game.Steps(7);
    EXPECT_EQ(calls, 3);
    EXPECT_NEAR(card.Place().LocalPosition().x, 200, 0.01f);
}

TEST_F(Controls, AReplaceMarkReportsBothMomentsEvenWhenItIsHidden) {
    auto& mark = Take<Control_ReplaceCard>();
    mark.PlayAnim(Counting(), Counting());
    game.Steps(10);
    EXPECT_EQ(calls, 1);
    game.Steps(10);
    EXPECT_EQ(calls, 2);
    // Returned before a single step, the mark still owes both callbacks and must make them at
    // once, taking the total from 2 to 4. A caller waiting for either would otherwise wait for
    // ever.
    mark.PlayAnim(Counting(), Counting());
    mark.ReturnPool();
    EXPECT_EQ(calls, 4);
}

TEST_F(Controls, ABubbleGoesAtTheNextTouchOrKey) {
    auto& bubble = Take<Control_SpeechBubble>();
    for (const auto kind : {WindowEvent::TouchDown, WindowEvent::KeyDown}) {  // the second time the screen has kept it
        // The same bubble is used in both rounds, so it is put back under the stage before it is
        // shown again.
        bubble.Object().SetParent(stage);
        bubble.Set("Hello");
        game.Steps(3);
        EXPECT_TRUE(bubble.Object().ActiveInTree());
        TheTouches().Hear({.kind = kind});
        game.Step();
        // ActiveSelf is asked rather than ActiveInTree, so the bubble itself must have been
        // switched off, not just something above it.
        EXPECT_FALSE(bubble.Object().ActiveSelf());
    }
}

TEST_F(Controls, ATapOnWhatOpenedABubbleOnlyClosesIt) {
    SceneObject* key = Create("Key", stage);
    key->Add<Widget>()->SetSize(100, 60);
    key->Add<TouchBox>();
    key->Add<EventTrigger>()->onClick.Add({nullptr, "Open", [&] {
                                               ++calls;
                                               Take<Control_SpeechBubble>().Set("Hello");
                                           }});
    // The touch of the second tap closes the bubble, and the click of that same tap must not open
    // it again. Hence shown, hidden, shown, and two calls for three taps: the middle click doesn't
    // reach the key.
    for (const bool isShown : {true, false, true}) {
        Press(*key->Get<Widget>());
        game.Steps(2);
        EXPECT_EQ(!stage->AllDown<Control_SpeechBubble>().empty(), isShown);
    }
    EXPECT_EQ(calls, 2);
}

TEST_F(Controls, APreviewKeepsItsModelForAnotherUniformAndPlaysItsQueue) {
    using enum eEquipment;
    auto& preview = Take<Control_3DUniform>();
    // The serial number tells one body object from another. An equal number means that the model
    // was kept, a different one that it was built anew.
    const auto body = [&] { return preview.Model().GetParts(ePlayerMesh::Body)->Serial(); };
    preview.Create(FindCard("Tamarin"), "Keys", eHomeGround::Home, Bat | HelmetHitter);
    const int64_t first = body();
    EXPECT_EQ(preview.m_figure->look->equipment, Bat | HelmetHitter);
    preview.Create(FindCard("Tamarin"), "Anchors", eHomeGround::Away, Cap | GloveFielder_L);
    EXPECT_EQ(body(), first);
    // Since the model stays for the same player, the new team, ground and equipment have to reach
    // its look separately; otherwise the preview would go on showing the first uniform.
    const FigureLook look = *preview.m_figure->look;
    EXPECT_EQ(std::tuple(look.team, look.home, look.leftHanded), std::tuple("Navy", false, true));
    EXPECT_EQ(look.equipment, Cap | GloveFielder_L);
    preview.Create(FindCard("Thistle"), "Anchors", eHomeGround::Away, Cap | GloveFielder_R);
    EXPECT_NE(body(), first);

    preview.n_Play(eStateToPitcher::Wide_PitchA, true);
    // Queued states wait for the one that plays, so the clip is still that of Wide_PitchA right
    // after both calls. The offset comes with Wide_PitchB; Wide_Idle brings none and must keep (1,
    // 0, 0), as the last check shows.
    preview.n_PlayQueue(eStateToPitcher::Wide_PitchB, 0, Vec3{1, 0, 0});
    preview.n_PlayQueue(eStateToPitcher::Wide_Idle, 0.2f);
    EXPECT_EQ(preview.PlayingClip(), "PitcherR_w_PitchA_Sidearm");
    game.Steps(50);
    EXPECT_EQ(preview.m_figure->pose.kind, ePoseKind::Release);
    game.Steps(200);
    EXPECT_EQ(preview.PlayingClip(), "PitcherR_w_Idle");
    EXPECT_EQ(preview.m_figure->offset, (Vec3{1, 0, 0}));
}

TEST_F(Controls, AChestShowsWhatIsSureAndWhatIsLikely) {
    StaticData::sd_RewardChest chest;
    chest.ChestType = "Rare_Chest";
    chest.GoldMin = 900;
    chest.GoldMax = 1200;
    // Chances are counted so that 100000 is certain: the commons are sure, and 2500 for the rares
    // reads as 2.5%.
    chest.CommonPer = 100000;
    chest.RarePer = 2500;
    chest.CommonCount = 12;
    // The three counts add up to 16, yet the total reads "x12", the count of the one grade that is
    // certain. For the same reason the second place for sure cards stays hidden.
    chest.RareCount = chest.EpicCount = 2;
    auto& summary = Part<ChestSummary>("ChestSummary");
    summary.Set(chest);
    EXPECT_EQ(summary.m_goldRange->Text(), "900~1,200");
    EXPECT_EQ(ChestSummary::Range(100, 100), "100");
    EXPECT_EQ(summary.m_cardTotal->Text(), "x12");
    EXPECT_FALSE(summary.m_gems->ActiveSelf() || summary.m_sureCards[1]->ActiveSelf());
    chest.DiaMin = 1;
    chest.DiaMax = 3;
    // A chest that may hold no gems has to begin its range at 0 whatever DiaMin says: a chance of
    // 20000 gives "0~3", and certainty gives "1~3".
    for (const auto& [chance, gems] : {std::pair(20000, "0~3"), {100000, "1~3"}}) {
        chest.DiaPer = chance;
        summary.Set(chest);
        EXPECT_EQ(summary.m_gemRange->Text(), gems);
    }

    auto& line = Part<CardInfo>("CardInfo");
    line.Set(eCardGrade::Rare, chest, CardInfo::eShow::Point);
    EXPECT_EQ(line.m_count->Text() + " " + line.m_rate->Text(), "2 2.5%");
    line.Set(eCardGrade::Common, chest, CardInfo::eShow::Plus);
    EXPECT_EQ(line.m_count->Text() + line.m_rate->Text(), "+12");
    // EpicCount is 2 but EpicPer was not set, so it is the chance and not the count that hides the
    // line.
    line.Set(eCardGrade::Epic, chest, CardInfo::eShow::Percent);  // no chance
    EXPECT_FALSE(line.Target->ActiveSelf());
}

TEST_F(Controls, ANameCarriesTheBadgeOfItsRank) {
    auto& name = Part<PlayerNickName>("NickName");
    name.Set_OnRepostion(Counting());
    // Badges cover ranks 1 to 1000. Both ends are tried, along with the values just outside them
    // and a negative rank.
    const std::pair<int, const char*> cases[] = {
        {0, ""}, {1001, ""}, {-1, ""}, {1, "badge_world_gold"}, {1000, "badge_world_thousand"}};
    for (const auto& [rank, badge] : cases) {
        name.Set(false, "[ff0000]Ida", rank, true);
        EXPECT_EQ(name.m_goRank->ActiveSelf() ? name.m_goRank->Get<Sprite>()->sprite : "", badge) << rank;
    }
    // One call for each Set, also for the ranks without a badge, because the five cases share the
    // counter.
    EXPECT_EQ(calls, 5);
    EXPECT_GT(name.m_label->TextSize().x, 100);  // the typed code is shown, not obeyed
}

TEST_F(Controls, ANoticeShowsItsPiecesSideBySide) {
    auto& notice = Part<ComplexWidget>("NoticeLine");
    // The first name carries its pass in front, split off at the first bar alone, so the bar
    // inside "I|da" survives as part of the name.
    const ComplexWidget::ComplexString names[] = {{"TRUE|I|da", false}, {"Bo", true}};
    EXPECT_TRUE(names[0].goldenPass);
    // A number with no name behind it, like {2} here, leaves nothing, while {x} is not a number
    // and stays as plain text. An empty text gives no pieces at all.
    const std::pair<const char*, const char*> cases[] = {
        {"{1} kicked {0}!", "Bo/ kicked /I|da/!/"}, {"{2}{x} {1}", "{x} /Bo/"}, {"", ""}};
    for (const auto& [text, pieces] : cases) {
        notice.Set_Noti(text, names);
        game.Steps(2);
        std::string shown;
        // Starts far to the left so that the first label passes. After that a label may not begin
        // before the previous one ended, give or take 1e-4 for rounding. The notice is reused, so
        // pieces left over from a longer text would show up in the joined string.
        float right = -1e6;
        for (const Label* label : notice.Object().AllDown<Label>(false)) {
            shown += label->Text() + "/";
            EXPECT_GE(label->WorldCorners()[0].x, right - 1e-4f) << label->Text();
            right = label->WorldCorners()[2].x;
        }
        EXPECT_EQ(shown, pieces);
    }
}

TEST(TeamLooks, VisitorsWearAColourThatStandsApart) {
    // Home colour, the visitors' own, and what they wear. Gold against Blue is kept; the same Blue
    // twice gives Orange, and Navy, though not equal to Sky, is too close and gives Red.
    const std::array<const char*, 3> cases[] = {
        {"Blue", "Gold", "Gold"}, {"Blue", "Blue", "Orange"}, {"Sky", "Navy", "Red"}, {"Gold", "Violet", "Violet"}};
    for (const auto& [home, own, worn] : cases) EXPECT_EQ(VisitorsColour(home, own), worn);
}

TEST(ClubLeagueSubColor, AppliesWhatTheTiersEntrySwitchesOn) {
    TestGame game;
    SceneObject* object = Create("Awning");
    auto* sprite = object->Add<Sprite>();
    auto* dress = object->Add<ClubLeagueSubColor>();
    const Color plain, red{1, 0, 0, 1};
    dress->m_ListTintColor.resize(2);
    ClubLeagueSubColor::SPRITE_COLOR& second = dress->m_ListTintColor[1];
    // The bottom colour is filled in too but not switched on, so the last check can tell whether
    // the switches decide or the colours do.
    second.m_IsTint = second.m_IsGradeintTop = true;
    second.Tint = second.Gradient_Top = second.Gradient_Bottom = red;
    // Tiers count from 1, so tier 2 uses entry 1. Tier 0 and tier 3 have no entry, and tier 1 has
    // one with nothing switched on; the sprite stays plain after the three of them.
    for (int tier : {0, 1, 3}) dress->SetColor(tier);
    EXPECT_EQ(sprite->color, plain);
    dress->SetColor(2);
    EXPECT_TRUE(sprite->color == red && sprite->gradientTop == plain);
    // The call before left the top colour plain because the sprite had no gradient. Only with the
    // gradient on does the same entry reach it.
    sprite->gradient = true;
    dress->SetColor(2);
    EXPECT_TRUE(sprite->gradientTop == red && sprite->gradientBottom == plain);
}
