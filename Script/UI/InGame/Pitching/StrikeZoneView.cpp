#include "Script/UI/InGame/Pitching/StrikeZoneView.h"

#include "Script/Framework/Single.h"
#include "Script/Look/StadiumView.h"
#include "Script/Look/ZoneFrame.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/InGame/Pitching/ZoneSkillAreas.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"

namespace {

constexpr float FarthestRing = 0.30f;                              // metres
constexpr float BatWide = 0.235f, BatHigh = 0.127f, BatTilt = 14;  // half of the common cursor, at scale 1

}  // namespace

std::vector<Vec2> StrikeZoneView::Oval(Vec2 half) {
    constexpr int Corners = 48;
    std::vector<Vec2> line;
    for (int i = 0; i < Corners; ++i) {
        const float angle = 2 * Pi * static_cast<float>(i) / Corners;
        line.push_back({Cos(angle) * half.x, Sin(angle) * half.y});
    }
    return line;
}
void StrikeZoneView::EdgedRing(Canvas& canvas, Vec2 at, float radius, float width, Color color) {
    canvas.Ring(at, radius, width + 4, ColorOf("Ink").WithAlpha(Edging * color.a));
    canvas.Ring(at, radius, width, color);
}

bool StrikeZoneView::IsWanted() const { return !IsLookingAway() && !KXGameStepManager::IsSimulationStep(); }
bool StrikeZoneView::IsLookingAway() {
    const KXCameraManagerKXT& camera = *Single::Camera();
    return camera.IsStep(eCameraStep::CheckBase1) || camera.IsStep(eCameraStep::CheckBase2) ||
           camera.IsStep(eCameraStep::CheckBase3);
}
void StrikeZoneView::OnEnable() {
    Runtime::Current().Service<BehindTheBall>().draw.Add(
        Callback<Canvas&>(this, "Draw", [this](Canvas& canvas) { Draw(canvas); }));
    OnTick();
    m_arrPos[0] = m_arrPos[1];
}
void StrikeZoneView::OnDisable() { Runtime::Current().Service<BehindTheBall>().draw.RemoveOwner(this); }

void StrikeZoneView::OnTick() {
    Show(aimArea, Port().IsOpen(eCtrlOrder::PitchPoint));
    m_arrPos[0] = m_arrPos[1];
    for (size_t i = 0; i < std::size(Moving); ++i) m_arrPos[1][i] = Single::StrikeZone()->GetPosition(Moving[i]);
}
Vec3 StrikeZoneView::Between(eZoneObject object) const {
    const auto i = static_cast<size_t>(std::find(std::begin(Moving), std::end(Moving), object) - std::begin(Moving));
    return Mix(m_arrPos[0][i], m_arrPos[1][i], Time().TickPart());
}

std::optional<StrikeZoneView::Spot> StrikeZoneView::SpotOf(Vec3 pos) {
    Spot spot;
    if (!TheDisplay().ToScreen({pos.x, pos.y, 0}, spot.at, &spot.metre)) return {};
    return spot;
}

// For developers: the box within which the bat meets the ball, and where the computer's batter has met it.
static void DrawHittingArea(Canvas& canvas) {
    constexpr float Line = 2, MarkRadius = 7;
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    const Color colour{1, 0, 1, 1};
    if (const auto centre = StrikeZoneView::SpotOf(zone.GetPosition(eZoneObject::HittingArea))) {
        const Vec3 size = zone.GetSizeToHittingArea() * centre->metre;
        canvas.Frame({centre->at.x - size.x / 2, centre->at.y - size.y / 2, size.x, size.y}, 0, Line, colour);
    }
    const Vec3 contact = zone.GetAIHitterContactPos();
    if (const auto spot = StrikeZoneView::SpotOf(contact); spot && contact != Vec3())
        canvas.Disc(spot->at, MarkRadius, colour);
}

void StrikeZoneView::Draw(Canvas& canvas) {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->GameState()) return;
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    const bool isBatting = engine->IsAttackToUser();
    DrawFrame(canvas, isBatting);
    DrawHotZones(canvas);
    if (Single::Hard()->ShowHittingArea()) DrawHittingArea(canvas);
    ZoneSkillAreas::Draw(canvas);
    if (zone.IsObjectActivated(eZoneObject::RootPastBallMark))
        for (const KXUIPastBallMark& mark : zone.m_pPastBallMarks) DrawMark(canvas, mark);
    DrawMark(canvas, zone.m_pBallPassMark);
    if (!isBatting) return;
    if (zone.IsObjectActivated(eZoneObject::BuntArrow)) DrawBuntArrow(canvas);
    DrawBatDirection(canvas);
    DrawBat(canvas);
    DrawArrival(canvas);
}

