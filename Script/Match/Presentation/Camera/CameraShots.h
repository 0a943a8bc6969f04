#pragma once
// How each camera step is filmed: the rows of Look/Cameras.tsv, which explains the columns.
#include <map>

#include "Script/Framework/eCameraStep.h"
#include "Script/Game.h"
#include "Script/Match/Presentation/Camera/CameraInfo.h"

// How a camera moves; CameraController has a function for each.
NAMED_ENUM(eMatchShot, Path = 0, Pitching, Batting, LookUp, Person, Trot, End, Field, Outfield, Foul, HomeRun, Steal,
           Base, Chase, User, Follow, HitterView, Player, Simulation, WinningRun, OnBase)
NAMED_ENUM(eCameraTarget, None = 0, Pitcher, Batter, Target, Winner)

struct CameraShot {
    std::string name;
    eMatchShot kind = eMatchShot::Field;
    Vec3 at, looksAt;
    std::optional<Vec3> to, looksTo;  // where the two paths end
    float seconds = 0;                // that the paths and the zoom take
    float degrees = 0;                // vertical field of view; 0: so that `metres` fill the height
    float zoomTo = 0, zoomDelay = 0;  // degrees, 0 for no zoom; seconds
    float metres = 0;
    float lag = 0;    // seconds by which the aim trails what it follows
    float orbit = 0;  // degrees round a base
    eCameraTarget follows = eCameraTarget::None;
    std::optional<CameraInfo> info;  // none: it doesn't travel after the ball
    bool mirrors = false;            // for left-handed batters
    std::string then, toggle;        // names of the shot after this one, and of the one that the camera button gives
};

class CameraShots {
public:
    static std::shared_ptr<const CameraShots> Get();  // of the running game

    // None when the table has no such row.
    const CameraShot* Of(eCameraStep step) const { return m_ofStep[static_cast<size_t>(step)]; }
    const CameraShot* Of(eSmallCameraStep step) const { return Named(NameOf(step)); }
    const CameraShot* Named(const std::string& name) const;

private:
    static std::shared_ptr<const CameraShots> Read(const Content& content);
    std::map<std::string, CameraShot> m_shots;
    std::array<const CameraShot*, static_cast<size_t>(eCameraStep::Max)> m_ofStep{};
};
