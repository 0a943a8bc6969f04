#pragma once
// An effect that is seen: the object stands where it plays, the look says what flies there.
#include "Script/Match/Presentation/Effects/EffectLook.h"

struct OnEffectEvent;

class EffectShow : public Component {
public:
    static constexpr std::string_view Template = "Effect";  // all effects are copies of this one

    // One that ends by itself, for what only the picture has. None without a picture.
    static EffectShow* Play(std::string_view look, Vec3 at, float scale = 1);
    static void End(std::string_view look);  // those that Play has begun
    static const std::vector<EffectShow*>& Shown();

    void Begin(const EffectLook* look, bool inWorld, bool loops = false);
    const EffectLook* Look() const { return m_look; }
    bool IsOnScreen() const { return !m_inWorld; }  // it stands under a screen's object
    float Age() const { return m_age; }             // seconds
    uint32_t Seed() const { return m_seed; }
    bool Loops() const { return m_loops; }                                      // until somebody ends it
    Vec3 PlaceBefore(float seconds) const;                                      // where it was, up to a second ago
    const std::vector<Ref<SceneObject>>& Targets() const { return m_targets; }  // whom it has spread to

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    FIELDS()

private:
    struct Visit {
        float age;
        Vec3 at;
    };
    void OnSpread(const OnEffectEvent& event);

    std::vector<Visit> m_path;
    std::vector<Ref<SceneObject>> m_targets;
    const EffectLook* m_look = nullptr;
    float m_age = 0;
    uint32_t m_seed = 0;
    bool m_inWorld = true, m_loops = false, m_endsItself = false;
};
