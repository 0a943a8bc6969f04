#include "engine/physics/Physics.h"

#include "tests/Test.h"

namespace {

template<class T> T* Place(Vec3 at, const char* name = "Collider") {
    SceneObject* object = Create(name);
    object->place.SetPosition(at);
    return object->Add<T>();
}

TEST(Physics, SweepsMeetEachShape) {
    constexpr Vec3 Down{0, -1, 0}, Ahead{0, 0, 1}, Slope{0.6f, -0.8f, 0};
    auto box = [] { Place<BoxCollider>({0, 0, 0})->SetSize({4, 2, 4}); };
    auto turned = [] {
        auto* c = Place<BoxCollider>({0, 0, 0});
        c->SetSize({2, 2, 2});
        c->Object().place.SetEuler({0, 0, 45});
    };
    auto ball = [] { Place<SphereCollider>({0, 0, 0})->SetRadius(1); };
    auto pole = [] { Place<CapsuleCollider>({0, 0, 0})->Set(0.5f, 6, 1); };
    auto ground = [] {
        auto mesh = std::make_shared<MeshShape>();
        for (int x = -5; x < 5; ++x)
            for (int z = -5; z < 5; ++z) {
                auto fx = static_cast<float>(x), fz = static_cast<float>(z);
                mesh->AddQuad({fx, 0, fz}, {fx, 0, fz + 1}, {fx + 1, 0, fz + 1}, {fx + 1, 0, fz});
            }
        Place<MeshCollider>({0, 0, 0})->SetShape(mesh);
    };
    constexpr float None = -1, R = 0.7071068f;
    struct {
        const char* what;
        std::function<void()> make;
        Vec3 from, way;
        float length, radius, distance;
        Vec3 normal;
    } const cases[] = {
        {"ray on a box", box, {1, 5, 1}, Down, 10, 0, 4, {0, 1, 0}},
        {"too short", box, {1, 5, 1}, Down, 3.9f, 0, None, {}},
        {"sphere on a box", box, {1, 5, 1}, Down, 10, 0.5f, 3.5f, {0, 1, 0}},
        {"sphere on a box's edge",
         box,
         {2.5f * R / R - 0.5f + 0.5f * R, 5, 0},
         Down,
         10,
         0.5f,
         4 - 0.5f * R,
         {R, R, 0}},
        {"past the round edge", box, {2.51f, 5, 0}, Down, 10, 0.5f, None, {}},
        {"inside a box", box, {0, 0, 0}, Down, 10, 0.5f, None, {}},
        {"touching a box", box, {0, 1.4f, 0}, Down, 10, 0.5f, None, {}},
        {"a turned box's edge", turned, {0, 5, 0}, Down, 10, 0.5f, 4.5f - 1.4142135f, {0, 1, 0}},
        {"ray on a ball", ball, {0, 0, -5}, Ahead, 10, 0, 4, {0, 0, -1}},
        {"sphere past a ball", ball, {1.6f, 0, -5}, Ahead, 10, 0.5f, None, {}},
        {"away from a ball", ball, {0, 0, 3}, Ahead, 10, 0.5f, None, {}},
        {"a pole's side", pole, {0, 2, -5}, Ahead, 10, 0.5f, 4, {0, 0, -1}},
        {"a pole's tip", pole, {0, 9, 0}, Down, 10, 0.5f, 5.5f, {0, 1, 0}},
        {"along a pole", pole, {0.9f, 9, 0}, Down, 20, 0.1f, None, {}},
        {"ground", ground, {0.3f, 4, 0.3f}, Slope, 10, 0.037f, (4 - 0.037f) / 0.8f, {0, 1, 0}},
        {"ray between two triangles", ground, {1, 4, 1}, Down, 10, 0, 4, {0, 1, 0}},
        {"out of the ground", ground, {0.3f, 0.02f, 0.3f}, {0.6f, 0.8f, 0}, 10, 0.037f, None, {}},
        {"over the ground's end", ground, {5.05f, 4, 0}, Down, 10, 0.037f, None, {}},
        {"the ground's own edge", ground, {-8, 0, 0.5f}, {1, 0, 0}, 10, 0.5f, 2.5f, {-1, 0, 0}},
    };
    for (const auto& c : cases) {
        TestGame game;
        c.make();
        auto hit = Sweep(c.from, c.way, c.length, c.radius, 0);
        ASSERT_EQ(hit.has_value(), c.distance != None) << c.what;
        if (!hit) continue;
        EXPECT_NEAR(hit->distance, c.distance, 1e-4f) << c.what;
        EXPECT_LT(Distance(hit->normal, c.normal), 2e-3f) << c.what;
        EXPECT_LT(Distance(hit->point, c.from + c.way * c.distance - c.normal * c.radius), 2e-3f) << c.what;
    }
}

TEST(Physics, SeesChangesAtOnceAndChoosesTheFirst) {
    TestGame game;
    auto* first = Place<BoxCollider>({0, 0, 0}, "first");
    auto* second = Place<BoxCollider>({0, 0, 0}, "second");
    auto meets = [](Vec3 from = {0, 5, 0}) {
        auto hit = Sweep(from, {0, -1, 0}, 100, 0.1f, 0);
        return hit ? hit->collider->Object().name : "nothing";
    };
    EXPECT_EQ(meets(), "first");
    first->Object().SetActive(false);
    EXPECT_EQ(meets(), "second");
    first->Object().SetActive(true);
    EXPECT_EQ(meets(), "first");
    second->SetSize({1, 1.2f, 1});
    EXPECT_EQ(meets(), "second");
    EXPECT_EQ(second->WorldBounds().Size(), (Vec3{1, 1.2f, 1}));
    second->Object().layer = 2;
    EXPECT_EQ(meets(), "first");

    SceneObject* stand = Create("stand");
    first->Object().SetParent(stand);
    EXPECT_EQ(meets(), "first");
    stand->place.SetPosition({50, 0, 0});
    EXPECT_EQ(meets(), "nothing");
    EXPECT_EQ(meets({50, 5, 0}), "first");
    first->Object().SetParent(nullptr, false);
    EXPECT_EQ(meets(), "first");
    Destroy(first);
    EXPECT_EQ(meets(), "nothing");
}

TEST(Physics, RaysMeetBounds) {
    const Bounds box{{0, 1, 0}, {1, 1, 1}};
    EXPECT_EQ(RayBox(box, {0, 1, -5}, {0, 0, 1}), 4);
    EXPECT_EQ(RayBox(box, {0, 1, 0}, {0, 0, 1}), 0);
    EXPECT_FALSE(RayBox(box, {0, 1, 5}, {0, 0, 1}));
    EXPECT_FALSE(RayBox(box, {2, 1, -5}, {0, 0, 1}));
}

}  // namespace
