#include "Script/UI/InGame/Pitching/PitchGaugeView.h"

#include "Script/Data/Tables/ControlTypeTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeCircleSpeedManager.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeManager.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeSimpleManager.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "Script/UI/InGame/Pitching/StrikeZoneView.h"
#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"
#include "engine/ui/Ui.h"

namespace {

constexpr float BarTop = 296, BarHigh = 26;  // units below the middle of the screen

// Rings of eight sectors, each as strong as this pitcher's misses are likely there. The colour tells his spin.
void DrawControlMap(Canvas& canvas, Vec2 at, float radius, const KXPlayerInfo& pitcher) {
    const auto& table = TableOf<ControlTypeTable>();
    const ControlTypeData1* rings = table.GetControllType1(pitcher.Card().ControlType);
    const ControlTypeData2* sectors = table.GetControllType2(pitcher.Card().ControlType2);
    if (!rings || !sectors) return;
    const Color tint = KXUIStrikeZone::GetColorToStatUI(pitcher.ViewSpin(), 55);
    const float width = radius / static_cast<float>(rings->Circle.size());
    const float degrees = 360 / static_cast<float>(sectors->ControlDegree.size());
    for (size_t ring = 0; ring < rings->Circle.size(); ++ring)
        for (size_t sector = 0; sector < sectors->ControlDegree.size(); ++sector) {
            const float alpha =
                Clamp((rings->Circle[ring] + sectors->ControlDegree[sector]) * 0.01f + 0.05f, 0.05f, 0.95f);
            const float from = degrees * static_cast<float>(sector);
            canvas.Arc(at, width * (static_cast<float>(ring) + 0.5f), width, from, from + degrees,
                       tint.WithAlpha(alpha));
        }
}

// A bar under the zone. Stretches on it are measured from its left end.
struct Bar {
    Canvas& canvas;
    float length;

    void Ground() const {
        canvas.FillRounded({-length / 2 - 8, BarTop - 8, length + 16, BarHigh + 16}, 14,
                           ColorOf("Ink").WithAlpha(0.9f));
    }
    void Stretch(float from, float to, std::string_view colour, float inset = 0) const {
        if (to > from)
            canvas.FillRounded({from - length / 2, BarTop + inset, to - from, BarHigh - 2 * inset}, 4, ColorOf(colour));
    }
    void Needle(float at, std::string_view colour) const {
        Stretch(at - 6, at + 6, "Ink", -12);
        Stretch(at - 3.5f, at + 3.5f, colour, -9);
    }
};

void DrawClassic(Canvas& canvas, const KXUIPitchGaugeManager& gauge) {
    constexpr float Length = KXUIPitchGaugeManager::Length, Perfect = KXUIPitchGaugeManager::PerfectPoint * Length;
    const float part = Time().TickPart(), reach = static_cast<float>(gauge.WindowWidth()) / 2;
    const Bar bar{canvas, Length};
    bar.Ground();
    bar.Stretch(0, Length, "Ink3");
    bar.Stretch(Perfect - reach, Perfect + reach, gauge.IsLowHealth() ? "Out" : "Mint");
    bar.Stretch(0, gauge.Power(part) * Length, gauge.Speed() == 1.0f ? "Tomato" : "Sun", 9);
    bar.Stretch(Perfect - 2, Perfect + 2, "Ink");
    bar.Needle(gauge.Needle(part) * Length, gauge.Control() == 1.0f ? "Sun" : "Cream");
}
void DrawSimple(Canvas& canvas, const KXUIPitchGaugeSimpleManager& gauge) {
    using Gauge = KXUIPitchGaugeSimpleManager;
    const Bar bar{canvas, Gauge::Length};
    bar.Ground();
    bar.Stretch(0, Gauge::FullSpeedFrom, "Ink3");
    bar.Stretch(Gauge::FullSpeedFrom, gauge.FullSpeedTo(), "Mint");
    bar.Stretch(gauge.FullSpeedTo(), Gauge::Length, "Tomato", 9);
    bar.Needle(gauge.Bar(), "Cream");
}

}  // namespace

void PitchGaugeView::Draw(Canvas& canvas, Rect) {
    constexpr float UnderBall = 0.4f;
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    const auto spot = StrikeZoneView::SpotOf(zone.GetPosition(eZoneObject::BallMark_PitchPos));
    if (!spot || StrikeZoneView::IsLookingAway()) return;
    canvas.PushFade(IngameUI::IsStep({eGameStep::Pitching}) ? UnderBall : 1);
    const float scale = ScreenScale(Object());
    DrawAim(canvas, (spot->at - Vec2{canvas.Width(), Canvas::Height} / 2) * scale, spot->metre * scale);
    if (const auto* classic = dynamic_cast<const KXUIPitchGaugeManager*>(zone.Gauge())) DrawClassic(canvas, *classic);
    if (const auto* simple = dynamic_cast<const KXUIPitchGaugeSimpleManager*>(zone.Gauge()))
        DrawSimple(canvas, *simple);
    canvas.Pop();
}

void PitchGaugeView::DrawAim(Canvas& canvas, Vec2 at, float metre) const {
    constexpr float Smallest = 18, Line = 7, Arm = 11, ArrowSize = 34;  // units
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    const float radius =
        std::max(PitchGauge::Reach * zone.GetControllSize() * zone.GetControlAreaScale() * metre, Smallest);
    const Color ink = ColorOf("Ink"), sun = ColorOf("Sun");
    if (const KXPlayerInfo* pitcher = MatchNow::Pitcher()) DrawControlMap(canvas, at, radius, *pitcher);
    const bool helped = zone.IsControlAreaOutlined() || KXUIStrikeZone::CheckPitcherSkill();
    StrikeZoneView::EdgedRing(canvas, at, radius, Line, helped ? ColorOf("Mint") : sun);
    if (const auto* ring = dynamic_cast<const KXUIPitchGaugeCircleSpeedManager*>(zone.Gauge());
        ring && ring->Fill() > 0)
        canvas.Arc(at, radius, Line, 0, 360 * ring->Fill(), ColorOf("Tomato"));
    if (zone.Gauge() && pitch != ePitchType::None)
        canvas.Icon(KXUISelectPitchTypeButton::ArrowOf(pitch),
                    {at.x + radius + Line, at.y - ArrowSize / 2, ArrowSize, ArrowSize}, sun);
    if (!crossed) {
        canvas.Disc(at, Arm, ink);
        return canvas.Disc(at, Arm - 2, ColorOf("White"));
    }
    const Vec2 across[] = {at - Vec2{Arm, 0}, at + Vec2{Arm, 0}}, up[] = {at - Vec2{0, Arm}, at + Vec2{0, Arm}};
    for (const auto& arm : {across, up}) canvas.Line({arm, 2}, 8, ink);
    for (const auto& arm : {across, up}) canvas.Line({arm, 2}, 4, sun);
}

DESCRIBE(PitchGaugeView)
