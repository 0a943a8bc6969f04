#include "engine/scene/Template.h"

#include <algorithm>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

constexpr int MostLevels = 16;  // of templates that start from others

Template::Node ReadNode(const Outline& line, const std::string& source, int level);

std::string_view NameIn(const Outline& line) {
    std::string_view name = Trim(std::string_view(line.text).substr(0, line.text.find(" : ")));
    return name.size() > 1 && name.front() == '"' && name.back() == '"' ? name.substr(1, name.size() - 2) : name;
}

// What the second adds or changes.
void Merge(std::vector<Outline>& fields, std::vector<Outline>&& more) {
    for (Outline& field : more) {
        auto known = std::find_if(fields.begin(), fields.end(), [&](auto& f) { return f.Name() == field.Name(); });
        if (known == fields.end()) {
            fields.push_back(std::move(field));
        } else {
            *known = std::move(field);
        }
    }
}
void Merge(Template::Node& node, Template::Node&& more) {
    node.name = more.name;
    Merge(node.fields, std::move(more.fields));
    for (Template::Part& part : more.parts) {
        auto known = std::find_if(node.parts.begin(), node.parts.end(), [&](auto& p) { return p.type == part.type; });
        if (known == node.parts.end()) {
            node.parts.push_back(std::move(part));
        } else {
            Merge(known->fields, std::move(part.fields));
        }
    }
    for (Template::Node& child : more.children) {
        auto known =
            std::find_if(node.children.begin(), node.children.end(), [&](auto& c) { return c.name == child.name; });
        if (known == node.children.end()) {
            node.children.push_back(std::move(child));
        } else {
            Merge(*known, std::move(child));
        }
    }
}

// The first object of its own file, or the one of that name in the file of its folder.
std::optional<Template::Node> ReadNamed(std::string_view path, std::string& file, int level) {
    file = "Templates/" + std::string(path) + ".txt";
    size_t slash = path.rfind('/');
    std::string_view name;
    auto bytes = ReadContent(file);
    if (!bytes && slash != path.npos) {
        file = "Templates/" + std::string(path.substr(0, slash)) + ".txt";
        name = path.substr(slash + 1);
        bytes = ReadContent(file);
    }
    if (!bytes) return std::nullopt;
    for (const Outline& line : ReadOutline(AsText(*bytes)))
        if (name.empty() || SameIgnoringCase(NameIn(line), name)) return ReadNode(line, file, level);
    return std::nullopt;
}

Template::Node ReadNode(const Outline& line, const std::string& source, int level) {
    Template::Node node;
    node.name = NameIn(line);
    for (const Outline& deeper : line.deeper) {
        if (deeper.text.starts_with("+ ")) {
            node.parts.push_back({std::string(Trim(std::string_view(deeper.text).substr(2))), deeper.deeper});
        } else if (deeper.IsField()) {
            node.fields.push_back(deeper);
        } else {
            node.children.push_back(ReadNode(deeper, source, level));
        }
    }
    size_t colon = line.text.find(" : ");
    if (colon == std::string::npos) return node;
    std::string_view from = Trim(std::string_view(line.text).substr(colon + 3));
    std::string file;
    auto base = level < MostLevels ? ReadNamed(from, file, level + 1) : std::nullopt;
    if (!base) {
        LogError(
            Format(level < MostLevels ? "{0}: there is no template {1}" : "{0}: {1} starts from itself", source, from));
        return node;
    }
    Merge(*base, std::move(node));
    return std::move(*base);
}

// By full name, or by its last part.
const TypeInfo* ComponentType(const std::string& name) {
    if (const TypeInfo* type = FindType(name); type && type->attach) return type;
    static const std::unordered_map<std::string, const TypeInfo*> byShortName = [] {
        std::unordered_map<std::string, const TypeInfo*> types;
        for (const TypeInfo* type : AllTypes())
            if (type->attach) types.emplace(type->name.substr(type->name.rfind('.') + 1), type);
        return types;
    }();
    auto found = byShortName.find(name);
    return found == byShortName.end() ? nullptr : found->second;
}

