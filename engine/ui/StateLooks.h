#pragma once
// Gives an object named looks, written in its template, so that code says "Ready" and knows no colours:
//
//   + StateLooks
//       looks =
//           Normal  sprite = Reward; Amount.color = Ink; Dot.active = false
//           Ready   sprite = Reward.Ready; Amount.color = Paper; Dot.active = true
//
// The first look must describe the object as the template leaves it. It is applied before any other, so the others
// list only what differs. A look may take several lines. `state = Ready` chooses the look to start with.
#include "engine/ui/Control.h"

namespace engine {

struct Outline;

struct StateLook : Record {
    std::string name, values;
    FIELDS(name, values)
};

class StateLooks : public Control {
public:
    std::vector<StateLook> looks;
    FIELDS_AFTER(Control, looks, m_state)

    void Set(std::string_view state);  // an unknown one is logged as an error
    bool Has(std::string_view state) const;
    bool Is(std::string_view state) const;
    void Apply(const StateLook& look, const Outline& origin);  // mistakes are logged with the origin's file and line

    void OnCreate() override;

private:
    std::string m_state;  // empty: the first
};

// Sets the look of an object that has one of that name; does nothing to others.
void SetLookIfAny(const SceneObject& object, std::string_view state);

}  // namespace engine
