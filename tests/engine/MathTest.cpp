/*
 * Compares the engine's own float functions with the double versions of the standard library, then
 * pins down rounding, conversion to int and the directions of rotations. The last part carries
 * those rotations into the places of parent and child objects.
 */
#include "tests/Test.h"

TEST(Math, FunctionsAreRight) {
    using F = float (*)(float);
    using D = double (*)(double);
    const struct {
        const char* name;
        F own;
        D true_;
        float from, to;
    } cases[] = {{"Sin", Sin, std::sin, -400, 400},   {"Cos", Cos, std::cos, -400, 400},
                 {"Tan", Tan, std::tan, -1.5f, 1.5f}, {"Asin", Asin, std::asin, -1, 1},
                 {"Acos", Acos, std::acos, -1, 1},    {"Atan", Atan, std::atan, -50, 50},
                 {"Exp", Exp, std::exp, -80, 80}};
    for (const auto& c : cases)
        for (int i = 0; i <= 5000; ++i) {
            float x = c.from + (c.to - c.from) * static_cast<float>(i) / 5000;
            double wanted = c.true_(static_cast<double>(x));
            // The margin is just above the relative step of a float, about 1.19e-7; the small
            // fixed part serves results near zero.
            ASSERT_NEAR(c.own(x), wanted, std::fabs(wanted) * 1.3e-7 + 1e-10) << c.name << "(" << x << ")";
        }
    for (float x : {0.0f, 0.3f, 1.0f, 2.5f, 30.0f})
        for (float y : {-3.0f, -0.5f, 0.0f, 0.5f, 2.0f, 7.0f}) {
            // Zero to a negative power has no finite result to compare with.
            if (x == 0 && y < 0) continue;
            double wanted = std::pow(static_cast<double>(x), static_cast<double>(y));
            EXPECT_NEAR(Pow(x, y), wanted, wanted * 1.3e-7) << x << " " << y;
        }
    // Checked apart, since a negative result would turn the loop's margin negative.
    EXPECT_EQ(Pow(-2, 3), -8);
    for (float x : {-1.0f, 0.0f, 1.0f})
        for (float y : {-1.0f, 0.0f, 1.0f}) EXPECT_NEAR(Atan2(y, x), std::atan2(y, x), 1e-6) << y << " " << x;
}

TEST(Math, Rounding) {
    // Halves go to the even neighbour: 0.5 to 0, -1.5 to -2.
    EXPECT_EQ(RoundEven(0.5f), 0);
    EXPECT_EQ(RoundEven(-1.5f), -2);
    EXPECT_EQ(RoundEven(2.345f, 1), 2.3f);
    EXPECT_EQ(ToInt(-2.9), -2);
    // The first value is one above the largest int32_t; whatever doesn't fit, NaN included, gives
    // INT32_MIN.
    for (double bad : {2147483648.0, -3e9, 1e300, std::nan("")}) EXPECT_EQ(ToInt(bad), INT32_MIN);
}

TEST(Math, Rotations) {
    EXPECT_EQ(Quat::Euler(0, 90, 0) * Axis::Forward, Axis::Right);  // +z towards +x
    EXPECT_EQ(Quat::Euler(90, 0, 0) * Axis::Forward, -Axis::Up);
    EXPECT_EQ(Quat::Euler(0, 0, 90) * Axis::Right, Axis::Up);
    for (float x : {0.0f, 30.0f, 300.0f})
        for (float y : {0.0f, 100.0f, 350.0f})
            for (float z : {0.0f, 45.0f, 200.0f}) {
                // Angles come back between 0 and 360, so 300 must not return as -60.
                Vec3 back = Quat::Euler(x, y, z).ToEuler();
                EXPECT_LT((back - Vec3{x, y, z}).Length(), 1e-3f) << x << " " << y << " " << z;
            }
    Vec3 way = Vec3{1, -2, 0.5f}.Normalized();
    EXPECT_EQ(Quat::Look(way) * Axis::Forward, way);
    EXPECT_EQ(Quat::Between(Axis::Up, way) * Axis::Up, way);

    TestGame game;
    SceneObject *outer = Create("outer"), *inner = Create("inner", outer);
    outer->place.SetPosition({1, 2, 3});
    outer->place.SetEuler({0, 90, 0});
    outer->place.SetLocalScale({2, 2, 2});
    inner->place.SetLocalPosition({0, 0, 1});
    // The child's (0, 0, 1) is doubled to (0, 0, 2), turned to (2, 0, 0) and moved by (1, 2, 3).
    EXPECT_EQ(inner->place.Position(), (Vec3{3, 2, 3}));
    EXPECT_EQ(outer->place.ToLocal({3, 2, 3}), Axis::Forward);
    // With true the world position and direction stay, although the parent is gone.
    inner->SetParent(nullptr, true);
    EXPECT_EQ(inner->place.Position(), (Vec3{3, 2, 3}));
    EXPECT_EQ(inner->place.Forward(), Axis::Right);
}
