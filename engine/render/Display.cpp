#include "engine/render/Display.h"

#include "engine/render/Camera.h"
#include "engine/scene/Loop.h"

namespace engine {

Display& TheDisplay() { return Runtime::Current().Service<Display>(); }

Display::Display() : m_device(MakeNullDevice()), m_canvas(std::make_unique<Canvas>(*m_device)) {
    TheLoop().draw.Add(Callback<>(nullptr, "Display", [this] { Draw(); }));
}

Display::~Display() { Detach(); }

void Display::Attach(std::unique_ptr<Device> device, std::function<void()> show) {
    m_canvas.reset();
    m_device = std::move(device);
    m_canvas = std::make_unique<Canvas>(*m_device);
    m_show = std::move(show);
    m_pass = {};
    m_scene = 0;
    m_finish = Finish::Smooth;
    m_cost = 0;
    ++m_generation;
}

void Display::Detach() {
    if (m_scene) m_device->FreeTarget(m_scene);
    Attach(MakeNullDevice(), {});
}

void Display::Resize(int width, int height) {
    if (width <= 0 || height <= 0) return;
    m_width = width;
    m_height = height;
    m_safe = {0, 0, Across(), Canvas::Height};
}

void Display::Draw() {
    if (!Draws()) return;
    const double start = Clock::Real();
    const bool coarse = m_finish == Finish::Coarse;  // three quarters of the points each way
    const int width = coarse ? m_width * 3 / 4 : m_width, height = coarse ? m_height * 3 / 4 : m_height;
    const bool filmed = !cameras.empty();
    const bool hasWorld = !world.Empty() || (filmed && !renderers.empty());
    if (hasWorld) {
        if (!m_scene || m_sceneWidth != width || m_sceneHeight != height) {
            if (m_scene) m_device->FreeTarget(m_scene);
            m_scene = m_device->MakeTarget(width, height, m_finish == Finish::Smooth);
            m_sceneWidth = width;
            m_sceneHeight = height;
        }
        constexpr Color Black{0, 0, 0, 1};
        m_device->Begin(0, m_width, m_height, &Black);  // also what the window has above the picture
        const Color background = filmed ? cameras.front()->clear : Color{0, 0, 0, 1};
        m_device->Begin(m_scene, width, height, world.Empty() ? &background : nullptr);
        world.RaiseEach(LogException);
        for (Camera* camera : cameras) camera->RenderInto();
        const bool passes = effects.Any() && (!m_device->Slow() || keepSmooth);
        m_device->End(m_scene, passes ? 0 : m_width, m_height);
        m_device->Begin(0, m_width, m_height, nullptr);
        if (passes) m_pass.Draw(*m_device, m_device->TextureOf(m_scene), effects, Aspect(), Time().FrameNow());
    } else {
        const Color ink = filmed ? cameras.front()->clear : Color{0, 0, 0, 1};
        m_device->Begin(0, m_width, m_height, &ink);
    }
    m_canvas->Begin(m_width, m_height);
    overWorld.RaiseEach(LogException, *m_canvas);
    screens.RaiseEach(LogException, *m_canvas);
    m_canvas->End();
    if (hasWorld && m_device->Slow() && !coarse && !keepSmooth) {
        m_device->Finish();
        Weigh(Clock::Real() - start);
    }
    if (m_show) m_show();
}

// Smooth edges cost a processor half of its time: where it can't keep up, play comes first. Where that isn't enough,
// the world is drawn with fewer points; what lies over it stays sharp.
void Display::Weigh(double seconds) {
    constexpr float most = 0.012f, settle = 0.02f;
    m_cost += (static_cast<float>(seconds) - m_cost) * settle;
    if (m_cost < most) return;
    m_finish = m_finish == Finish::Smooth ? Finish::Plain : Finish::Coarse;
    m_cost = 0;
    if (m_scene) m_device->FreeTarget(m_scene);
    m_scene = 0;
}

bool Display::ToScreen(Vec3 world, Vec2& units, float* unitsPerMetre) const {
    const Vec4 p = eye * Vec4{world.x, world.y, world.z, 1};
    if (p.w <= 1e-4f) return false;
    units = {(p.x / p.w + 1) / 2 * Across(), (1 - p.y / p.w) / 2 * Canvas::Height};
    if (unitsPerMetre) *unitsPerMetre = Vec3{eye.m[1], eye.m[5], eye.m[9]}.Length() / p.w * Canvas::Height / 2;
    return true;
}

std::shared_ptr<Texture> Display::Picture() {
    auto picture = std::make_shared<Texture>(m_width, m_height);
    if (Draws()) {
        picture->rgba = m_device->Read(0, m_width, m_height);
        for (size_t i = 3; i < picture->rgba.size(); i += 4) picture->rgba[i] = std::byte{255};
    }
    return picture;
}

}  // namespace engine
