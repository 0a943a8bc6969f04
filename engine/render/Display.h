#pragma once
// The output surface of one running game. Without a graphics device it has a size and renders nothing.
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/render/Canvas.h"
#include "engine/render/Device.h"
#include "engine/render/Matrix.h"
#include "engine/render/ScreenPass.h"

namespace engine {

class Camera;
class Renderer;

class Display {
public:
    Display();
    ~Display();

    int Width() const { return m_width; }  // pixels
    int Height() const { return m_height; }
    // The width in units of a screen 720 high.
    float Across() const { return Canvas::Height * static_cast<float>(m_width) / static_cast<float>(m_height); }
    float PixelsPerUnit() const { return static_cast<float>(m_height) / Canvas::Height; }
    float Aspect() const { return static_cast<float>(m_width) / static_cast<float>(m_height); }
    Rect SafeArea() const { return m_safe; }  // in units: outside of it the device has its cut-outs

    // What takes part in a frame, in this order. The first draws solids with the device, the others flat.
    Event<> world;
    Event<Canvas&> overWorld, screens;

    ScreenEffects effects;  // left out where the processor draws, except for pictures

    // What the world's picture was filmed with, set by whoever films it: flat things find their place over it.
    Matrix eye;
    bool ToScreen(Vec3 world, Vec2& units, float* unitsPerMetre = nullptr) const;  // false: behind the eye

    Device& GetDevice() { return *m_device; }
    bool Draws() const { return m_device->Draws(); }
    bool keepSmooth = false;  // edges stay smooth, however long a frame takes: for pictures
    // `show` brings the finished frame to the window.
    void Attach(std::unique_ptr<Device> device, std::function<void()> show);
    void Detach();  // before the device's context ends
    void Resize(int width, int height);
    std::shared_ptr<Texture> Picture();  // what the last frame shows; empty without a device
    // Changes with the device: what was made for the old one is gone.
    uint32_t Generation() const { return m_generation; }

    // Listed by themselves while they are active.
    std::vector<Camera*> cameras;
    std::vector<Renderer*> renderers;

private:
    void Draw();
    void Weigh(double seconds);

    std::unique_ptr<Device> m_device;
    std::unique_ptr<Canvas> m_canvas;
    std::function<void()> m_show;
    ScreenPass m_pass;
    int m_width = 1280, m_height = 720;
    Rect m_safe{0, 0, 1280, 720};
    uint32_t m_scene = 0, m_generation = 1;
    int m_sceneWidth = 0, m_sceneHeight = 0;
    enum class Finish { Smooth, Plain, Coarse } m_finish = Finish::Smooth;  // of the world's picture
    float m_cost = 0;  // of a frame, seconds, where the processor draws
};

Display& TheDisplay();
inline Device& TheDevice() { return TheDisplay().GetDevice(); }

}  // namespace engine
