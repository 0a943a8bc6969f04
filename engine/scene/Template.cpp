// Makes objects from templates, and copies of living objects. Template_Read.cpp reads the text.
#include "engine/scene/Template.h"

#include <algorithm>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

// ---- handles that the template doesn't set

bool HoldsHandles(const ValueType& type) {
    // Tells BindByName which fields are worth a search. A list counts by its items, though not a
    // list of lists; a record counts if a handle or a list of handles is directly among its
    // fields, and records inside it aren't looked into.
    if (type.kind == Kind::List) return type.item()->kind != Kind::List && HoldsHandles(*type.item());
    if (type.kind != Kind::Record) return type.kind == Kind::Handle;
    if (type.record().name.starts_with("engine.")) return false;
    const auto& fields = type.record().fields;
    return std::any_of(fields.begin(), fields.end(), [](const Field& f) {
        return f.type->kind == Kind::Handle || (f.type->kind == Kind::List && f.type->item()->kind == Kind::Handle);
    });
}

bool Bind(const ValueType& type, void* value, SceneObject& object);

// Binds the field to the nearest fitting object below `top` that has its name; the exact spelling comes first.
void BindByName(const Field& field, void* record, const SceneObject& top) {
    if (!HoldsHandles(*field.type)) return;
    const std::string_view bare = std::string_view(field.name).substr(field.name.starts_with("m_") ? 2 : 0);
    std::vector<SceneObject*> below = top.Children(), alike;
    // Breadth first: the list grows as it is walked, hence the index. For the field m_title,
    // objects named m_title or title are tried as they come up; Title waits in alike until the
    // whole tree is searched, even if it is nearer.
    for (size_t i = 0; i < below.size(); ++i) {
        SceneObject& object = *below[i];
        if ((object.name == field.name || object.name == bare) && Bind(*field.type, field.At(record), object)) return;
        if (SameIgnoringCase(object.name, bare)) alike.push_back(&object);
        below.insert(below.end(), object.Children().begin(), object.Children().end());
    }
    for (SceneObject* object : alike)
        if (Bind(*field.type, field.At(record), *object)) return;
}

// Fills the value from one object and tells whether that worked. For a record it always does: its
// fields are searched below the object, and those without a match are passed over.
bool Bind(const ValueType& type, void* value, SceneObject& object) {
    if (type.kind == Kind::Record) {
        for (const Field& field : type.record().fields) BindByName(field, value, object);
        return true;
    }
    if (type.kind == Kind::List) {
        // Each child gives one item, in order. Three fitting children make three items; if the
        // second doesn't fit, the list is emptied and the binding fails. An object without
        // children gives an empty list and counts as bound.
        type.clear(value);
        const auto& children = object.Children();
        const bool all = std::all_of(children.begin(), children.end(), [&](SceneObject* child) {
            return Bind(*type.item(), type.append(value, nullptr), *child);
        });
        if (!all) type.clear(value);
        return all;
    }
    const auto& components = object.Components();
    return type.aim(value, &object) ||
           std::any_of(components.begin(), components.end(), [&](Component* c) { return type.aim(value, c); });
}

// The engine's own handles (anchors, a button's target) are optional and never bound by name.
size_t CountOfEngineFields(const TypeInfo* type) {
    while (type && !type->name.starts_with("engine.")) type = type->base;
    return type ? type->fields.size() : 0;
}

// ---- objects

void SetOwnValue(SceneObject& object, const Outline& field) {
    const std::string_view name = field.Name();
    bool read = true;
    if (name == "layer") {
        object.layer = LayerNamed(field.Value());
    } else if (name == "active") {
        bool active = true;
        read = ReadValue(*ValueTypeOf<bool>(), &active, field);
        object.SetActive(active);
    } else if (Vec2 flat; name == "at" && ReadValue(*ValueTypeOf<Vec2>(), &flat, field)) {
        // Two numbers place the object flat: at = 0 20 becomes 0 20 0. Three don't fit a Vec2 and
        // are read as a Vec3 below.
        object.place.SetLocalPosition({flat.x, flat.y, 0});
    } else {
        Vec3 vector;
        read = ReadValue(*ValueTypeOf<Vec3>(), &vector, field);
        if (name == "at") object.place.SetLocalPosition(vector);
        if (name == "turn") object.place.SetLocalEuler(vector);
        if (name == "scale") object.place.SetLocalScale(vector);
    }
    if (!read) field.Complain(Format("{0} of {1} can't be {2}", name, object.name, field.Value()));
}

// Makes a template's objects and leaves them all inactive.
struct Builder {
    // Remembers which part made a component until Fill needs it. The pointer leads into the
    // template, which must outlive the builder.
    struct Made {
        Component* component;
        const Template::Part* part;
    };
    std::vector<Made> made;
    std::vector<SceneObject*> roots, waking;

