// Turns a template's text into nodes: copies its bases and gives each value to the object or component that has it.
#include <algorithm>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/scene/Template.h"

namespace engine {

namespace {

using Node = Template::Node;
using Part = Template::Part;

constexpr int MostLevels = 16;  // of templates that start from others
constexpr std::string_view OwnValues[] = {"layer", "active", "at", "turn", "scale"};

std::string_view WithoutPrefix(std::string_view field) { return field.substr(field.starts_with("m_") ? 2 : 0); }

std::string_view NameIn(const Outline& line) {
    std::string_view name = Trim(std::string_view(line.text).substr(0, line.text.find(" : ")));
    return name.size() > 1 && name.front() == '"' && name.back() == '"' ? name.substr(1, name.size() - 2) : name;
}
std::string_view BaseIn(const Outline& line) {
    const size_t colon = line.text.find(" : ");
    return colon == std::string::npos ? std::string_view() : Trim(std::string_view(line.text).substr(colon + 3));
}

// By its full name, or by the last part of it.
const TypeInfo* ComponentType(std::string_view name) {
    if (const TypeInfo* type = FindType(name); type && type->attach) return type;
    static const std::unordered_map<std::string, const TypeInfo*> byShortName = [] {
        std::unordered_map<std::string, const TypeInfo*> types;
        for (const TypeInfo* type : AllTypes())
            if (type->attach) types.emplace(type->name.substr(type->name.rfind('.') + 1), type);
        return types;
    }();
    const auto found = byShortName.find(std::string(name));
    return found == byShortName.end() ? nullptr : found->second;
}

Part* PartOf(Node& node, const TypeInfo* type) {
    const auto found = std::find_if(node.parts.begin(), node.parts.end(), [&](auto& p) { return p.type == type; });
    return found == node.parts.end() ? nullptr : &*found;
}
Node* ChildOf(Node& node, std::string_view name) {
    const auto found =
        std::find_if(node.children.begin(), node.children.end(), [&](auto& c) { return c.name == name; });
    return found == node.children.end() ? nullptr : &*found;
}
// Each step of the path is the nearest object of that name below the one before.
Node* Below(Node& top, std::string_view path) {
    const size_t slash = path.find('/');
    std::vector<Node*> queue{&top};
    for (size_t i = 0; i < queue.size(); ++i) {
        if (Node* found = ChildOf(*queue[i], path.substr(0, slash)))
            return slash == path.npos ? found : Below(*found, path.substr(slash + 1));
        for (Node& child : queue[i]->children) queue.push_back(&child);
    }
    return nullptr;
}

// ---- values

void Set(std::vector<Outline>& values, Outline value) {
    const auto known = std::find_if(values.begin(), values.end(), [&](const Outline& v) {
        return WithoutPrefix(v.Name()) == WithoutPrefix(value.Name());
    });
    if (known == values.end()) {
        values.push_back(std::move(value));
    } else {
        *known = std::move(value);
    }
}
Outline Rewritten(Outline line, std::string_view name, std::string_view value) {
    line.text = Format("{0} = {1}", name, value);
    return line;
}

void SetOnPart(Part& part, const Outline& line) {
    const auto numbers = Split(line.Value(), ' ');
    if (line.Name() == "size" && FieldInText(*part.type, "width") && numbers.size() == 2) {
        Set(part.line.deeper, Rewritten(line, "width", numbers[0]));
        Set(part.line.deeper, Rewritten(line, "height", numbers[1]));
    } else {
        Set(part.line.deeper, line);
    }
}

std::vector<Part*> PartsWith(Node& node, std::string_view field) {
    std::vector<Part*> parts;
    for (Part& part : node.parts)
        if (FieldInText(*part.type, field)) parts.push_back(&part);
    return parts;
}

void SetOnObject(Node& node, const Outline& line) {
    const std::string_view name = line.Name();
    if (const size_t dot = name.rfind('.'); dot != name.npos) {
        const std::string_view target = name.substr(0, dot);
        const Outline value = Rewritten(line, name.substr(dot + 1), line.Value());
        if (Part* part = PartOf(node, ComponentType(target))) return SetOnPart(*part, value);
        if (Node* below = Below(node, target)) return SetOnObject(*below, value);
        return line.Complain(Format("{0} has no child or component {1}", node.name, target));
    }
    if (std::find(std::begin(OwnValues), std::end(OwnValues), name) != std::end(OwnValues))
        return Set(node.fields, line);
    std::vector<Part*> parts = PartsWith(node, name == "size" ? "width" : name);
    if (parts.empty()) parts = PartsWith(node, name);
    if (parts.empty()) return line.Complain(Format("no component of {0} has a field {1}", node.name, name));
    if (parts.size() > 1)
        return line.Complain(Format("{0} and {1} of {2} both have a field {3}", parts[0]->type->name,
                                    parts[1]->type->name, node.name, name));
    SetOnPart(*parts.front(), line);
}

// ---- objects

// Whether two names differ by letter case, by one letter or by two swapped letters. Numbered names don't count.
bool LooksMisspelt(std::string_view written, std::string_view known) {
    constexpr size_t Shortest = 4;
    std::string a = Lower(written), b = Lower(known);
    if (std::max(a.size(), b.size()) < Shortest) return false;
    const auto start = std::mismatch(a.begin(), a.end(), b.begin(), b.end()).first - a.begin();
    a.erase(0, static_cast<size_t>(start));
    b.erase(0, static_cast<size_t>(start));
    for (; !a.empty() && !b.empty() && a.back() == b.back(); b.pop_back()) a.pop_back();
    if ((a + b).find_first_of("0123456789") != std::string::npos) return false;
    return (a.size() <= 1 && b.size() <= 1) || (a.size() == 2 && b == std::string{a[1], a[0]});
}

std::shared_ptr<const Template> Known(std::string_view path, int level);
void Continue(Node& node, const Outline& line, int level);

Node ReadNode(const Outline& line, int level) {
    Node node;
    if (const std::string_view from = BaseIn(line); !from.empty()) {
        const auto base = level < MostLevels ? Known(from, level + 1) : nullptr;
        if (!base) {
            line.Complain(Format(level < MostLevels ? "there is no template {0}" : "{0} starts from itself", from));
            return {.name = std::string(NameIn(line)), .fields = {}, .parts = {}, .children = {}};
        }
        node = base->nodes.front();
    }
    node.name = NameIn(line);
    Continue(node, line, level);
    return node;
}

void AddComponent(Node& node, const Outline& line) {
    const std::string_view written = std::string_view(line.text).substr(2);
    const size_t colon = written.find(" : ");
    const std::string_view name = Trim(written.substr(0, colon));
    const TypeInfo* type = ComponentType(name);
    if (!type) return line.Complain(Format("there is no component {0}", name));
    if (colon != written.npos) {  // "+ Derived : Base" takes the place and the values of the copy's Base
        const std::string_view baseName = Trim(written.substr(colon + 3));
        Part* base = PartOf(node, ComponentType(baseName));
        if (!base) return line.Complain(Format("{0} has no component {1}", node.name, baseName));
        base->type = type;
    }
    if (!PartOf(node, type)) node.parts.push_back({type, {line.text, {}, line.file, line.line}});
    for (const Outline& value : line.deeper) SetOnPart(*PartOf(node, type), value);
}

// `copied`: how many of the node's children come from its base.
void AddChild(Node& node, const Outline& line, size_t copied, int level) {
    const std::string_view name = NameIn(line);
    const bool isPath = name.find('/') != name.npos, isCopy = !BaseIn(line).empty();
    if (Node* known = isPath ? Below(node, name) : ChildOf(node, name)) {
        if (!isCopy) return Continue(*known, line, level);
        Node replacement = ReadNode(line, level);
        replacement.name = known->name;
        *known = std::move(replacement);
        return;
    }
    if (isPath) return line.Complain(Format("{0} has no child {1}", node.name, name));
    for (size_t i = 0; i < copied && !isCopy; ++i)
        if (LooksMisspelt(name, node.children[i].name))
            line.Complain(Format("{0} has no child {1}, but one named {2}", node.name, name, node.children[i].name));
    node.children.push_back(ReadNode(line, level));
}

// Applies the lines below `line`. Values come last, since they may be meant for a component or child of a later line.
void Continue(Node& node, const Outline& line, int level) {
    const size_t copied = node.children.size();
    std::vector<std::string_view> written;
    for (const Outline& deeper : line.deeper) {
        if (deeper.text.starts_with("+ ")) {
            AddComponent(node, deeper);
        } else if (!deeper.IsField()) {
            if (std::find(written.begin(), written.end(), NameIn(deeper)) != written.end())
                deeper.Complain(Format("{0} has two children named {1}", node.name, NameIn(deeper)));
            written.push_back(NameIn(deeper));
            AddChild(node, deeper, copied, level);
        }
    }
    for (const Outline& deeper : line.deeper)
        if (deeper.IsField() && !deeper.text.starts_with("+ ")) SetOnObject(node, deeper);
}

// ---- files. Each is read once for all running games.

std::shared_ptr<const std::vector<Outline>> LinesOf(std::string_view path) {
    using Lines = std::vector<Outline>;
    const Content& content = Runtime::Current().GetContent();
    return content.Share<Lines>(Lower(path), [&]() -> std::shared_ptr<const Lines> {
        const std::string file = Format("Templates/{0}.txt", path);
        const auto bytes = content.Read(file);
        if (!bytes) return nullptr;
        const std::string onDisk = content.Find(file).generic_string();  // its own letter case, for messages
        return std::make_shared<const Lines>(ReadOutline(AsText(*bytes), onDisk.substr(onDisk.size() - file.size())));
    });
}

// The first object of its own file, or the object of that name in the file of its folder.
std::shared_ptr<const Template> Known(std::string_view path, int level) {
    return Runtime::Current().GetContent().Share<Template>(Lower(path), [&]() -> std::shared_ptr<const Template> {
        auto lines = LinesOf(path);
        std::string_view name;
        if (const size_t slash = path.rfind('/'); !lines && slash != path.npos) {
            lines = LinesOf(path.substr(0, slash));
            name = path.substr(slash + 1);
        }
        if (!lines) return nullptr;
        for (const Outline& line : *lines)
            if (name.empty() || SameIgnoringCase(NameIn(line), name))
                return std::make_shared<const Template>(Template{{ReadNode(line, level)}});
        return nullptr;
    });
}

}  // namespace

const Outline* Template::Part::Value(std::string_view field) const {
    for (const Outline& value : line.deeper)
        if (WithoutPrefix(value.Name()) == WithoutPrefix(field)) return &value;
    return nullptr;
}

std::shared_ptr<const Template> Template::Read(const std::string& path, std::string_view text) {
    auto made = std::make_shared<Template>();
    for (const Outline& line : ReadOutline(text, path)) made->nodes.push_back(ReadNode(line, 0));
    return made;
}

bool Template::HasContent(std::string_view path) { return !path.empty() && Known(path, 0); }
std::shared_ptr<const Template> Template::FromContent(std::string_view path) {
    auto known = path.empty() ? nullptr : Known(path, 0);
    if (!known) LogOnce(Level::Warning, "There is no template " + std::string(path));
    return known;
}

}  // namespace engine