struct Builder {  // leaves all asleep
    explicit Builder(const Template& from) : source(from.path) {
        for (const Template::Node& node : from.nodes) {
            SceneObject* root = Create(node.name);
            root->SetActive(false);
            roots.push_back(root);
            Make(node, *root);
            if (!Hidden(node)) waking.push_back(root);
            root->SetActive(false);
        }
        for (size_t i = 0; i < from.nodes.size(); ++i) Attach(from.nodes[i], *roots[i]);
        Fill();
    }

    const std::string& source;
    struct Made {
        Component* component;
        const TypeInfo* type;
        const std::vector<Outline>* fields;
    };
    std::vector<Made> made;
    std::vector<SceneObject*> roots, waking;

    static bool Hidden(const Template::Node& node) {
        return std::any_of(node.fields.begin(), node.fields.end(),
                           [](const Outline& f) { return f.Name() == "active" && f.Value() == "false"; });
    }
    void SetPlace(SceneObject& object, const std::vector<Outline>& fields) {
        for (const Outline& field : fields) {
            std::string_view name = field.Name();
            Vec3 vector = object.place.LocalScale();
            bool flag = true, read = true;
            if (name == "layer") {
                object.layer = LayerNamed(field.Value());
            } else if (name == "active") {
                read = ReadValue(*ValueTypeOf<bool>(), &flag, field);
                object.SetActive(flag);
            } else if (name == "at" || name == "turn" || name == "scale") {
                read = ReadValue(*ValueTypeOf<Vec3>(), &vector, field);
                if (name == "at") object.place.SetLocalPosition(vector);
                if (name == "turn") object.place.SetLocalEuler(vector);
                if (name == "scale") object.place.SetLocalScale(vector);
            } else {
                read = false;
            }
            if (!read) LogError(Format("{0}: {1} can't be {2}", source, object.name, field.text));
        }
    }
    // All objects first, so that none of their components hears of them one by one.
    void Make(const Template::Node& node, SceneObject& object) {
        SetPlace(object, node.fields);
        for (const Template::Node& child : node.children) Make(child, *Create(child.name, &object));
    }
    void Attach(const Template::Node& node, SceneObject& object) {
        for (const Template::Part& part : node.parts) {
            const TypeInfo* type = ComponentType(part.type);
            if (!type) {
                LogError(Format("{0}: {1} has an unknown component {2}", source, object.name, part.type));
                continue;
            }
            if (void* component = type->attach(&object))
                made.push_back({static_cast<Component*>(component), type, &part.fields});
        }
        for (size_t i = 0; i < node.children.size(); ++i) Attach(node.children[i], *object.Children()[i]);
    }
    void Fill() {
        for (const Made& m : made) {
            ValueScope scope{m.component, &roots};
            std::vector<Outline> fields;
            for (const Outline& field : *m.fields) {
                if (field.Name() == "enabled" && !FieldInText(*m.type, "enabled")) {
                    m.component->SetEnabled(field.Value() != "false");
                } else {
                    fields.push_back(field);
                }
            }
            ReadFields(*m.type, m.type->toSelf(m.component), fields, source, scope);
        }
    }
};

}  // namespace

std::shared_ptr<const Template> Template::Read(const std::string& path, std::string_view text) {
    auto made = std::make_shared<Template>();
    made->path = path;
    for (const Outline& line : ReadOutline(text)) made->nodes.push_back(ReadNode(line, path, 0));
    return made;
}

namespace {
std::shared_ptr<const Template> Known(std::string_view path) {  // read once for all running games
    return Runtime::Current().GetContent().Share<Template>(Lower(path), [&]() -> std::shared_ptr<const Template> {
        auto made = std::make_shared<Template>();
        auto node = ReadNamed(path, made->path, 0);
        if (!node) return nullptr;
        made->nodes.push_back(std::move(*node));
        return made;
    });
}
}  // namespace

