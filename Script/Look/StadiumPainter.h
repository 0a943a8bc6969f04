#pragma once

// Draws the solids of a match's picture: players, park, crowd, ground, shadows, sky. Keeps what it made on the graphics
// card.

#include <memory>
#include <span>
#include <vector>

#include "Script/Look/FigureMotion.h"
#include "Script/Look/FigurePainter.h"
#include "Script/Look/Park.h"
#include "Script/Look/StadiumSetting.h"

class StadiumPainter {
public:
    struct Viewport {
        StadiumPicture::Eye eye;
        int width, height;  // pixels
    };
    void Draw(const StadiumPicture& picture, std::span<const FigureMotion> motions, const Viewport& viewport);
    void Free();

private:
    struct Actor {
        const StadiumPicture::Figure* figure;
        float away;
        float detail;
        bool visible;  // his shadow may be, when he isn't
        FigurePainter::Placement placement;
        Vec3 hand;
    };
    struct Shaders {
        uint32_t solid = 0, crowd = 0, people = 0, flat = 0;
    };

    void MakeAll();  // for a new device
    void MakePark(const StadiumPicture& picture);
    void MakeParkSigns(const StadiumPicture& picture);
    void Aim(const StadiumPicture& picture, const Viewport& viewport);
    std::vector<Actor> ActorsOf(const StadiumPicture& picture, std::span<const FigureMotion> motions) const;
    std::optional<Actor> ActorOf(const StadiumPicture::Figure& figure, const FigureMotion& motion) const;
    bool Sees(const Bounds& bounds) const;

    void DrawMesh(DrawCall call, uint32_t shader, const DeviceMesh& mesh);
    void DrawSections(uint32_t shader, const DeviceMesh& mesh, const std::vector<ParkSection>& sections);
    void DrawPlayers(const std::vector<Actor>& actors);
    void DrawCrowd(const StadiumPicture& picture);
    void DrawBalloon(Lighting lighting, float sway);
    void DrawClouds(const StadiumPicture& picture);
    void DrawSigns(const std::vector<Actor>& actors);
    void DrawMarks(const std::vector<StadiumPicture::Mark>& marks);
    void DrawShadows(const std::vector<Actor>& actors, Vec3 tint);
    void DrawVeils(std::vector<Actor> actors, const std::vector<StadiumPicture::Figure>& ghosts);
    void DrawSky(const HourLight& hour, std::optional<Vec3> greatSun);
    void DrawOnce(const engine::Mesh& mesh, DrawCall call);  // made anew each frame

    uint32_t m_generation = 0;  // of the device that all this was made for
    Shaders m_shaders;
    FigurePainter m_figures{16};  // rows of signs, enough for a match

    Park m_park;
    eDayTime m_time = eDayTime::Day;
    std::string m_parkName;
    float m_board = -1;
    std::array<StadiumPicture::Score, 2> m_scores;
    std::vector<StadiumPicture::Billboard> m_billboards;
    DeviceMesh m_solids, m_ground, m_hills, m_clouds, m_balloon, m_people, m_peg, m_parkSigns, m_heldBall, m_rosinBag;
    uint32_t m_crowd = 0, m_onceVertices = 0, m_onceIndices = 0;

    // Of this frame, or this shot.
    const StadiumSetting* m_setting = nullptr;
    int32_t m_shot = -1;
    std::string m_view;
    Vec3 m_light, m_forward;
    StadiumPicture::Eye m_eye;
    Matrix m_film;
    float m_aspect = 1;
    float m_nearest = 0.1f, m_pixels = 1;  // pixels of a metre that is a metre away
};
