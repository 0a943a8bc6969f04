#include "Script/UI/InGame/Pitching/ZoneSkillAreas.h"

#include "Script/Framework/Single.h"
#include "Script/Look/ZoneFrame.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/Pitching/StrikeZoneView.h"
#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"

namespace {

using View = StrikeZoneView;

void EdgedLine(Canvas& canvas, std::span<const Vec2> line, Color color, bool closed) {
    canvas.Line(line, 9, ColorOf("Ink").WithAlpha(Edging * color.a), closed);
    canvas.Line(line, 5, color, closed);
}

// Brackets that hold the zone's corners, `gap` units outside.
void DrawBrackets(Canvas& canvas, float gap, Color color) {
    constexpr float Arm = 30;
    const auto frame = View::FrameOnScreen();
    if (!frame) return;
    for (const float across : {-1.0f, 1.0f})
        for (const float down : {-1.0f, 1.0f}) {
            const Vec2 corner{frame->x + frame->width / 2 + across * (frame->width / 2 + gap),
                              frame->y + frame->height / 2 + down * (frame->height / 2 + gap)};
            const Vec2 line[] = {corner - Vec2{across * Arm, 0}, corner, corner - Vec2{0, down * Arm}};
            EdgedLine(canvas, line, color, false);
        }
}
void DrawZoneTaken(Canvas& canvas, const KXUIStrikeZone&) { DrawBrackets(canvas, 30, ColorOf("Sun")); }
void DrawZoneHeld(Canvas& canvas, const KXUIStrikeZone&) { DrawBrackets(canvas, 12, ColorOf("Sun")); }
void DrawSlowZone(Canvas& canvas, const KXUIStrikeZone&) { DrawBrackets(canvas, 12, ColorOf("Team.Sky")); }

void DrawGuess(Canvas& canvas, const KXUIStrikeZone& zone) {
    constexpr std::string_view Colours[] = {"Team.Sky", "Mist", "Mint"};  // by eGuessState
    const auto spot = View::SpotOf(zone.GetPosition(eZoneObject::Bat_GuessHitArea));
    if (!spot) return;
    const Color color = ColorOf(Colours[static_cast<size_t>(zone.GetGuessState())]);
    const auto edge = View::Oval(zone.GetGuessHitEclipseSize() * (spot->metre / 2));
    canvas.PushPlace(spot->at, 1, 0);
    canvas.Polygon(edge, color.WithAlpha(zone.GetGuessState() == eGuessState::Right ? 0.5f : 0.25f));
    EdgedLine(canvas, edge, color, true);
    canvas.Pop();
}

void DrawCatchersSpot(Canvas& canvas, const KXUIStrikeZone& zone) {
    const auto spot = View::SpotOf(zone.GetPosition(eZoneObject::PitchSuggest));
    if (!spot) return;
    const float radius = zone.GetSuggestImgSize() * spot->metre;
    canvas.Disc(spot->at, radius, ColorOf("Mint").WithAlpha(0.35f));
    View::EdgedRing(canvas, spot->at, radius, 4, ColorOf("Mint"));
}

// A balloon beside the zone, with a dot for each of the pitcher's types.
void DrawCatchersSign(Canvas& canvas, const KXUIStrikeZone& zone) {
    const KXUIPitchingDirection& sign = zone.m_PitchingDirection;
    const auto frame = View::FrameOnScreen();
    if (!frame || sign.GetOpenness() <= 0) return;
    constexpr int InRow = KXUIPitchingDirection::MarksInRow;
    constexpr float Apart = 44, First = 27, Round = 14, Width = 2 * First + (InRow - 1) * Apart;
    const float height = static_cast<float>(sign.GetBalloonHeight());
    const Vec2 corner{18, -height - 14};  // from the tip of the tail, out of which it grows
    canvas.PushPlace({frame->x + frame->width - 8, frame->y - 10}, sign.GetOpenness(), 0);
    const Vec2 tail[] = {corner + Vec2{4, height - 34}, corner + Vec2{24, height - 6}, {}};
    const Color paper = ColorOf("Cream");
    canvas.Polygon(tail, paper);
    canvas.FillRounded({corner.x, corner.y, Width, height}, Round, paper);
    for (int i = 0; i < sign.count; ++i) {
        const Vec2 at =
            corner + Vec2{First + Apart * static_cast<float>(i % InRow), First + Apart * static_cast<float>(i / InRow)};
        canvas.Disc(at, i == sign.lit ? 17.0f : 9.0f, ColorOf(i == sign.lit ? "Tomato" : "Ink3"));
    }
    canvas.Pop();
}

constexpr struct {
    eZoneObject object;
    void (*draw)(Canvas&, const KXUIStrikeZone&);
} Areas[] = {{eZoneObject::OberinSkilArea, DrawSlowZone},   {eZoneObject::HokuSkillArea1, DrawZoneTaken},
             {eZoneObject::HokuSkillArea2, DrawZoneHeld},   {eZoneObject::Bat_GuessHitArea, DrawGuess},
             {eZoneObject::PitchSuggest, DrawCatchersSpot}, {eZoneObject::PitchingDirection, DrawCatchersSign}};

}  // namespace

void ZoneSkillAreas::Draw(Canvas& canvas) {
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    for (const auto& area : Areas)
        if (zone.IsObjectActivated(area.object)) area.draw(canvas, zone);
}
