#pragma once
// A sphere with which a tool marks a point. In a match it is drawn as a ring on the ground below it.
#include "Script/Game.h"
#include "engine/scene/Component.h"

class MarkerSphere : public Component {
public:
    static SceneObject* Create(std::string_view name, Vec3 at = {});
    static void Remove(SceneObject* marker);  // may be none

    int Order() const override { return -4; }  // after MatchPicture has filled the picture, before it is drawn
    void OnLate() override;
};
