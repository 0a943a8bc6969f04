#pragma once
// Templates and scenes: trees of named objects with components and values, as text (Outline.h has lines and values).
//
//   Body                            an object
//       layer = Player              its own values: layer, at (two or three numbers), turn, scale, active
//       + ClipPlayer                a component, by the name of its type
//           drive = Tick            its fields; `enabled = false` starts it disabled
//       Bip01                       a child
//       Shadow : Parts/Shadow       a child that starts as a copy of another template. The lines below it change the
//           at = 0 0.01 0           copy: they continue the children and components that it has, and add others
//
// Short forms, so that a widget takes one line:
//
//   Close : UI/Menu/Button | at = 170 -164 | size = 240 64 | Caption.text = Common_BT_OK | onClick = OnClick_Close
//
//   onClick = ...                   Any other value goes to the one component that has the field. Where two have it,
//                                   write `Button.target = ...`. `size` sets width and height.
//   Caption.text = ...              A value of an object further down, by its name or path.
//   Sheet/Body                      In place of a child's name: continues an object further down.
//   Main : UI/Menu/Tile             With the name of a child that the copy has: replaces that child.
//   + PriceButton : Button          A derived class in place of the copy's component; it keeps that one's values.
//
// A handle names an object of the same tree: `title = Panel/Title`. A handle of the game's classes that the template
// doesn't set takes the nearest object below that is named like the field ("m_" and letter case aside). A list takes
// the children of that object, and a record looks for its own handles below it. `title = none` leaves a handle empty.
#include <functional>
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
        const TypeInfo* type;
        Outline line;                                        // that added the component; `deeper` holds its values
        const Outline* Value(std::string_view field) const;  // none: the template doesn't set it
    };
    struct Node {
        std::string name;
        std::vector<Outline> fields;  // the object's own values
        std::vector<Part> parts;
        std::vector<Node> children;
    };
    std::vector<Node> nodes;  // one; in a scene several

    // Makes all objects; without a parent they stand in the scene. They wake together: first all values are set, then
    // every OnCreate runs, then every OnEnable.
    std::vector<SceneObject*> Build(SceneObject* parent, std::string_view nameEnd) const;
    // Makes the objects without waking them, hands each component to `inspect` and destroys them again. Mistakes are
    // logged as errors with file and line.
    void Check(const std::function<void(Component&, const Part&)>& inspect = {}) const;
};

// A copy, named like the template or object with "(Clone)" at the end; its handles mean its own objects. None of none.
SceneObject* Instantiate(const Template& from, SceneObject* parent = nullptr);
SceneObject* Instantiate(const std::shared_ptr<const Template>& from, SceneObject* parent = nullptr);
SceneObject* Instantiate(const SceneObject& from, SceneObject* parent = nullptr);

}  // namespace engine
