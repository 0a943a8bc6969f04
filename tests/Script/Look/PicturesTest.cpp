#include <set>

#include "engine/app/Window.h"
#include "engine/data/Sheet.h"
#include "engine/render/Display.h"
#include "engine/render/Drawing.h"
#include "engine/render/Pictures.h"
#include "engine/render/Theme.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Ui.h"
#include "tests/Test.h"

#include "Script/App/ScreenViewer.h"
#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PreLoadAtlasData.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/UniformInfoTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Look/CardLook.h"
#include "Script/Look/KitPattern.h"
#include "Script/Look/PictureBook.h"
#include "Script/UI/Shop/OfferItem.h"
#include "Script/UI/Shop/Shop_Package.h"

namespace {

struct PictureColumn {
    const char *sheet, *column, *pattern = "{0}";
};
constexpr PictureColumn Columns[] = {
    {"AchievementInfo/Achievement", "Thumb"},
    {"AchievementInfo/Achievement", "RewardIcon"},
    {"BundlePackage/DefaultInfo", "BundlePackageID", "Banner_{0}"},
    {"ClientClubLogo/ClubLogo", "ResourceName"},
    {"ClientEquipmentTable/ClientEquipmentTable", "ImageName"},
    {"CustomPackage/CustomPackageList", "LobbyIcon"},
    {"CustomPackage/CustomPackageList", "ResourceName"},
    {"Emoji/Emoji", "EmojiResourceName"},
    {"EventPromotion/EventPromotion", "AtlasName"},
    {"EventPromotion/EventPromotionQuest", "Thumb"},
    {"League/League", "LeagueIDN", "Emblem.{0}"},
    {"LinkedPromotion/DefaultInfo", "LobbyIcon"},
    {"LinkedPromotion/DefaultInfo", "ResourceName"},
    {"PlayerCard/PlayerCard", "PhotoName", "photo_{0}"},
    {"PlayerCard/PlayerCard", "PlayerName", "{0}_B"},
    {"PlayerCard/PlayerCard", "CardUID", "Banner_NewCharacter_{0}"},
    {"PlayerSkill/PlayerSkill", "Icon"},
    {"ProfileAppearance/Badge", "ProfileName"},
    {"ProfileAppearance/Icon_Frame", "ProfileName"},
    {"ProfileUniform/ProfileUniform", "spriteName"},
    {"ProfileUniform/ProfileUniform", "spriteName", "b{0}"},
    {"ProfileUniform/ProfileUniform", "UniformName", "emblem_{0}"},
    {"Promotion/PromotionPlayer", "ShopBoxImage"},
    {"QuestInfo/Quest", "Thumb"},
    {"SeasonPassInfo/SeasonPassInfo", "SeasonIDN", "BG_{0}"},
    {"SeasonPassInfo/SeasonPassInfo", "SeasonIDN", "U_{0}"},
    {"SeasonPassInfo/SeasonPassInfo", "SeasonIDN", "Login_{0}"},
    {"ShopInfo/DefaultPackage", "ResourceName"},
    {"ShopInfo/ShopItem", "Thumb"},
    {"WorldClass/Stadium", "Icon"},
};

using Names = std::set<std::string>;

Names NamesInTables() {
    Names names;
    for (const PictureColumn& c : Columns) {
        const size_t before = names.size();
        for (const Sheet::Row& row : Sheet(*TestContent(), Format("Tables/{0}.tsv", c.sheet)))
            if (const std::string_view cell = row.Text(c.column); !cell.empty())
                names.insert(Format(c.pattern, Split(cell, '/').back()));
        EXPECT_GT(names.size(), before) << c.sheet << " " << c.column;
    }
    for (const Sheet::Row& row : Sheet(*TestContent(), "Tables/League/League.tsv")) {
        StaticData::sd_LeagueInfo league;
        league.LeagueIDN = row.Int("LeagueIDN");
        league.League = row.Text("League");
        names.insert({league.ResourceName(), league.SpriteName()});
    }
    return names;
}

Names NamesInCode() {
    Names names{KXUtil::Get_PromotionBaseSpriteName(true), KXUtil::Get_PromotionBaseSpriteName(false)};
    for (const eGoodsType goods : ValuesOf<eGoodsType>()) {
        names.insert({KXUtil::Get_GoodsSpriteName(goods), KXUtil::Get_GoodsSpriteBaseName(goods),
                      KXUtil::Get_MoneySpriteName(goods)});
        for (const int amount : {1, 600, 15000, 30000}) names.insert(KXUtil::Get_GoodsSpriteName(goods, amount));
    }
    for (const eChestType chest : ValuesOf<eChestType>())
        names.insert({KXUtil::Get_BoxSpriteName(chest), KXUtil::Get_CloseBoxSpriteName(chest),
                      KXUtil::Get_BoxTopSpriteName(chest), KXUtil::Get_BoxBottomSpriteName(chest)});
    for (const eCardGrade grade : ValuesOf<eCardGrade>())
        names.insert({KXUtil::Get_CardBackSpriteName(grade), KXUtil::Get_PlayerCardSpriteName(grade),
                      KXUtil::Get_GradeSmallCardSpriteName(grade)});
    for (const eMentalState state : ValuesOf<eMentalState>()) names.insert(KXUtil::Get_MentalSpriteName(state));
    names.erase("");
    return names;
}

Names PostersOfPackages() {
    Names names;
    for (const auto& [id, package] : TableOf<ShopInfoTable>().Get_PackageDictionary())
        for (const char* form : {"Poster.", "Tall.Poster.", "Banner."})
            names.insert(form + Shop_Package::PictureOf(package));
    return names;
}

// Follows a recipe to its ends; what is wrong with a row is logged as an error.
void CheckRecipe(const std::string& name, Names& checked) {
    if (!checked.insert(name).second) return;
    const PictureBook& book = PictureBook::OfContent();
    EXPECT_TRUE(book.Has(name)) << name;
    const PictureRecipe recipe = book.RecipeOf(name);
    EXPECT_EQ(recipe.layers.empty(), name == "None") << name;
    for (const PictureLayer& layer : recipe.layers) {
        if (layer.Kind() == "Picture") CheckRecipe(layer.Subject(), checked);
        if (layer.Kind() == "Icon") EXPECT_TRUE(Canvas::HasIcon(layer.Subject())) << layer.Subject();
        if (layer.Kind() == "Toy") EXPECT_TRUE(FindCard(layer.Subject()) || FindFace(layer.Subject())) << name;
    }
}

class Pictured : public testing::Test {
protected:
    void SetUp() override { Single::TableData()->LoadTables(); }
    void TearDown() override {
        for (const LogLine& line : game.log) EXPECT_LT(line.level, Level::Error) << line.text;
    }
    bool OpenWindow() {
        std::string why;
        window = Window::Open({.hidden = true}, why);
        return window != nullptr;
    }
    template<class W> W& AddWidget(Rect pixels) {  // from the screen's upper left
        if (!panel) (panel = Create("Panel", &TheUi().Top()))->Add<Panel>();
        SceneObject* object = Create("Picture", panel);
        W& widget = *object->Add<W>();
        widget.SetRect({pixels.x - 640, 360 - pixels.y - pixels.height, pixels.width, pixels.height});
        return widget;
    }
    static Vec3 PixelAt(const Texture& picture, Vec2 at) {
        const std::byte* pixel = &picture.rgba[static_cast<size_t>(ToInt(at.y) * picture.width + ToInt(at.x)) * 4];
        const auto part = [&](int i) { return static_cast<float>(std::to_integer<int>(pixel[i])) / 255; };
        return {part(0), part(1), part(2)};
    }

