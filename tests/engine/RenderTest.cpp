#include "engine/app/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "tests/Test.h"

namespace {

Color PixelOf(const Texture& picture, int x, int y) {
    const std::byte* p = &picture.rgba[static_cast<size_t>(y * picture.width + x) * 4];
    return Color::Hex(std::to_integer<uint32_t>(p[0]) << 16 | std::to_integer<uint32_t>(p[1]) << 8 |
                      std::to_integer<uint32_t>(p[2]));
}
void ExpectNear(Color a, Color b, const char* what) {
    EXPECT_LT(std::max({Abs(a.r - b.r), Abs(a.g - b.g), Abs(a.b - b.b)}), 0.03f) << what;
}

}  // namespace

TEST(Camera, ShowsWhatLiesAhead) {
    TestGame game;
    Camera* camera = Create("Camera")->Add<Camera>();
    const auto seen = [&](Vec3 world) {  // from -1 at the left and lower edges to 1
        const Vec4 p = camera->Projection() * camera->ViewMatrix() * Vec4{world.x, world.y, world.z, 1};
        return Vec2{p.x / p.w, p.y / p.w};
    };
    camera->fov = 90;
    camera->Place().SetPosition({0, 2, -10});
    const std::pair<Vec3, Vec2> cases[] = {
        {{0, 2, 0}, {0, 0}}, {{0, 12, 0}, {0, 1}}, {{0, -8, 0}, {0, -1}}, {{10 * 16 / 9.0f, 2, 0}, {1, 0}}};
    for (const auto& [world, view] : cases) EXPECT_LT(Distance(seen(world), view), 1e-4f);

    camera->Place().SetRotation(Quat::Look(Axis::Right));  // along +x: what was ahead is now to the left
    EXPECT_LT(seen({5, 2, 0}).x, -1);
    camera->orthographic = true;
    camera->orthographicSize = 4;
    EXPECT_FLOAT_EQ(seen({0, 6, -10}).y, 1);
}

TEST(Texture, SurvivesItsFile) {
    Texture picture(37, 11);
    for (size_t i = 0; i < picture.rgba.size(); ++i) picture.rgba[i] = static_cast<std::byte>(i * i / 7);
    const Bytes png = picture.Png();
    const auto back = Texture::FromPng(png);
    ASSERT_TRUE(back);
    EXPECT_EQ(back->width, 37);
    EXPECT_EQ(back->rgba, picture.rgba);
    for (size_t cut : {size_t{0}, size_t{20}, png.size() / 2})
        EXPECT_FALSE(Texture::FromPng(std::span(png).first(cut))) << cut;

    const auto part = picture.Read({30, -2, 20, 5});  // beyond the edges: still of the size asked for
    EXPECT_EQ(part->width, 20);
    EXPECT_EQ(part->height, 5);
    EXPECT_EQ(part->rgba[(2 * 20 + 1) * 4], picture.rgba[31 * 4]);
    EXPECT_EQ(part->rgba[0], std::byte{0});
}

TEST(Renderer, WritesToItsOwnMaterials) {
    TestGame game;
    auto shared = std::make_shared<Material>();
    shared->name = "Cloth";
    Renderer* renderer = Create("Shirt")->Add<Renderer>();
    renderer->SetMaterials({shared});
    EXPECT_EQ(renderer->SharedMaterials().front(), shared.get());
    renderer->Materials().front()->Set("_Glow", 0.5f);
    EXPECT_EQ(renderer->SharedMaterials().front()->name, "Cloth (Instance)");
    EXPECT_FLOAT_EQ(renderer->Materials().front()->GetFloat("_Glow"), 0.5f);
    EXPECT_FALSE(shared->Has("_Glow"));
}

TEST(Fonts, MeasureAndWrapEveryScript) {
    TestGame game;
    Fonts& fonts = TheFonts();
    for (const char* text :
         {"The Kettles would win, and you would lose 24 trophies.", "경기를 떠나시겠습니까? 트로피를 잃게 됩니다.",
          "試合をやめますか？トロフィーを失います。", "मैच छोड़ें? आप ट्रॉफी खो देंगे।"}) {
        const float whole = fonts.Width(text, Face::Text, 25);
        EXPECT_GT(whole, 200) << text;
        EXPECT_NEAR(fonts.Width(text, Face::Text, 50), whole * 2, 0.01f);
        const auto lines = fonts.Wrap(text, Face::Text, 25, whole * 0.6f);
        EXPECT_EQ(lines.size(), 2u) << text;
        for (const std::string& line : lines) EXPECT_LE(fonts.Width(line, Face::Text, 25), whole * 0.6f) << line;
    }
    TextStyle style;
    style.size = 30;
    const float natural = Canvas::Measure("Give up", style);
    style.fit = natural * 0.5f;
    EXPECT_FLOAT_EQ(Canvas::Measure("Give up", style), natural * 0.85f);  // shrinks no further
}

