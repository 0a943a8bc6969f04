#pragma once
// Named movements that content sets up on an object, and the paths that they follow.
// Screens that are free to choose use engine/ui/Tween.h.
#include <string>
#include <vector>

#include "engine/anim/Curve.h"
#include "engine/scene/Component.h"

namespace engine {

// A smooth line through its nodes, at an even pace.
class TweenPath : public Component {
public:
    std::string name;
    std::vector<Vec3> nodes;
    FIELDS(name, nodes)

    Vec3 At(float part) const;  // 0 to 1; the origin without nodes
    float Length() const;       // of the straight lines between the nodes
};

// Plays on its own object. What it does stands in its values, texts by name:
//   time, delay     seconds; 1 and 0 when left out
//   ease            a kind of EaseKind, or OutBack, which shoots over its aim a little
//   from, to        three numbers; from is where the object stands when left out
//   path            the name of a TweenPath on an object around it
//   loop            true: starts again at its end
//   onStart, onStartText, onComplete, onCompleteText
//                   methods of its object's components, or "Name.Method" on an object around it, and what they get
class TweenEvent : public Component {
public:
    NAMED_ENUM(What, Scale = 0, Move, Turn)  // of the place in its parent

    std::string name;
    What what = What::Scale;
    OrderedMap<std::string, std::string> values;
    FIELDS(name, what, values)

    void Play();  // from its start
    void Stop();  // where it stands
    bool Playing() const { return m_playing; }
    float Number(std::string_view value, float otherwise) const;

    void OnFrame() override;
    void OnDisable() override { Stop(); }

private:
    void Begin();
    void Show(float part);
    void Tell(const char* method, const char* text);
    SceneObject* Around(std::string_view name) const;

    bool m_playing = false, m_begun = false;
    float m_passed = 0, m_time = 1, m_delay = 0;
    Vec3 m_from, m_to;
    Ref<TweenPath> m_path;
};

// The object's tween event of that name that is enabled; none when the object is missing or hidden.
TweenEvent* FindTween(const SceneObject* object, std::string_view name);

}  // namespace engine