    TestGame game;
    std::unique_ptr<Window> window;
    SceneObject* panel = nullptr;
};

}  // namespace

TEST_F(Pictured, EveryNameOfTablesAndCodeHasItsRecipe) {
    Names checked;
    for (const Names& names : {NamesInTables(), NamesInCode(), PostersOfPackages()})
        for (const std::string& name : names) CheckRecipe(name, checked);
    for (const Sheet::Row& row : Sheet(*TestContent(), "Tables/ClientClubLogo/ClubLogo.tsv")) {  // none by its hash
        const std::string_view name = row.Text("ResourceName");
        EXPECT_EQ(PictureBook::OfContent().RecipeOf(name).layers.back().Subject(), Replace(name, "club_", "Thing."));
    }
}

TEST_F(Pictured, APosterHoldsTheDearestGoodsOfItsOffer) {
    const auto gold = OfferItem::Of(eGoodsType::GOLD, 500), gems = OfferItem::Of(eGoodsType::GEM, 50),
               chest = OfferItem::Of(pe_ItemType::Chest, "Rare_Chest", 1),
               emoji = OfferItem::Of(pe_ItemType::Emoji, "31", 1);
    EXPECT_EQ(OfferItem::PosterOf({emoji, gold, gems, chest}), "Offer.icon_item_02+icon_item_21+icon_item_12");
    EXPECT_EQ(OfferItem::PosterOf({gold, chest}), "Offer.icon_item_02+icon_item_12+icon_item_12");
    EXPECT_EQ(OfferItem::PosterOf({gold}), "Offer.icon_item_12+Fewer.icon_item_12+Fewer.icon_item_12");
}

