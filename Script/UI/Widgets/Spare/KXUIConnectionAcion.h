#pragma once
// Plays the tweens below it group by group, in the order of their group numbers.
#include "engine/ui/Control.h"

namespace engine {
class Tween;
}  // namespace engine

class KXUIConnectionAcion : public Control {
public:
    bool bLoop = false;
    FIELDS_AFTER(Control, bLoop)
    METHODS(ActionStart)

    void ActionStart();
    void OnStart() override { Collect(); }

private:
    void Collect();
    void RunAction();
    void EndAction();

    std::vector<std::vector<Ref<Tween>>> m_groups;
    size_t m_iIndex = 0;  // of the group that plays next
};
