#pragma once
// A camera renders the objects of its layers. Looks along its object's +z.
#include "engine/render/Matrix.h"
#include "engine/scene/Component.h"

namespace engine {

class Camera : public Component {
public:
    float fov = 60;  // vertical, degrees
    bool orthographic = false;
    float orthographicSize = 5;  // half of the height that is seen
    float nearest = 0.3f, farthest = 1000;
    float depth = 0;  // lower ones film first
    LayerSet layers = AllLayers;
    Color clear{0, 0, 0, 1};
    FIELDS(fov, orthographic, orthographicSize, nearest, farthest, depth, clear)

    Matrix ViewMatrix() const { return Matrix::View(Place().Position(), Place().Rotation()); }
    Matrix Projection() const;
    void RenderInto();  // what the device draws into just now

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