bool Template::HasContent(std::string_view path) { return !path.empty() && Known(path); }
std::shared_ptr<const Template> Template::FromContent(std::string_view path) {
    auto known = path.empty() ? nullptr : Known(path);
    if (!known) LogOnce(Level::Warning, "There is no template " + std::string(path));
    return known;
}

std::vector<SceneObject*> Template::Build(SceneObject* parent, std::string_view nameEnd) const {
    Builder builder(*this);
    for (SceneObject* root : builder.roots) {
        root->name += nameEnd;
        if (parent) root->SetParent(parent, false);
    }
    TheWorld().Wake(builder.waking);
    return builder.roots;
}
void Template::Check() const {
    for (SceneObject* root : Builder(*this).roots) Destroy(root);
}

SceneObject* Instantiate(const Template& from, SceneObject* parent) {
    auto made = from.Build(parent, "(Clone)");
    return made.empty() || made.front()->Ended() ? nullptr : made.front();
}
SceneObject* Instantiate(const std::shared_ptr<const Template>& from, SceneObject* parent) {
    return from ? Instantiate(*from, parent) : nullptr;
}

// ---- copies of living objects

namespace {

struct Copier {
    std::unordered_map<const Tracked*, Tracked*> copies;
    std::vector<std::pair<const Component*, Component*>> components;

    void CopyObject(const SceneObject& from, SceneObject& to) {
        copies[&from] = &to;
        to.layer = from.layer;
        to.place.SetLocalPosition(from.place.LocalPosition());
        to.place.SetLocalRotation(from.place.LocalRotation());
        to.place.SetLocalScale(from.place.LocalScale());
        for (const SceneObject* child : from.Children()) {
            SceneObject* copy = Create(child->name, &to);
            copy->SetActive(child->ActiveSelf());
            CopyObject(*child, *copy);
        }
    }
    void CopyComponents(const SceneObject& from, SceneObject& to) {
        for (const Component* c : from.Components()) {
            const TypeInfo* type = TypeOfObject(*c);
            if (!type || !type->attach) {
                LogOnce(Level::Warning, Format("A component of {0} isn't described, so copies lack it", from.name));
                continue;
            }
            auto* copy = static_cast<Component*>(type->attach(&to));
            copy->SetEnabled(c->Enabled());
            copies[c] = copy;
            components.emplace_back(c, copy);
        }
        for (size_t i = 0; i < from.Children().size(); ++i) CopyComponents(*from.Children()[i], *to.Children()[i]);
    }
    void CopyFields() {
        for (auto [from, to] : components) {
            const TypeInfo* type = TypeOfObject(*from);
            const void* source = type->toSelf(const_cast<Component*>(from));
            void* target = type->toSelf(to);
            for (const Field& field : type->fields) {
                field.type->copy(field.At(target), field.At(source));
                Redirect(*field.type, field.At(target));
            }
        }
    }
    void Redirect(const ValueType& type, void* value) {  // handles that meant the original mean the copy
        if (type.kind == Kind::Handle) {
            auto copy = copies.find(type.target(value));
            if (copy != copies.end()) type.aim(value, copy->second);
        } else if (type.kind == Kind::List || type.kind == Kind::Map || type.kind == Kind::Optional) {
            for (size_t i = 0, count = type.count(value); i < count; ++i) Redirect(*type.item(), type.at(value, i));
        } else if (type.kind == Kind::Record) {
            for (const Field& field : type.record().fields) Redirect(*field.type, field.At(value));
        }
    }
};

}  // namespace

SceneObject* Instantiate(const SceneObject& from, SceneObject* parent) {
    if (from.Ended()) return nullptr;
    SceneObject* copy = Create(from.name + "(Clone)");
    copy->SetActive(false);
    Copier copier;
    copier.CopyObject(from, *copy);
    copier.CopyComponents(from, *copy);
    copier.CopyFields();
    if (parent) copy->SetParent(parent, false);
    if (from.ActiveSelf()) TheWorld().Wake({copy});
    return copy->Ended() ? nullptr : copy;
}

}  // namespace engine
