#pragma once
// The text format of templates, scenes and settings: a tree of lines, indented by four blanks a level. Blank lines and
// lines that start with # are ignored. " | " outside quotes puts several lines on one:
//
//   Title | at = 0 20 | text = Hello      is "Title" with two deeper lines
//   at = 0 20 | text = Hello              is two lines of the same level, since the first is a value
#include <memory>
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
    std::shared_ptr<const std::string> file;
    int line = 0;  // from 1

    // "name = value" in two; the deeper lines go on with the value.
    bool IsField() const { return text.find('=') != std::string::npos; }
    std::string_view Name() const;
    std::string_view Value() const;
    void Complain(std::string_view mistake) const;  // logs "file:line: mistake" as an error, once in a running game
};
std::vector<Outline> ReadOutline(std::string_view text, std::string_view file);

// Resolves the object names in a component's values: the nearest object of that name, seen from the component's own.
struct ValueScope {
    Component* owner = nullptr;
    const std::vector<SceneObject*>* roots = nullptr;  // of a scene; else the owner's tree
    SceneObject* Find(std::string_view nameOrPath) const;
};

// Values as people write them:
//   true   12   0.5   Loop   0 1.5 0 (also the angles of a turn)   f9b934   f9b934 0.5   Sun (a role of Theme.h)
//   any text, in "quotes" where blanks around it or line breaks (\n) count
//   lists   apart by semicolons, or one item a deeper line; maps: name, then value; records: their fields in order
//   handles the name or path of an object: Title, Panel/Start; none
//   optional values: - for none
//   methods OnClose   Screen.OnClick_Start   Screen.OnTab(Shop)   Screen.OnMute(Switch.value)
// False, with what could be read in place, for a value that the type can't take.
bool ReadValue(const ValueType& type, void* to, const Outline& field, const ValueScope& scope = {});

// By its name, with or without "m_".
const Field* FieldInText(const TypeInfo& type, std::string_view name);
// Sets the field that the line names. An unknown field or an unfit value is logged with file and line.
void ReadField(const TypeInfo& type, void* record, const Outline& line, const ValueScope& scope = {});

}  // namespace engine
