#pragma once

// The picture of a match: the park, the toy players, the ball. Whoever shows a match fills `picture` before each frame
// is drawn; the view knows nothing of the match's own classes. Without a device it keeps what it was given.

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/Canvas.h"
#include "engine/render/Matrix.h"
#include "engine/scene/Component.h"

#include "Script/Look/FigureLook.h"
#include "Script/Look/FigurePose.h"

class FigureMotion;

NAMED_ENUM(eDayTime, Day = 0, Evening, Night)
NAMED_ENUM(eBallTrail, None = 0, Pitch, Hit, Throw, HomeRun)

struct StadiumPicture {
    struct Eye {
        Vec3 at{0, 1.6f, -9};
        Quat rotation;     // looks along +z
        float fov = 19;    // vertical, degrees
        int32_t shot = 0;  // raised at every cut: the light turns with each new shot

        static constexpr float FarPlane = 2500;                   // metres
        Matrix Film(float aspect, float nearPlane = 0.1f) const;  // what Display::eye takes
    };
    struct Figure {
        int32_t id = 0;  // the same from frame to frame: poses flow into each other
        Vec3 at;         // the ground below him
        float turn = 0;  // degrees about y; 0 looks to centre field
        FigureLook look;
        std::optional<eFigureMouth> mood;  // of the moment, in place of the look's; seen from near
        FigurePose pose;
        bool ballInHand = false, rosinBag = false;  // in the throwing hand
        float scale = 1;                            // of his whole body
        Color veil{0, 0, 0, 0};                     // a flat colour that lies over him
        Vec3 wake;                                  // metres: how far, and where to, the veil is drawn out behind him
    };
    struct Ball {
        bool shown = false;
        Vec3 at;
        float radius = 0;  // on the screen, 720 high; 0: by its distance from the eye
        float turn = 0;    // degrees
        eBallTrail trail = eBallTrail::None;
        bool plumbLine = false;  // dots from it down to the ground
        std::vector<Vec3> path;  // where it flew, oldest first; empty: as the view has seen it

        // A home run's arc stays in the sky after the ball has come down.
        bool IsTrailShown() const { return trail == eBallTrail::HomeRun || (shown && trail != eBallTrail::None); }
    };
    struct Mark {  // on the ground, under the figures
        Vec3 at;
        float inner = 0, outer = 0.5f;  // radii
        std::string colour = "Sun";
        float alpha = 1;
    };
    struct Score {  // the hand-turned board in centre field
        std::string name;
        std::vector<std::string> innings;
        bool operator==(const Score&) const = default;
    };

    struct Crowd {
        bool present = true;
        float cheer = 0;  // 0: all sit; 1: they jump as high as they can
        float beat = 0;   // of their jumps: one for each whole number
    };

    struct Billboard {      // painted on the outfield wall
        float degrees = 0;  // its direction from home plate; 0 is centre field
        std::string text;
        bool operator==(const Billboard&) const = default;
    };
    struct Marquee {        // what moves on the scoreboard
        int32_t lamps = 0;  // 0 to 2: every third lamp is lit; 3: all; 4: none
        float ribbon = 0;   // how far the ribbon below the board has rolled, in panels
        Color colour;       // of the ribbon's stripes
    };

    Eye eye;
    std::string park;              // a row of Look/Parks.tsv gives its colours; empty: the theme's
    std::optional<Vec3> greatSun;  // towards a large sun, in place of the view's own
    std::optional<Marquee> marquee;
    eDayTime time = eDayTime::Day;
    std::string view;  // a row of Look/Views.tsv sets light, sun and balloon; empty: they follow the eye
    std::vector<Figure> figures;
    std::vector<Figure> ghosts;  // only their veils are seen
    bool castShadows = true;     // of the figures
    Ball ball;
    std::vector<Mark> marks;
    std::array<Score, 2> scores;  // visitors, home
    std::vector<Billboard> billboards;
    Crowd crowd;
    float cloudTurn = 0;  // degrees that the clouds have gone round the park
    float sway = 0;       // seconds that the balloon has swayed
};

// What is drawn flat over the park, but lies behind the ball.
struct BehindTheBall {
    engine::Event<Canvas&> draw;
};

// A camera as Look/Views.tsv names it: "Pitching", "Batting", "FlyBall", "HomeRun", "Lobby".
StadiumPicture::Eye EyeOf(std::string_view view);

class StadiumView : public Component {
public:
    StadiumPicture picture;

    StadiumView();
    ~StadiumView() override;
    int Order() const override { return -3; }  // after the picture is filled, before panels look for a place over it
    void OnEnable() override;
    void OnDisable() override;
    void OnLate() override;
    void OnDestroy() override;
    FIELDS()

    // Where a figure's parts are shown, in the world: for a held ball, for things that only the picture has.
    Vec3 HandOf(int32_t id) const, GloveOf(int32_t id) const;
    Vec3 SkinOf(int32_t id, float part) const;  // a point of his body; 0 to 1 leads through all his limbs

    // The same moment from another eye, while the screens are drawn: a mini view, or a view that fades away.
    void DrawAside(Canvas& canvas, const StadiumPicture::Eye& eye, Rect place, const PaintedStyle& style);

private:
    struct Shown;
    void DrawBall(Canvas& canvas);
    void DrawPlumbLine(Canvas& canvas, Vec2 ballOnScreen, float radius) const;
    Vec3 PartOf(int32_t id, const std::function<Vec3(const FigureMotion&)>& part) const;
    std::unique_ptr<Shown> m_shown;

public:
    // Not called by the game itself.
    Vec3 HeadOf(int32_t id) const;
};