TEST(Fonts, CapitalsStandOnTheBaselineWhateverIsAboveThem) {
    TestGame game;
    for (const char* text : {"HI", "ÅI", "ỄI"}) {
        const Fonts::Picture picture = TheFonts().Draw(text, Face::Display, 64);
        const auto inked =
            std::find_if(picture.cover.rbegin(), picture.cover.rend(), [](int cover) { return cover > 128; });
        const auto lowestRow = (picture.cover.rend() - inked - 1) / picture.width;
        EXPECT_NEAR(static_cast<float>(lowestRow + 1), picture.baseline, 1) << text;
    }
}

TEST(Canvas, DrawsWhatItIsToldTo) {
    TestGame game;
    std::string why;
    const auto window = Window::Open({.width = 640, .height = 360, .hidden = true}, why);
    if (!window) GTEST_SKIP() << why;
    const Color red = Color::Hex(0xe9573d), blue = Color::Hex(0x2f62c9), black = Color::Hex(0);
    TheDisplay().screens.Add(Callback<Canvas&>(nullptr, "Draw", [&](Canvas& c) {
        c.FillRounded({100, 100, 200, 200}, 100, red);
        c.PushClip({400, 100, 100, 200});
        c.Fill({300, 100, 400, 200}, blue);
        c.Pop();
        c.PushPlace({900, 200}, 2, 45);
        c.Fill({-50, -50, 100, 100}, blue);
        c.Pop();
        const Vec2 arrow[] = {{600, 600}, {800, 600}, {800, 700}, {700, 650}, {600, 700}};
        c.Polygon(arrow, red);
        TextStyle style;
        style.size = 200;
        style.align = Align::Center;
        style.color = red;
        c.Text("I", {200, 550}, style);
    }));
    game.Step();
    const auto picture = TheDisplay().Picture();
    const struct {
        float x, y;
        Color color;
        const char* what;
    } cases[] = {{200, 200, red, "disc"},
                 {108, 108, black, "its cut corner"},
                 {450, 200, blue, "clipped box"},
                 {390, 200, black, "clipped away"},
                 {900, 330, blue, "corner of the turned box"},
                 {995, 295, black, "beside it"},
                 {700, 630, red, "polygon"},
                 {700, 690, black, "its notch"},
                 {200, 550, red, "letter"}};
    for (const auto& c : cases) ExpectNear(PixelOf(*picture, ToInt(c.x / 2), ToInt(c.y / 2)), c.color, c.what);
}

TEST(Canvas, LettersStayCleanWhenTheirAtlasStartsAnew) {
    TestGame game;
    std::string why;
    const auto window = Window::Open({.width = 640, .height = 360, .hidden = true}, why);
    if (!window) GTEST_SKIP() << why;
    constexpr int FillingTexts = 80;
    TheDisplay().screens.Add(Callback<Canvas&>(nullptr, "Draw", [&](Canvas& c) {
        TextStyle style;
        style.size = 200;
        style.color = Color::Hex(0);  // unseen on black
        for (int i = 0; i < FillingTexts; ++i) c.Text(Format("MMMMMMMM{0}", i), {0, 300}, style);
        style.color = Color::Hex(0xe9573d);
        for (int i = 0; i < 60; ++i) {
            style.size = 40 + 2.3f * static_cast<float>(i);
            c.Text(std::string(static_cast<size_t>(i % 7 + 1), '.'), {20.0f * static_cast<float>(i), 600}, style);
        }
    }));
    game.Step();
    const auto picture = TheDisplay().Picture();
    for (int y = 0; y < 280; ++y)  // above the dots
        for (int x = 0; x < picture->width; ++x)
            ASSERT_LT(PixelOf(*picture, x, y).r, 0.03f) << "a line of another text at " << x << ", " << y;
}

TEST(Canvas, TextTakesTheWidthThatItAnswers) {
    TestGame game;
    std::string why;
    const auto window = Window::Open({.width = 640, .height = 360, .hidden = true}, why);
    if (!window) GTEST_SKIP() << why;
    constexpr float Sizes[] = {31, 33, 41, 52.6f};  // units of half a pixel
    float widths[std::size(Sizes)] = {};
    TheDisplay().screens.Add(Callback<Canvas&>(nullptr, "Draw", [&](Canvas& c) {
        TextStyle style;
        for (size_t i = 0; i < std::size(Sizes); ++i) {
            style.size = Sizes[i];
            widths[i] = c.Text("HHHHHHHHHHHHHHHHHHHHHHHHH", {0, 100 * static_cast<float>(i + 1)}, style);
        }
    }));
    game.Step();
    const auto picture = TheDisplay().Picture();
    for (size_t i = 0; i < std::size(Sizes); ++i) {
        int end = picture->width - 1;
        while (end > 0 && PixelOf(*picture, end, 50 * static_cast<int>(i + 1) - 5).r < 0.3f) --end;
        EXPECT_NEAR(static_cast<float>(end + 1), widths[i] / 2, 3) << Sizes[i];
    }
}
