#pragma once
// Draws the strike zone over the plate: its frame, the bat that waits in it, the pitches seen, and while one flies
// where it will arrive and the ring that shuts when it is time to swing.
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Canvas;
}

class StrikeZoneView : public IngameUI {
public:
    // Below all other panels, so that each of them takes the touches on it.
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/InGame/StrikeZone", .UIType = eUIType::Modeless, .depthGroup = 0};
    bool IsWanted() const override;
    static bool IsLookingAway();  // the pitcher looks at a base
    void OnEnable() override;
    void OnDisable() override;
    void OnTick() override;
    Ref<SceneObject> aimArea;  // while he may aim a pitch
    FIELDS(aimArea)

    struct Spot {  // on the screen
        Vec2 at;
        float metre = 0;  // its size there
    };
    static std::optional<Spot> SpotOf(Vec3 pos);
    static std::optional<Rect> FrameOnScreen();
    static std::vector<Vec2> Oval(Vec2 half);  // of a size in units, as a closed line
    static void EdgedRing(Canvas& canvas, Vec2 at, float radius, float width, Color color);

private:
    Vec3 Between(eZoneObject object) const;  // the last two ticks
    void Draw(Canvas& canvas);
    static void DrawFrame(Canvas& canvas, bool isBatting);
    static void DrawMark(Canvas& canvas, const KXUIPastBallMark& mark);
    static void DrawHotZones(Canvas& canvas);
    static void DrawBuntArrow(Canvas& canvas);
    static void DrawBatDirection(Canvas& canvas);
    void DrawBat(Canvas& canvas) const;
    void DrawArrival(Canvas& canvas) const;

    static constexpr eZoneObject Moving[] = {eZoneObject::Bat_Normal, eZoneObject::Bat_HalfAutoArea,
                                             eZoneObject::BallMark_Trace};
    std::array<std::array<Vec3, std::size(Moving)>, 2> m_arrPos{};  // before, now
};
