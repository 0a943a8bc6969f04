#pragma once
// The 2D interface of one running game: its root, its camera, and the drawing of all panels.
#include <vector>

#include "engine/render/Camera.h"

namespace engine {

class Button;
class Canvas;
class Panel;
class Widget;

// The parent of all screens. Scales them so that the screen is 2 world units high.
class UiRoot : public Component {
public:
    int manualWidth = 1280, manualHeight = 720;
    FIELDS(manualWidth, manualHeight)

    float ActiveHeight() const;  // of the screen, in units
    Vec2 ScreenSize() const;     // in units
    void UpdateScale();

    void OnCreate() override { UpdateScale(); }
    void OnFrame() override;  // stretches the screens when the window changes its shape

private:
    Vec2 m_stretchedFor;
};
Vec2 ScreenSize(const SceneObject& object);    // in the units of its root
float ScreenScale(const SceneObject& object);  // units of its root to one of the display's

// The camera of the screens. Its flags switch each kind of input on or off.
class UiCamera : public Camera {
public:
    bool mouse = true, touch = true, keyboard = true, controller = true;
    bool multiTouch = false;
    FIELDS_AFTER(Camera, mouse, touch, keyboard, controller, multiTouch)

    UiCamera();
    void SetInput(bool on) { mouse = touch = keyboard = controller = on; }
    void OnEnable() override;
    void OnDisable() override;
};

class Ui {
public:
    Ui();

    std::vector<Panel*> panels;       // enabled ones
    std::vector<Ref<Panel>> leaving;  // hidden ones that are still drawn while they fade out; they take no touches
    std::vector<UiCamera*> cameras;   // enabled ones
    std::vector<Widget*> anchored;    // their anchors are applied every frame
    Ref<Button> clicking;             // the button whose click handlers are running
    double seconds = 0;               // the screens' own clock, which goes on while the game is paused
    float soundVolume = 1;            // of clicks
    struct {
        float momentum = 0, dampen = 0, stop = 0;
    } scrolling;  // values other than 0 override those of every scroll view

    std::vector<Panel*> InOrder() const;    // as they are drawn: by depth, then by creation
    UiCamera* CameraOf(Layer layer) const;  // the camera that draws the layer
    Vec3 ToWorld(Vec2 pixels) const;        // from the lower left of the picture
    Vec2 ToPixels(Vec3 world) const;
    SceneObject& Top();  // where screens stand: the root's object, made when there is none

private:
    void Draw(Canvas& canvas) const;
    void DrawPanel(Canvas& canvas, const Panel& panel) const;
};

Ui& TheUi();

}  // namespace engine