std::optional<Rect> StrikeZoneView::FrameOnScreen() {
    const Vec4 zone = Single::StrikeZone()->GetSizeToZone(1, 0);
    const auto one = SpotOf({zone.x, zone.y, 0}), other = SpotOf({zone.z, zone.w, 0});
    if (!one || !other) return {};
    return Rect{std::min(one->at.x, other->at.x), std::min(one->at.y, other->at.y), Abs(other->at.x - one->at.x),
                Abs(other->at.y - one->at.y)};
}
// White on Ink.
void StrikeZoneView::DrawFrame(Canvas& canvas, bool isBatting) {
    if (const auto frame = FrameOnScreen())
        DrawZoneFrame(canvas, *frame, SizeOf(isBatting ? "Zone.FillBatting" : "Zone.FillPitching"));
}

// The columns run along the world's x axis, which the pitcher's camera sees from right to left.
void StrikeZoneView::DrawHotZones(Canvas& canvas) {
    constexpr int Side = 3;
    constexpr float Inset = 4, Sign = 22;  // units
    const auto frame = FrameOnScreen();
    for (int cell = 0; frame && cell < Side * Side; ++cell) {
        const eHotZone heat = Single::StrikeZone()->GetHotZone(cell);
        if (heat == eHotZone::Plain) continue;
        const int column = Single::Camera()->IsHitterView() ? cell % Side : Side - 1 - cell % Side;
        const Vec2 size{frame->width / Side, frame->height / Side};
        const Vec2 corner{frame->x + size.x * static_cast<float>(column),
                          frame->y + size.y * static_cast<float>(cell / Side)};
        const Color color = heat == eHotZone::Hot ? Color{1, 0.42f, 0.43f, 1} : Color{0.54f, 0.75f, 1, 1};
        canvas.FillRounded({corner.x + Inset, corner.y + Inset, size.x - 2 * Inset, size.y - 2 * Inset}, Inset,
                           color.WithAlpha(0.45f));
        canvas.Icon(heat == eHotZone::Hot ? "Up" : "Down",
                    {corner.x + (size.x - Sign) / 2, corner.y + (size.y - Sign) / 2, Sign, Sign}, color);
    }
}

// Above the zone, towards the field: where he aims the bunt, and the fan within which it will roll.
void StrikeZoneView::DrawBuntArrow(Canvas& canvas) {
    constexpr float Length = 110, Head = 18, HeadDegrees = 8;  // units
    constexpr int Corners = 12;
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    const auto frame = FrameOnScreen();
    if (!frame) return;
    const Vec2 foot{frame->x + frame->width / 2, frame->y};
    const auto Towards = [&](float degrees, float length) {
        const float angle = (zone.GetBuntDirection() + degrees) / RadToDeg;
        return foot + Vec2{Sin(angle), -Cos(angle)} * length;
    };
    std::vector<Vec2> fan{foot};
    for (int i = 0; i <= Corners; ++i)
        fan.push_back(Towards(zone.GetBuntFan() * (static_cast<float>(i) / Corners - 0.5f), Length));
    canvas.Polygon(fan, ColorOf("Sun").WithAlpha(0.4f));
    const Vec2 shaft[] = {foot, Towards(0, Length)};
    const Vec2 head[] = {Towards(-HeadDegrees, Length - Head), shaft[1], Towards(HeadDegrees, Length - Head)};
    for (const std::span<const Vec2> line : {std::span<const Vec2>(shaft), std::span<const Vec2>(head)}) {
        canvas.Line(line, 9, ColorOf("Ink").WithAlpha(Edging));
        canvas.Line(line, 5, ColorOf("Sun"));
    }
}

static bool IsSwingTaught() {
    constexpr int LastTaughtTier = 3;
    KXBall* pitch = Single::Engine()->GetCurrentBall();
    return KXHardKXT::IsTutorialMode() && Single::StrikeZone()->IsTierUnder(LastTaughtTier) && pitch &&
           pitch->IsPitching() && pitch->PitchInfo().m_iFrame >= pitch->GetSwingFream();
}
// Chevrons outside the zone: on the side to which the batter means to hit, and in the tutorial at all four corners when
// it is time to swing.
void StrikeZoneView::DrawBatDirection(Canvas& canvas) {
    using enum eBatDirection;
    constexpr float Clear = 30, Arm = 16;  // units
    const auto frame = FrameOnScreen();
    if (!frame) return;
    const auto draw = [&](eBatDirection direction) {
        const Vec2 way = KXUIStrikeZone::WayOf(direction) * Vec2{1, -1};  // the canvas counts downwards
        if (way == Vec2{}) return;
        const Vec2 along = way / way.Length(), across{-along.y, along.x};
        const Vec2 tip =
            Vec2{frame->x + frame->width * (1 + way.x) / 2, frame->y + frame->height * (1 + way.y) / 2} + along * Clear;
        const Vec2 line[] = {tip + (across - along) * Arm, tip, tip - (across + along) * Arm};
        canvas.Line(line, 11, ColorOf("Ink").WithAlpha(Edging));
        canvas.Line(line, 7, ColorOf("Sun"));
    };
    draw(Single::StrikeZone()->m_eBatDirection);
    if (IsSwingTaught())
        for (const eBatDirection corner : {Top_Left, Top_Right, Bottom_Left, Bottom_Right}) draw(corner);
}