TEST_F(Pictured, NoIconHidesAPicture) {  // a widget looks for an icon of its name first
    for (const Sheet::Row& row : Sheet(*TestContent(), "Look/Pictures.tsv"))
        EXPECT_FALSE(Canvas::HasIcon(row.Text("Name"))) << row.Text("Name");
}

// One name of each shape: the others differ from it only in their numbers or their last word.
TEST_F(Pictured, EveryKindOfNameIsPainted) {
    if (!OpenWindow()) GTEST_SKIP();
    Names names = NamesInCode(), kinds;
    for (const std::string& name : NamesInTables())
        if (name != "None" && kinds.insert(name.ends_with("_B") ? "_B" : name.substr(0, name.find('_'))).second)
            names.insert(name);
    names.insert({"RingRoad", "ClubStadium_Bronze", "Umpire.Done", "Rival.Team", "no {such} name; at all"});
    constexpr float Side = 64;
    std::vector<std::pair<std::string, Rect>> cells;
    for (const std::string& name : names) {
        const auto place = static_cast<int>(cells.size());
        cells.emplace_back(
            name, Rect{static_cast<float>(place % 20) * Side, static_cast<float>(place / 20) * Side, Side, Side});
        AddWidget<Sprite>(cells.back().second).sprite = name;
    }
    game.Step();
    const auto shown = TheDisplay().Picture();
    for (const auto& [name, cell] : cells) {
        int covered = 0;
        for (float y = 0; y < Side; y += 4)
            for (float x = 0; x < Side; x += 4) covered += PixelAt(*shown, {cell.x + x, cell.y + y}) != Vec3{};
        EXPECT_GT(covered, 20) << name;
    }
}

TEST_F(Pictured, APictureIsPaintedOnceUprightAndAgainForANewDevice) {
    if (!OpenWindow()) GTEST_SKIP();
    AddWidget<Sprite>({0, 0, 600, 720}).sprite = "Ground.Day";
    FindCard("Tamarin")->Set_Photo(&AddWidget<Sprite>({700, 0, 268, 290}));
    AddWidget<TextureWidget>({1000, 0, 200, 240}).texture = KXUtil::GetPlayerTexture(FindCard("Tamarin"));
    Single::Data()->Load_Texture_FromStreamingAsset(&AddWidget<TextureWidget>({700, 400, 64, 64}), 64,
                                                    "/SkillIcon/skill_special.png");
    Sprite& token = AddWidget<Sprite>({800, 400, 64, 64});
    token.atlas = PreLoadAtlasData::Instance()->FindAtlas_Promotion("Atlas_KettleRace");
    token.sprite = "promo_item_02";
    const std::pair<Vec2, const char*> spots[] = {{{5, 2}, "Land.Day.Sky"}, {{5, 715}, "Land.Day.Band"},
                                                  {{815, 72}, "Team.Blue"}, {{1080, 32}, "Team.Blue"},
                                                  {{732, 432}, "Sun"},      {{832, 407}, "Metal.Gold"}};
    for (const int painted : {5, 10}) {
        game.Steps(3);
        EXPECT_EQ(ThePictures().PaintedCount(), painted);
        const auto shown = TheDisplay().Picture();
        for (const auto& [at, colour] : spots)
            EXPECT_LT(Distance(PixelAt(*shown, at), AsVec(ColorOf(colour))), 0.2f) << colour << " " << at.x;
        window.reset();
        OpenWindow();
    }
}

TEST_F(Pictured, AGrowingPictureIsPaintedAgainOnlyWhenItHasSettled) {
    if (!OpenWindow()) GTEST_SKIP();
    TheDisplay().keepSmooth = false;
    Sprite& sprite = AddWidget<Sprite>({0, 0, 20, 20});
    sprite.sprite = "icon_gold";
    for (int side = 20; side <= 200; side += 20) {
        sprite.SetSize(side, side);
        game.Step();
    }
    EXPECT_EQ(ThePictures().PaintedCount(), 1);
    game.Steps(3);
    EXPECT_EQ(ThePictures().PaintedCount(), 2);
    EXPECT_FALSE(ThePictures().Waiting());
}

