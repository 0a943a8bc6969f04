#pragma once
// The one text form of templates, scenes and settings: a line, and the deeper lines that belong to it. Blank lines and
// lines that start with # say nothing.
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class SceneObject;
class Component;
class TypeInfo;
struct Field;
struct ValueType;

struct Outline {
    std::string text;  // without the blanks around it
    std::vector<Outline> deeper;

    // "name = value" in two; the deeper lines go on with the value.
    bool IsField() const { return text.find('=') != std::string::npos; }
    std::string_view Name() const;
    std::string_view Value() const;
};
std::vector<Outline> ReadOutline(std::string_view text);

// Where the names in a component's values lead: the nearest object of the tree, seen from the component's own.
struct ValueScope {
    Component* owner = nullptr;
    const std::vector<SceneObject*>* roots = nullptr;  // of a scene; else the owner's tree
    SceneObject* Find(std::string_view nameOrPath) const;
};

// Values as people write them:
//   true   12   0.5   Loop   0 1.5 0 (also the angles of a turn)   f9b934   f9b934 0.5   Sun (a role of Theme.h)
//   any text, in "quotes" where blanks around it or line breaks (\n) count
//   lists   apart by semicolons, or one item a deeper line; maps: name, then value; records: their fields in order
//   handles the name or path of an object: Title, Panel/Start
//   methods OnClose   Screen.OnClick_Start   Screen.OnTab(Shop)   Screen.OnMute(Switch.value)
// False, with what could be read in place, for a value that the type can't take.
bool ReadValue(const ValueType& type, void* to, const Outline& field, const ValueScope& scope = {});

// By its name, with or without "m_".
const Field* FieldInText(const TypeInfo& type, std::string_view name);
// Fields that the lines name; the rest stays. Complaints name the source.
void ReadFields(const TypeInfo& type, void* record, const std::vector<Outline>& lines, const std::string& source,
                const ValueScope& scope = {});

}  // namespace engine
