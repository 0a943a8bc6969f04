/*
 * Times a small ball's flight through a park's colliders, one step per iteration. Gravity bends
 * the speed, a sweep looks along the step's way, and the ball either moves on or bounces. Position
 * and speed carry over between iterations, so the time is that of a step and not of a flight.
 */
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Loop.h"

using namespace engine;

// A park: ground of 800 triangles, a fence of 64 boards, stands, poles. A ball's flight is swept step by step.
static void SweepOfAFlight(benchmark::State& state) {
    Runtime runtime(Content::None(), 1);
    Runtime::Use use(runtime);
    auto ground = std::make_shared<MeshShape>();
    for (int x = -10; x < 10; ++x)
        for (int z = -5; z < 15; ++z) {
            float fx = static_cast<float>(x) * 10, fz = static_cast<float>(z) * 10;
            ground->AddQuad({fx, 0, fz}, {fx, 0, fz + 10}, {fx + 10, 0, fz + 10}, {fx + 10, 0, fz});
        }
    Create("collision_hits")->Add<MeshCollider>()->SetShape(ground);
    auto fence = std::make_shared<MeshShape>();
    std::vector<Vec3> foot;
    for (int i = 0; i <= 64; ++i) {
        float angle = (static_cast<float>(i) / 64 - 0.5f) * Pi / 2;
        foot.push_back({Sin(angle) * 110, 0, Cos(angle) * 110});
    }
    fence->AddWall(foot, 3);
    Create("collision_fence")->Add<MeshCollider>()->SetShape(fence);
    for (int i = 0; i < 30; ++i) {
        SceneObject* stand = Create("collision_people");
        stand->place.SetPosition({static_cast<float>(i) * 8 - 120, 5, 130});
        stand->Add<BoxCollider>()->SetSize({8, 10, 10});
    }
    Vec3 at{0, 1, 0}, speed{3, 15, 25};
    int hits = 0, steps = 0;
    for (auto _ : state) {
        speed.y -= 9.81f / 30;
        Vec3 way = speed / 30;
        float length = way.Length();
        if (auto hit = Sweep(at, way / length, length, 0.037f, 0)) {
            ++hits;
            // Set down 0.04 off the surface, a little more than the 0.037 given to the sweep, so
            // that the next sweep doesn't begin in contact.
            at = hit->point + hit->normal * 0.04f;
            // Turns the part along the normal round at half its size: 10 down onto level ground
            // becomes 5 up.
            speed = speed - hit->normal * (Dot(speed, hit->normal) * 1.5f);
        } else {
            at += way;
        }
        if (++steps % 200 == 0) at = {0, 1, 0}, speed = {3, 15, 25};
    }
    state.counters["hits"] = hits;
    TheLoop().Quit();
}
BENCHMARK(SweepOfAFlight);