// Strikes are full, balls are rings. The number is that of the pitch.
void StrikeZoneView::DrawMark(Canvas& canvas, const KXUIPastBallMark& mark) {
    const auto spot = mark.bActive ? SpotOf(mark.vPos) : std::nullopt;
    if (!spot) return;
    const float radius = std::max(13.0f, 0.037f * spot->metre);
    canvas.PushFade(mark.fAlpha);
    canvas.Disc(spot->at, radius + 2, ColorOf("Ink"));
    if (mark.bStrike) {
        canvas.Disc(spot->at, radius, ColorOf("Sun"));
    } else {
        canvas.Ring(spot->at, radius - 1.5f, 3, ColorOf("Mint"));
    }
    if (mark.iPitchCnt >= 0) {
        TextStyle style;
        style.size = 18;
        style.align = Align::Center;
        style.color = ColorOf(mark.bStrike ? "Ink" : "Mint");
        canvas.Text(Format("{0}", mark.iPitchCnt), {spot->at.x, spot->at.y + 0.5f}, style);
    }
    canvas.Pop();
}

void StrikeZoneView::DrawBat(Canvas& canvas) const {
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    const Color sun = ColorOf("Sun"), ink = ColorOf("Ink").WithAlpha(Edging);
    if (zone.IsObjectActivated(eZoneObject::Bat_HalfAutoArea))  // as far as the bat helps
        if (const auto spot = SpotOf(Between(eZoneObject::Bat_HalfAutoArea)))
            canvas.Ring(spot->at, KXUIStrikeZone::GetScaleToHalfAutoArea() * 0.067f * spot->metre, 3,
                        ColorOf("Cream").WithAlpha(0.7f));
    const bool shown =
        zone.IsObjectActivated(eZoneObject::Bat_Normal) || zone.IsObjectActivated(eZoneObject::Bat_Power);
    const auto spot = shown ? SpotOf(Between(eZoneObject::Bat_Normal)) : std::nullopt;
    if (!spot) return;
    const float size = KXUIStrikeZone::GetScaleToBat() * spot->metre;
    const float flat = zone.m_bBunt ? 0.45f : 1;  // a bat that waits
    const auto edge = Oval({BatWide * size, BatHigh * size * flat}),
               core = Oval({BatWide * 0.3f * size, BatHigh * 0.33f * size * flat});
    // The bat of who stands on the left points to the right.
    const float turned = zone.GetRotationToBat(), high = turned > 90 ? 180 - turned : turned,
                tilt = zone.m_bBunt ? 0 : BatTilt + high;
    canvas.PushPlace(spot->at, 1, turned > 90 ? tilt : -tilt);
    canvas.Polygon(edge, sun.WithAlpha(0.2f));
    canvas.Line(edge, 9, ink, true);
    canvas.Line(edge, 5, sun, true);
    canvas.Polygon(core, KXUIStrikeZone::GetColorToStatUI(zone.GetShownPower(), 55));
    canvas.Pop();
}

// White is the ball's: its place, and the ring that shuts on it. A pitch to leave alone says so.
void StrikeZoneView::DrawArrival(Canvas& canvas) const {
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    const KXBall* pitch = Single::Engine()->GetCurrentBall();
    if (!pitch || !pitch->IsPitching() || !zone.IsObjectActivated(eZoneObject::BallMark_Trace)) return;
    const auto spot = SpotOf(Between(eZoneObject::BallMark_Trace));
    if (!spot) return;
    const auto guide = zone.GetHitGuide(Time().TickPart());
    const bool ringed = guide && !zone.m_bBunt;
    const float open = (guide.value_or(3) - 1) / 4;  // 1: the ring is at its widest, 0: shut; half way without one
    const float ball = SizeOf("Ball.Plate");
    const bool leave = zone.IsBallToSee();
    const Color color = ColorOf(leave ? "Mint" : "White");
    canvas.Disc(spot->at, ball, color.WithAlpha(Mix(0.55f, 0.15f, open)));
    EdgedRing(canvas, spot->at, ball, 3, color);
    if (ringed && KXUIStrikeZone::HasBattingGuide())
        canvas.Ring(spot->at, Mix(ball, FarthestRing * spot->metre, open) + 9, 8, ColorOf("Sun"));
    if (ringed)
        EdgedRing(canvas, spot->at, Mix(ball, FarthestRing * spot->metre, open), Mix(7, 4, open),
                  color.WithAlpha(Mix(1, 0.6f, open)));
    if (!leave) return;
    TextStyle style;
    style.size = 26;
    style.align = Align::Center;
    style.color = ColorOf("Ink");
    canvas.Text("B", spot->at, style);
}

INGAME_UI(StrikeZoneView)
SAMPLE(
    "StrikeZoneView.batting", [] { IngameUI::PlaySampleTo(eGameStep::Pitching, true); }, ScreenSample::Stage::Match)
SAMPLE(
    "StrikeZoneView.pitching", [] { IngameUI::PlaySampleTo(eGameStep::Pitching, false); }, ScreenSample::Stage::Match)
