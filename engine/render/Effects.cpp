#include "engine/render/Effects.h"

#include "engine/render/Display.h"

namespace engine {

void Particles::Play() {
    m_playing = true;
    m_time = m_owed = 0;
    for (int i = 0; i < burst; ++i) Add();
}
void Particles::Stop() { m_playing = false; }

void Particles::OnEnable() {
    TheDisplay().overWorld.Add(Callback<Canvas&>(this, "Draw", [this](Canvas& canvas) { Draw(canvas); }));
    if (playOnEnable) Play();
}
void Particles::OnDisable() {
    TheDisplay().overWorld.RemoveOwner(this);
    m_playing = false;
    m_flying.clear();
}

void Particles::Add() {
    const float around = m_random.Between(0.0f, 360.0f), aside = m_random.Between(0.0f, spread);
    const Vec3 way = Place().Rotation() * (Quat::Euler(aside, around, 0) * Axis::Up) * speed;
    const Color color =
        colors.empty() ? Color{} : colors[static_cast<size_t>(m_random.Below(static_cast<int>(colors.size())))];
    m_flying.push_back({Place().Position(), way, 0, around, color});
}

void Particles::OnFrame() {
    const float step = Time().Delta();
    for (Particle& p : m_flying) {
        p.age += step;
        p.way.y -= gravity * step;
        p.at += p.way * step;
    }
    std::erase_if(m_flying, [this](const Particle& p) { return p.age >= life; });
    if (!m_playing) return;
    m_time += step;
    for (m_owed += rate * step; m_owed >= 1; m_owed -= 1) Add();
    if (m_time >= duration && !loop) m_playing = false;
}

void Particles::Draw(Canvas& canvas) {
    for (const Particle& p : m_flying) {
        Vec2 at;
        float scale = 0;
        if (!TheDisplay().ToScreen(p.at, at, &scale)) continue;
        const float size = startSize * scale;
        canvas.PushPlace(at, 1, p.turn + p.age * 180);
        canvas.FillRounded({-size / 2, -size * 0.35f, size, size * 0.7f}, size * 0.12f,
                           p.color.WithAlpha(p.color.a * Clamp01((life - p.age) * 4)));
        canvas.Pop();
    }
}

void Trail::OnEnable() {
    TheDisplay().overWorld.Add(Callback<Canvas&>(this, "Draw", [this](Canvas& canvas) { Draw(canvas); }));
}
void Trail::OnDisable() {
    TheDisplay().overWorld.RemoveOwner(this);
    Clear();
}

void Trail::OnLate() {
    for (Point& p : m_points) p.age += Time().Delta();
    std::erase_if(m_points, [this](const Point& p) { return p.age > time; });
    const Vec3 at = Place().Position();
    if (emitting && (m_points.empty() || !(m_points.back().at == at))) m_points.push_back({at, 0});
}

void Trail::Draw(Canvas& canvas) {
    std::vector<RibbonPoint> ribbon;
    for (const Point& p : m_points) {
        Vec2 at;
        float scale = 0;
        const float old = time > 0 ? p.age / time : 1;
        if (TheDisplay().ToScreen(p.at, at, &scale))
            ribbon.push_back({at, Mix(startWidth, endWidth, old) * scale / 2, Mix(startColor, endColor, old)});
    }
    canvas.Ribbon(ribbon);
}

}  // namespace engine

DESCRIBE(engine::Particles)
DESCRIBE(engine::Trail)
