// The four pitch gauges, and the aids on the strike zone.
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeCircleManager.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeCircleSpeedManager.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeManager.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeSimpleManager.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Records/Teams.h"
#include "tests/Script/UI/PlayedMatch.h"

TEST(Gauges, TheReleaseGivesSpeedAndControlOnce) {
    PlayedMatch match;
    using std::make_shared;
    const struct {
        std::shared_ptr<PitchGauge> gauge;
        float held;
        std::optional<float> speed;  // none: by chance
        float control;
    } cases[] = {{make_shared<KXUIPitchGaugeSimpleManager>(100.0f), 0.35f, 0.45f, 1},
                 {make_shared<KXUIPitchGaugeSimpleManager>(100.0f), 0.8f, 1, 1},
                 {make_shared<KXUIPitchGaugeSimpleManager>(10.0f), 0.8f, 0.1f, 0},  // a tired pitcher's area is narrow
                 {make_shared<KXUIPitchGaugeSimpleManager>(100.0f), 2, 0.1f, 0},
                 {make_shared<KXUIPitchGaugeCircleManager>(1.0f), 0.5f, {}, 1},
                 {make_shared<KXUIPitchGaugeCircleManager>(1.0f), 0.9f, {}, 0},
                 {make_shared<KXUIPitchGaugeCircleSpeedManager>(1.0f), 0.1f, 0.9f, 1},
                 {make_shared<KXUIPitchGaugeCircleSpeedManager>(1.0f), 2, 0.9f, 1}};
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        int results = 0;
        const Callback<float> count{nullptr, "count", [&](float) { ++results; }};
        c.gauge->SetGaugeInfo(count, count);
        c.gauge->Tick(c.held);
        c.gauge->SetReleasePitch();
        EXPECT_EQ(results, 2);
        if (c.speed) EXPECT_NEAR(c.gauge->Speed().value_or(-1), *c.speed, 1e-4f);
        EXPECT_EQ(c.gauge->Control(), c.control);
    }
}

TEST(Gauges, TheClassicOneTakesASecondPressOnTheWayDown) {
    PlayedMatch match;
    constexpr float Fine = 0.001f;  // seconds
    constexpr struct {
        float pressAt, control;
    } Cases[] = {{0.29f, 1}, {0.375f, 0.5f}, {0.6f, 0}, {-1, 0}};
    for (const auto& c : Cases) {
        KXUIPitchGaugeManager gauge(100);
        while (gauge.Needle(0) < 0.7f) gauge.Tick(Fine);
        gauge.SetReleasePitch();
        while (gauge.Needle(0) < 1) gauge.Tick(Fine);
        while (gauge.IsRunning() && gauge.Needle(0) > c.pressAt) gauge.Tick(Fine);
        gauge.SetPressPitch();
        EXPECT_NEAR(gauge.Speed().value_or(-1), 0.7f, 0.01f);
        EXPECT_NEAR(gauge.Control().value_or(-1), c.control, 0.02f) << c.pressAt;
    }
    EXPECT_EQ(KXUIPitchGaugeManager(30).WindowWidth(), 92);
}

TEST(Gauges, APressOnTheClassicOneCountsWhereTheNeedleIsSeen) {
    PlayedMatch match;
    for (const float health : {100.0f, 80.0f, 30.0f}) {
        KXUIPitchGaugeManager gauge(health);
        while (gauge.Needle(0) < 1) gauge.Tick(Clock::TickLength);
        while (gauge.Needle(1) > KXUIPitchGaugeManager::PerfectPoint) gauge.Tick(Clock::TickLength);
        const float before = gauge.Needle(0);
        gauge.SetPressPitch((before - KXUIPitchGaugeManager::PerfectPoint) / (before - gauge.Needle(1)));
        EXPECT_EQ(gauge.Control(), 1) << health;
    }
}

TEST(Gauges, AChosenOneServesOnePitchAndEndsBeforeTheBallLeaves) {
    PlayedMatch match;
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    for (const ePitchGauge type : ValuesOf<ePitchGauge>()) {
        ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false));
        EXPECT_EQ(zone.GetPitchGauge(), ePitchGauge::CircleSpeed);
        ASSERT_TRUE(match.Port().SelectGauge(type));
        ASSERT_TRUE(match.Until(eGameStep::Pitching, false));
        ASSERT_FALSE(zone.Gauge()->IsRunning()) << NameOf(type);
        EXPECT_EQ(zone.Gauge()->Control(), type == ePitchGauge::CircleSpeed ? 1 : 0) << NameOf(type);
    }
}

TEST(StrikeZone, HotZonesNeedFiftySwings) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::EnterReady));
    auto counts = std::make_shared<PacketData::pd_HotZoneData>();
    counts->swing_data = {49, 50, 50, 50, 0, 0, 0, 0, 0};
    counts->hit_data = {49, 20, 10, 40, 0, 0, 0, 0, 0};
    Single::Engine()->GetTeamToAttack()->Info()->m_pHotZone = counts;
    KXUIStrikeZone& zone = *Single::StrikeZone();
    zone.SetActiveOnToPitcher();
    using enum eHotZone;
    int cell = 0;
    for (const eHotZone heat : {Plain, Plain, Cold, Hot, Plain}) EXPECT_EQ(zone.GetHotZone(cell++), heat);
    zone.SetActiveOnToHitter();
    EXPECT_EQ(zone.GetHotZone(3), Plain);
    EXPECT_EQ(zone.GetPitchAreaPoint({-0.42f, 0.2f}), 24);  // outside the grid
}
