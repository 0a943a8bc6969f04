#pragma once
// The register of the developer's tools, and ./play --tool. The tools themselves stand in Script/DevTools.
#include "Script/Game.h"

struct StartOptions;

struct ToolStart {
    enum class Scene {
        Match,     // against the computer
        Practice,  // a batting practice
        Tutorial,  // the tutorial match
        Test,      // the scene for trying things out, without a match
    };

    std::string_view name;
    Scene scene;
    void (*open)(std::string_view name);
    // For --matches: plays them without a window and answers the text to print. Files go to options.data.
    std::string (*playMatches)(std::shared_ptr<const Content> content, const StartOptions& options) = nullptr;

    static bool Register(ToolStart tool);
    static const std::vector<ToolStart>& All();  // sorted by name
    static const ToolStart* Find(std::string_view name);

    void EnterScene() const;  // steps the loop until the tool's scene runs
};

int ShowTool(std::shared_ptr<const Content> content, const StartOptions& options);  // answers the exit code
