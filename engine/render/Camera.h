#pragma once
// A camera renders the objects of its layers. Looks along its object's +z.
#include <memory>

#include "engine/render/Matrix.h"
#include "engine/render/Texture.h"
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
    Rect pixelRect;                   // part of the picture; empty: all of it
    std::shared_ptr<Texture> target;  // none: the window
    FIELDS(fov, orthographic, orthographicSize, nearest, farthest, depth, clear)

    float Aspect() const;
    Matrix ViewMatrix() const { return Matrix::View(Place().Position(), Place().Rotation()); }
    Matrix Projection() const;
    void Render();      // now, into its target: headless that stays as it is
    void RenderInto();  // what the device draws into just now

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
