#pragma once
// How each step of the match is filmed: the rows of Look/Cameras.tsv.
#include "Script/Framework/eCameraStep.h"
#include "Script/Game.h"

NAMED_ENUM(eMatchShot, Wide = 0, Pitching, Pitcher, Batter, Field, Fly, HomeRun, Trot, End, Batting, LookUp, Runner,
           Steal, Base)
NAMED_ENUM(eCameraTarget, None = 0, Side, Pitcher, Batter, Target, Winner)

struct CameraShot {
    int iRow = 0;  // steps of one row are one shot
    eMatchShot eShot = eMatchShot::Field;
    Vec3 vStartPos, vLookPos;  // vLookPos: beside whom it follows
    float fStartFOV = 0;       // vertical, degrees; 0: so that fMetres fill the height
    float fMetres = 0;
    float fLag = 0;    // seconds that it lies behind what starts to move
    float fDrift = 0;  // metres to the right in a second; round a base: the degrees that it turns
    eCameraTarget eFollows = eCameraTarget::None;
    bool bMirrors = false;  // for left-handed batters
};

class CameraShots {
public:
    static std::shared_ptr<const CameraShots> Get();  // of the running game
    const CameraShot& Of(eCameraStep eStep) const { return m_listShot[static_cast<size_t>(eStep)]; }

private:
    static std::shared_ptr<const CameraShots> Read(const Content& content);
    std::array<CameraShot, static_cast<size_t>(eCameraStep::Max)> m_listShot;
};