    // Works in three passes, objects, components, then fields, since a field may name an object or
    // component that comes later in the template.
    explicit Builder(const Template& from) {
        for (const Template::Node& node : from.nodes) {
            SceneObject* root = Create(node.name);
            roots.push_back(root);
            Make(node, *root);
            // Asked before the root is switched off below, or Build would have nothing to wake.
            if (root->ActiveSelf()) waking.push_back(root);
            root->SetActive(false);
        }
        for (size_t i = 0; i < from.nodes.size(); ++i) Attach(from.nodes[i], *roots[i]);
        for (const Made& m : made) Fill(*m.component, *m.part);
    }
    // All objects come before any component, so that no component is told of its children one by one.
    void Make(const Template::Node& node, SceneObject& object) {
        for (const Outline& field : node.fields) SetOwnValue(object, field);
        for (const Template::Node& child : node.children) Make(child, *Create(child.name, &object));
    }
    void Attach(const Template::Node& node, SceneObject& object) {
        for (const Template::Part& part : node.parts)
            if (void* component = part.type->attach(&object))
                made.push_back({static_cast<Component*>(component), &part});
        // Make created the children in the template's order, so the same index means the same
        // child in both.
        for (size_t i = 0; i < node.children.size(); ++i) Attach(node.children[i], *object.Children()[i]);
    }
    void Fill(Component& component, const Template::Part& part) {
        const TypeInfo& type = *part.type;
        void* self = type.toSelf(&component);
        for (const Outline& line : part.line.deeper) {
            // Without a field of that name, the line switches the component itself, and any value
            // but false means on.
            if (line.Name() == "enabled" && !FieldInText(type, "enabled")) {
                component.SetEnabled(line.Value() != "false");
            } else {
                ReadField(type, self, line, {&component, &roots});
            }
        }
        // Fields that the template leaves out are searched by name. Those of the engine's base
        // class are taken to come first in the type's list: with 3 of them among 5, only indices 3
        // and 4 are tried. A component of the engine itself has none left to try.
        for (size_t i = CountOfEngineFields(&type); i < type.fields.size(); ++i)
            if (!part.Value(type.fields[i].name)) BindByName(type.fields[i], self, component.Object());
    }
};

}  // namespace

std::vector<SceneObject*> Template::Build(SceneObject* parent, std::string_view nameEnd) const {
    Builder builder(*this);
    for (SceneObject* root : builder.roots) {
        // Names in the template were resolved in the constructor, so the ending can't break them.
        root->name += nameEnd;
        if (parent) root->SetParent(parent, false);
    }
    // Waking comes last, when names, parents and fields are set.
    TheWorld().Wake(builder.waking);
    return builder.roots;
}
void Template::Check(const std::function<void(Component&, const Part&)>& inspect) const {
    const Builder builder(*this);
    if (inspect)
        for (const Builder::Made& made : builder.made) inspect(*made.component, *made.part);
    // The objects were only built, never woken, and are given up again here.
    for (SceneObject* root : builder.roots) Destroy(root);
}

SceneObject* Instantiate(const Template& from, SceneObject* parent) {
    auto made = from.Build(parent, "(Clone)");
    // Waking may have destroyed the first object. Further roots are in the scene but aren't
    // returned.
    return made.empty() || made.front()->Ended() ? nullptr : made.front();
}
SceneObject* Instantiate(const std::shared_ptr<const Template>& from, SceneObject* parent) {
    return from ? Instantiate(*from, parent) : nullptr;
}

// ---- copies of living objects

namespace {

// Copies in three passes that must keep their order: objects, components, fields. That way copies
// knows the twin of each original before Redirect asks for it.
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
        // The same index fits both sides because CopyObject made the children in the original's
        // order.
        for (size_t i = 0; i < from.Children().size(); ++i) CopyComponents(*from.Children()[i], *to.Children()[i]);
    }
    void CopyFields() {
        for (auto [from, to] : components) {
            const TypeInfo* type = TypeOfObject(*from);
            const void* source = type->toSelf(const_cast<Component*>(from));
            void* target = type->toSelf(to);
            for (const Field& field : type->fields) {
                // The plain copy still points at the original's parts. In a copied Panel, a handle
                // to its child Start moves to the new Start; one to an object outside Panel stays.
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
    // Must come before components are attached, so that they arrive in an inactive tree; the
    // children keep their own flags.
    copy->SetActive(false);
    Copier copier;
    copier.CopyObject(from, *copy);
    copier.CopyComponents(from, *copy);
    copier.CopyFields();
    // Moved only now: with a parent inside the original, an earlier move would make the copy one
    // of the objects to copy.
    if (parent) copy->SetParent(parent, false);
    if (from.ActiveSelf()) TheWorld().Wake({copy});
    // Null if the copy was destroyed as it woke.
    return copy->Ended() ? nullptr : copy;
}

}  // namespace engine
