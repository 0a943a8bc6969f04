// Where things stand on the screens, and what hangs on scene objects.
#include "Script/Data/Objects/KXGameObjectKXT.h"
#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/UI/Framework/Spare/Extensions_Scroll.h"
#include "engine/render/Renderer.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Ui.h"
#include "tests/Test.h"

TEST(Places, PointsComeIntoView) {
    TestGame game;
    SceneObject* window = Create("Window", &TheUi().Top());
    auto* panel = window->Add<Panel>();
    panel->clipping = Clipping::Soft;
    panel->SetClipRegion({0, 0, 200, 100});
    auto* view = window->Add<ScrollView>();
    std::vector<Widget*> boxes;  // ten of 100 units, from the left edge of the view on
    for (int i = 0; i < 10; ++i) {
        boxes.push_back(Create("Box", window)->Add<Widget>());
        boxes.back()->Place().SetLocalPosition({-50 + 100.0f * static_cast<float>(i), 0, 0});
    }
    game.Step();
    EXPECT_TRUE(Extensions::IsVisibleAll(*panel, *boxes[1]));
    EXPECT_FALSE(Extensions::IsVisibleAll(*panel, *boxes[2]));
    EXPECT_EQ(Extensions::IsRightPosition(*panel, *boxes[1]), 1);

    const auto middle = [&](int i) { return boxes[static_cast<size_t>(i)]->Place().Position(); };
    const auto seen = [&](int i) {
        return panel->Place().LocalPosition().x + boxes[static_cast<size_t>(i)]->Place().LocalPosition().x;
    };
    Extensions::SetPosition(*view, middle(5), {}, 0);
    EXPECT_NEAR(seen(5), 0, 0.01f);  // in the middle
    Extensions::SetPosition(*view, middle(9), {}, 0);
    EXPECT_NEAR(seen(9), 50, 0.01f);  // the last one stays at the right edge
    Extensions::SetPosition(*view, middle(0), {}, 0);
    EXPECT_NEAR(seen(0), -50, 0.01f);
    Extensions::SetScrollPosition(*view, middle(5), {}, 0);
    game.Steps(300);
    EXPECT_NEAR(seen(5), -100, 1);  // at the left edge
}

TEST(Places, SpritesAndTheirEffects) {
    TestGame game;
    const auto lit = std::make_shared<Atlas>(), dimmed = std::make_shared<Atlas>();
    lit->sprites.Set("Owl", {});
    for (const char* name : {"Owl", "Fox"}) dimmed->sprites.Set(name, {});
    const std::shared_ptr<Atlas> atlases[] = {lit, dimmed};
    auto* sprite = Create("Emblem")->Add<Sprite>();
    KXUtil::SetUISpriteNameInAtlasSets(sprite, "Fox", atlases);
    EXPECT_EQ(sprite->atlas, dimmed);
    KXUtil::SetUIEmblemSpriteNameInAtlasSets(sprite, "Owl", atlases);
    EXPECT_EQ(sprite->atlas, lit);
    KXUtil::SetUIEmblemSpriteNameInAtlasSets(sprite, "Owl_dis", atlases);
    EXPECT_EQ(sprite->atlas, dimmed);
    EXPECT_EQ(sprite->sprite, "Owl");

    Create("Old effect", &sprite->Object());
    StaticData::sd_Badge badge;
    badge.ProfileName = "Badge_01";
    badge.ProfileEffect = "None";
    KXUtil::Set_Badge(&badge, sprite);
    EXPECT_EQ(sprite->sprite, "Badge_01");
    EXPECT_TRUE(sprite->Object().Children().empty());
}

TEST(Places, ObjectsAndTheirMaterials) {
    TestGame game;
    game.errorsWanted = true;
    SceneObject *top = Create("Top"), *left = Create("Left", top), *right = Create("Right", top);
    SceneObject *deep = Create("Hand", Create("Arm", left)), *later = Create("Hand", right);
    EXPECT_EQ(KXGameObjectKXT::FindChildren(top, "Hand"), deep);
    EXPECT_EQ(KXGameObjectKXT::FindChildren(right, "Hand"), later);
    top->place.SetPosition({1, 2, 3});
    KXGameObjectKXT::Attach(top, later);
    EXPECT_EQ(later->place.Position(), (Vec3{1, 2, 3}));

    SceneObject* ball = Single::Object()->CreateObjectToSphere("Ball", {0, 1, 0});
    KXGameObjectKXT::AddMaterial(ball, "Glow");
    const auto materials = ball->Get<Renderer>()->SharedMaterials();
    ASSERT_EQ(materials.size(), 2u);
    EXPECT_EQ(materials[1]->shader, "Glow");
    const auto picture = std::make_shared<Texture>(2, 2);
    picture->name = "Leather";
    KXGameObjectKXT::SetTexture(ball, "_MainTex", picture);
    EXPECT_TRUE(KXGameObjectKXT::IsSetTexture(ball, "_MainTex", "Leather"));
    KXGameObjectKXT::SetTexture(ball, "_MainTex", "Nowhere", nullptr);
    EXPECT_TRUE(game.Logged("No Texture Resource : Nowhere"));
}
