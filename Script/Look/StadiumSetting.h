#pragma once

// What surrounds a shot: named views of the park, and the light of the hour.

#include <string>
#include <string_view>
#include <vector>

#include "Script/Look/StadiumView.h"

// A row of Look/Views.tsv.
struct StadiumSetting {
    std::string name;
    Vec3 at, looksAt;
    float degrees = 20;
    Vec3 light;                        // towards it; none: by the eye
    Vec3 sun{-0.085f, 0.066f, 0.99f};  // towards its disc
    float disc = 0;                    // its radius in radians; 0: by the hour
    Vec3 balloon{20, 33, 250};
    float balloonSize = 1;
    float board = 26;  // the scoreboard, degrees off the centre line
    std::vector<Vec3> clouds{{-430, 190, 190}, {-150, 265, 130}, {330, 230, 210}, {520, 140, 150}, {120, 290, 110}};
};
const StadiumSetting& SettingNamed(std::string_view name);  // a plain one for an unknown name

// The colours of an hour as the shaders take them.
struct HourLight {
    Vec3 light, shade, sky, bounce, rim, haze, zenith, horizon, glow, disc, shadow;
    float aside, above;  // of the light: degrees off the lens, and above the ground
    float radius;        // of the sun or moon, radians

    explicit HourLight(eDayTime time);
    Vec3 Towards(Quat eye) const;       // the light stands off the lens, on the third-base side
    Vec3 OnGround(Vec3 towards) const;  // what the ground's colours are multiplied by
};