TEST_F(Pictured, AStillWaitsUntilEveryPictureIsPainted) {
    if (!OpenWindow()) GTEST_SKIP();
    TheDisplay().keepSmooth = false;
    for (const float side : {100.0f, 300.0f})
        for (const char* toy : {"Umpire.Asks", "Umpire.Warns", "Umpire.Done", "Toy.Shrug"})
            AddWidget<Sprite>({0, 0, side, side}).sprite = toy;
    RenderStill();
    EXPECT_FALSE(ThePictures().Waiting());
    EXPECT_EQ(ThePictures().PaintedCount(), 8);
}

TEST_F(Pictured, AFigureComesFromItsCardAndAUniform) {
    StaticData::sd_PlayerCard card = *FindCard("Bento");
    const FigureLook look = LookOf(card, FindUniform("keys"), eHomeGround::Away);
    EXPECT_EQ(std::tuple(look.team, look.mark, look.home, look.number), std::tuple("Red", "Y", false, card.BackNumber));
    EXPECT_EQ(look.beard, eFigureBeard::Goatee);
    EXPECT_NEAR(look.build.trunk, 1.26f, 0.01f);
    EXPECT_NEAR(look.build.head, 1.02f, 0.01f);  // the neck takes the trunk's girth back

    card.PlayerName = "Nobody";
    card.BodyType = static_cast<int>(eBodyType::Normal_W);
    card.GlassesType = eGlassesType::Sports;
    const ToyFace* borrowed = &FaceOf(card);
    EXPECT_TRUE(borrowed == FindFace("Wrenna") || borrowed == FindFace("Verilla"));
    EXPECT_EQ(LookOf(card, nullptr, eHomeGround::Home).glasses, eFigureGlasses::Goggles);
}

TEST_F(Pictured, EveryUniformIsKnownByItsLook) {
    std::set<std::tuple<std::string, std::string, eKitPattern>> looks;
    std::set<std::string> clubs;
    for (const Club& club : Clubs()) clubs.insert(club.Uniform);
    for (const auto& [name, uniform] : *TableOf<UniformInfoTable>().m_Data) {
        const FigureLook look = LookOf("Captain", &uniform, eHomeGround::Away);
        EXPECT_NE(look.theme.has_value(), clubs.contains(uniform.Uniform)) << name;
        if (!look.theme) continue;
        const ThemeKit& kit = *look.theme;
        EXPECT_TRUE(looks.emplace(look.team, kit.second, kit.pattern).second) << name << " looks like another";
        EXPECT_TRUE(FindDrawing(kit.emblem)) << name << " has no emblem";
        EXPECT_EQ(SecondColourOf(kit, ColorOf("Team." + look.team)), ColorOf(kit.second)) << name;
    }
    const ThemeKit gold{"Team.Gold", eKitPattern::Hoops, {}};  // on a visitor who had to change to gold
    EXPECT_NE(SecondColourOf(gold, ColorOf("Team.Gold")), ColorOf("Team.Gold"));
}

// A pattern lies on the outside of its surface, so that neither the cloth nor the light behind it covers it.
TEST_F(Pictured, PatternsWrapAroundTheirSurface) {
    const KitSurface cap{0.05f, 0.15f, 0.2f, 0.027f, 10, {{0.2f, 0.05f}, {0.2f, 0.1f}, {0.22f, 0.2f}}};
    for (const eKitPattern pattern : ValuesOf<eKitPattern>()) {
        const Solid solid = MakeKitPattern(pattern, cap, true);
        EXPECT_EQ(solid.indices.empty(), pattern == eKitPattern::None);
        for (size_t i = 0; i + 2 < solid.indices.size(); i += 3) {
            const auto at = [&](size_t corner) { return solid.at[solid.indices[i + corner]]; };
            const Vec3 outward{at(0).x, 0, at(0).z};
            ASSERT_GE(Dot(Cross(at(1) - at(0), at(2) - at(0)), outward), 0) << NameOf(pattern);
            ASSERT_GT(outward.Length(), 0.2f) << NameOf(pattern);
        }
    }
}
