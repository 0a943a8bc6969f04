#pragma once
// Scenes are content: Scenes/NAME.txt, in the form of templates, with any number of top objects.
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Routine.h"

namespace engine {

class SceneObject;

class Scenes {
public:
    // They end in a later frame; as failed when there is no such scene, and then nothing changes.
    Operation Load(std::string_view name);  // in place of all that isn't kept
    Operation Add(std::string_view name);

    void Keep(SceneObject& object);                         // with all below it: survives loads
    const std::string& Active() const { return m_active; }  // the one loaded last, not added
    bool Has(std::string_view name) const;
    std::vector<std::string> Names() const;

private:
    static Routine<> Bring(std::string name, bool add, Operation operation);
    std::string m_active;
};

Scenes& TheScenes();

}  // namespace engine
