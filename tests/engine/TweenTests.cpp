#include "engine/anim/Tween.h"

#include "engine/anim/StateAnimator.h"
#include "tests/engine/FilesOf.h"

namespace tween_tests {

struct Listener : Component {
    std::string heard;
    void OnComplete(std::string text) { heard += text; }
    FIELDS()
    METHODS(OnComplete)
};

TEST(Tweens, EaseAndCurvesHoldTheirEnds) {
    for (EaseKind kind : ValuesOf<EaseKind>())
        for (bool steeper : {false, true}) {
            EXPECT_NEAR(Ease(kind, -1, steeper), 0, 1e-5f) << NameOf(kind);
            EXPECT_NEAR(Ease(kind, 2, steeper), 1, 1e-5f) << NameOf(kind);
        }
    EXPECT_NEAR(Ease(EaseKind::EaseIn, 0.5f), 0.2928932f, 1e-6f);
    EXPECT_NEAR(Ease(EaseKind::EaseOut, 0.5f, true), 0.9142136f, 1e-6f);
    Curve line = Curve::Line(1, 10, 3, 20);
    EXPECT_EQ(line.At(0), 10);
    EXPECT_EQ(line.At(1.5f), 12.5f);
    EXPECT_EQ(line.At(9), 20);
    EXPECT_EQ(Curve().At(1), 0);
}

TEST(Tweens, AnEventMovesItsObjectAndTells) {
    TestGame game;
    SceneObject *top = Create("Top"), *object = Create("Popup", top);
    auto* listener = top->Add<Listener>();
    auto* path = top->Add<TweenPath>();
    path->name = "Way";
    path->nodes = {{0, 0, 0}, {0, 0, 2}, {0, 0, 4}};
    auto* tween = object->Add<TweenEvent>();
    tween->name = "Open";
    tween->values = {
        {"time", "0.5"},        {"delay", "0.5"}, {"from", "1.2"}, {"to", "1"}, {"onComplete", "Top.OnComplete"},
        {"onCompleteText", "3"}};
    ASSERT_EQ(FindTween(object, "Open"), tween);
    tween->Play();
    game.Steps(14);
    EXPECT_EQ(object->place.LocalScale(), (Vec3{1, 1, 1}));
    game.Steps(9);
    EXPECT_NEAR(object->place.LocalScale().x, 1.2f - 0.2f * 8 / 15, 1e-4f);
    game.Steps(8);
    EXPECT_NEAR(object->place.LocalScale().x, 1, 1e-5f);
    EXPECT_EQ(listener->heard, "3");
    EXPECT_FALSE(tween->Playing());

    tween->what = TweenEvent::What::Move;
    tween->values = {{"path", "Way"}};
    tween->Play();
    game.Steps(15);
    EXPECT_NEAR(object->place.LocalPosition().z, 2, 0.01f);
    object->SetActive(false);
    EXPECT_FALSE(FindTween(object, "Open") || tween->Playing());
}

TEST(Tweens, ValuesPickTheAnimatorsState) {
    FilesOf files({{"Clips.tsv", "name\tframes\twrap\nIdle\t10\tLoop\nSelected\t6\tDefault\n"}});
    TestGame game(1, files.content);
    auto* animator = Create("Card")->Add<StateAnimator>();
    AnimatorRule rule;
    rule.parameter = "Select", rule.value = 1, rule.state = "Selected";
    animator->rules = {rule};
    animator->Play("Idle");
    animator->Set("Select", true);
    EXPECT_EQ(animator->Current(), "Selected");
    game.Steps(5);
    EXPECT_LT(animator->NormalizedTime(), 1);
    game.Steps(2);
    EXPECT_GT(animator->NormalizedTime(), 1);
    EXPECT_FALSE(animator->Play("Missing"));
    EXPECT_EQ(animator->Current(), "Selected");
}

}  // namespace tween_tests

DESCRIBE(tween_tests::Listener)
