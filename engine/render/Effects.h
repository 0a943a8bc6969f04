#pragma once
// Small flat things that fly over the world's picture: particles, and the trail that an object leaves.
#include <vector>

#include "engine/base/Random.h"
#include "engine/render/Canvas.h"
#include "engine/scene/Component.h"

namespace engine {

class Particles : public Component {
public:
    float duration = 1, life = 1;  // seconds: of the source, of one particle
    bool loop = false, playOnEnable = true;
    int burst = 0;                 // at the start
    float rate = 10;               // a second
    float startSize = 0.1f;        // metres
    float speed = 2, spread = 30;  // metres a second upwards; degrees to the sides
    float gravity = 0;             // metres a second squared, down
    std::vector<Color> colors;     // each particle takes one
    FIELDS(duration, life, loop, playOnEnable, burst, rate, startSize, speed, spread, gravity, colors)

    void Play();
    void Stop();  // what flies ends in its own time
    bool Playing() const { return m_playing || !m_flying.empty(); }

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    struct Particle {
        Vec3 at, way;
        float age, turn;
        Color color;
    };
    void Add();
    void Draw(Canvas& canvas);
    std::vector<Particle> m_flying;
    float m_time = 0, m_owed = 0;
    bool m_playing = false;
    Random m_random{1};  // its own: what only shows draws from no common dice
};

class Trail : public Component {
public:
    float time = 0.5f;                      // seconds that a point stays
    float startWidth = 0.1f, endWidth = 0;  // metres
    Color startColor, endColor;
    bool emitting = true;
    FIELDS(time, startWidth, endWidth, startColor, endColor, emitting)

    void Clear() { m_points.clear(); }
    size_t Count() const { return m_points.size(); }

    void OnEnable() override;
    void OnDisable() override;
    void OnLate() override;

private:
    struct Point {
        Vec3 at;
        float age;
    };
    void Draw(Canvas& canvas);
    std::vector<Point> m_points;  // the newest last
};

}  // namespace engine
