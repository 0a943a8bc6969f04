#pragma once
// A place for an advert on the outfield wall. The turn of its object about the vertical is its direction from home
// plate; 0 is centre field.
#include "Script/Game.h"
#include "engine/scene/Component.h"

namespace Platform {

class Billboard : public Component {
public:
    float Degrees() const;

    std::string text;  // what is painted there; empty: the wall stays bare
    FIELDS(text)
};

}  // namespace Platform
