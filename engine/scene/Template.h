#pragma once
// Templates and scenes: trees of named objects with components and values, as text.
//
//   Body                            an object
//       layer = Player              its own values: layer, at, turn, scale, active
//       at = 0 1.5 0
//       + ClipPlayer                a component, by the name of its type
//           drive = Tick            its fields; `enabled = false` starts it disabled
//       Bip01                       a child
//       Shadow : Parts/Shadow       a child that starts as a copy of another template; the lines below it change the
//           at = 0 0.01 0           copy: known children and components are gone on with, others are added
//
// A handle names an object of the same tree: `title = Panel/Title`. Values are written as Outline.h shows.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Assets.h"
#include "engine/scene/Outline.h"

namespace engine {

class SceneObject;

class Template {
public:
    // Templates/PATH.txt, or one of several in the file of their folder: "Player/Bat" may be in Templates/Player.txt.
    static std::shared_ptr<const Template> FromContent(std::string_view path);  // none, with one log line, when missing
    static bool HasContent(std::string_view path);
    static std::shared_ptr<const Template> Read(const std::string& path, std::string_view text);  // all top objects

    struct Part {
        std::string type;
        std::vector<Outline> fields;
    };
    struct Node {
        std::string name;
        std::vector<Outline> fields;
        std::vector<Part> parts;
        std::vector<Node> children;
    };
    std::string path;         // of its file
    std::vector<Node> nodes;  // one; in a scene several

    // Makes all objects; those with `parent` none stand in the scene. They wake together: first all values, then every
    // OnCreate, then every OnEnable.
    std::vector<SceneObject*> Build(SceneObject* parent, std::string_view nameEnd) const;
    void Check() const;  // builds it asleep and lets it go: the log then names what is wrong
};

// A copy, named like the template or object with "(Clone)" at the end; its handles mean its own objects. None of none.
SceneObject* Instantiate(const Template& from, SceneObject* parent = nullptr);
SceneObject* Instantiate(const std::shared_ptr<const Template>& from, SceneObject* parent = nullptr);
SceneObject* Instantiate(const SceneObject& from, SceneObject* parent = nullptr);

}  // namespace engine
