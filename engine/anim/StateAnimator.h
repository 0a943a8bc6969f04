#pragma once
// Shows one of several states; each state is a clip. Values that the game sets pick the state by a table.
#include "engine/anim/ClipPlayer.h"

namespace engine {

struct AnimatorRule : Record {
    std::string parameter;
    int value = 0;  // flags are 0 and 1
    std::string state;
    FIELDS(parameter, value, state)
};

class StateAnimator : public Component {
public:
    std::string first;  // shown when enabled
    std::vector<AnimatorRule> rules;
    FIELDS(first, rules)

    bool Play(std::string_view state);  // from its start; false when there is no such clip
    void Set(std::string_view parameter, int value);
    int Value(std::string_view parameter) const { return m_values.Get(std::string(parameter)); }
    const std::string& Current() const { return m_current; }
    float NormalizedTime() const;  // above 1 it has ended; runs on over loops
    float Length() const;

    void OnEnable() override;

private:
    ClipPlayer& Player() const;
    std::string m_current;
    OrderedMap<std::string, int> m_values;
};

}  // namespace engine
