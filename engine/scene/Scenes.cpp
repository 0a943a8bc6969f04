/*
 * Finds scene files and builds their objects in a routine: Load and Add return at once, with an
 * Operation whose state the routine shares and marks as finished or failed.
 */
#include "engine/scene/Scenes.h"

#include "engine/base/Log.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace engine {

Scenes& TheScenes() { return Runtime::Current().Service<Scenes>(); }

namespace {
std::string FileOf(std::string_view name) { return "Scenes/" + std::string(name) + ".txt"; }
}  // namespace

bool Scenes::Has(std::string_view name) const { return Runtime::Current().GetContent().Has(FileOf(name)); }

std::vector<std::string> Scenes::Names() const {
    std::vector<std::string> names;
    // The stem drops folder and ending: Scenes/Title.txt becomes Title.
    for (const std::string& file : Runtime::Current().GetContent().List("Scenes"))
        names.push_back(std::filesystem::path(file).stem().string());
    return names;
}

void Scenes::Keep(SceneObject& object) { TheWorld().Keep(object); }

Operation Scenes::Load(std::string_view name) {
    Operation operation;
    Run(Bring(std::string(name), false, operation));
    return operation;
}
Operation Scenes::Add(std::string_view name) {
    Operation operation;
    Run(Bring(std::string(name), true, operation));
    return operation;
}

Routine<> Scenes::Bring(std::string name, bool add, Operation operation) {
    // The caller goes on first, so an object that calls Load isn't destroyed inside its own call.
    co_await NextFrame();
    auto file = ReadContent(FileOf(name));
    // Read before the world is touched, so that a failure here has nothing to undo.
    auto scene = file ? Template::Read(FileOf(name), AsText(*file)) : nullptr;
    if (!scene) {
        LogError("There is no scene " + name);
        operation.Finish(true);
        co_return;
    }
    World& world = TheWorld();
    Scenes& scenes = TheScenes();
    if (!add) {
        // Objects with an empty scene name are the kept ones and stay.
        world.DestroyAll([](const SceneObject& o) { return !o.Scene().empty(); });
        scenes.m_active = name;
    }
    std::string before = std::exchange(world.loadingScene, name);
    scene->Build(nullptr, "");
    if (add) world.loadingScene = before;  // what play makes belongs to the scene loaded last
    operation.Finish();
}

}  // namespace engine
