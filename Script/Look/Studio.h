#pragma once

// Films toys, props and park models into a picture that a canvas is painting aside: each through a camera of
// Look/Shots.tsv, into its own rectangle, over what was painted before.

#include "engine/render/Canvas.h"

#include "Script/Look/FigurePainter.h"
#include "Script/Look/ParkModel.h"
#include "Script/Look/Props.h"

class Studio {
public:
    struct Take {
        Canvas& canvas;
        std::string_view shot;            // a row of Look/Shots.tsv
        Rect frame;                       // on the canvas; what the camera sees beyond it is drawn too
        std::optional<Color> silhouette;  // everything in this one colour
    };
    struct Toy {
        FigureLook look;
        Skeleton skeleton;
        Matrix place;  // unturned he faces the camera
        bool holdsBall = false;
    };

    void Film(const Take& take, const Toy& toy);
    void Film(const Take& take, const PropOrder& prop, float turnDegrees);
    void Film(const Take& take, const ParkModelOrder& park);

private:
    void Begin(const Take& take);
    void Draw(const Mesh& mesh);

    FigurePainter m_painter{4};  // few rows of signs: their sheet is made while a screen opens
};

Studio& TheStudio();
