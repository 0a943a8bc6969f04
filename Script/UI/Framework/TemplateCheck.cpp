#include "Script/UI/Framework/TemplateCheck.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/Widgets/UIKFSLocalize.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

namespace {

using Part = Template::Part;

const Outline& LineOf(const Part& part, std::string_view field) {
    const Outline* value = part.Value(field);
    return value ? *value : part.line;
}

// ---- pictures and texts

void CheckSpriteName(Sprite& sprite, const std::string& name, const Outline& line) {
    if (name.empty() || name == "None" || (sprite.GetAtlas() && sprite.GetAtlas()->Has(name))) return;
    if (!Canvas::HasIcon(name) && !ThePictures().Has(name))
        line.Complain("there is no sprite, icon or picture " + name);
}
void CheckLayers(const SpriteLook& layers, const Outline& line) {
    for (const SpriteLayer& layer : layers)
        if (!layer.Exists()) line.Complain("there is no shape or icon " + layer.shape);
}
void CheckKey(std::string_view key, const Outline& line) {
    if (!key.empty() && !KFSLocalization::GetInfo(key))
        line.Complain(Format("there is no text {0} (a text that is no key stands in quotes)", key));
}

void CheckSprite(Sprite& sprite, const Part& part) {
    CheckSpriteName(sprite, sprite.sprite, LineOf(part, "sprite"));
    CheckLayers(sprite.look, LineOf(part, "look"));
}
void CheckButton(Button& button, const Part& part) {
    auto* sprite = (button.target ? *button.target : button.Object()).Get<Sprite>();
    if (!sprite) return;
    for (const ButtonState state : ValuesOf<ButtonState>())
        CheckSpriteName(*sprite, button.LookOf(state).sprite, LineOf(part, Lower(NameOf(state))));
}
void CheckLabel(Label& label, const Part& part) {
    const auto* localize = label.Object().Get<UIKFSLocalize>();
    const Outline& line = LineOf(part, "text");
    if (localize && localize->key.empty() && !localize->onlyScript && !line.Value().starts_with('"'))
        CheckKey(label.Text(), line);
}
void CheckLocalize(UIKFSLocalize& localize, const Part& part) {
    if (!localize.onlyScript) CheckKey(localize.key, LineOf(part, "key"));
}

// Tries every look, then restores the sprites' names so that each sprite's own line is checked as it is written.
void CheckLooks(StateLooks& looks, const Part& part) {
    if (const Outline* state = part.Value("state"); state && !looks.Has(state->Value()))
        state->Complain(Format("{0} has no look {1}", looks.Object().name, state->Value()));
    const Outline& list = LineOf(part, "looks");
    const std::vector<Sprite*> sprites = looks.Object().AllDown<Sprite>(true);
    std::vector<std::string> written;
    for (const Sprite* sprite : sprites) written.push_back(sprite->sprite);
    for (size_t i = 0; i < looks.looks.size(); ++i) {
        const Outline& line = i < list.deeper.size() ? list.deeper[i] : list;
        looks.Apply(looks.looks[i], line);
        for (size_t k = 0; k < sprites.size(); ++k)
            if (const std::string name = std::exchange(sprites[k]->sprite, written[k]); name != written[k])
                CheckSpriteName(*sprites[k], name, line);
    }
}

// ---- handles

// The name of the first handle or list of handles in the value that is empty.
std::optional<std::string> Unbound(const ValueType& type, void* value, const std::string& name) {
    if (type.kind == Kind::Handle) return type.target(value) ? std::nullopt : std::optional(name);
    if (type.kind == Kind::List) {
        if (type.item()->kind == Kind::Handle && type.count(value) == 0) return name;
        for (size_t i = 0; i < type.count(value); ++i)
            if (auto inner = Unbound(*type.item(), type.at(value, i), Format("{0}[{1}]", name, i))) return inner;
    }
    if (type.kind == Kind::Record && !type.record().name.starts_with("engine."))
        for (const Field& field : type.record().fields)
            if (auto inner = Unbound(*field.type, field.At(value), name + "." + field.name)) return inner;
    return std::nullopt;
}
void CheckHandles(Component& component, const Part& part) {
    void* self = part.type->toSelf(&component);
    for (const Field& field : part.type->fields) {
        if (part.Value(field.name)) continue;
        if (const auto name = Unbound(*field.type, field.At(self), field.name))
            part.line.Complain(Format("nothing binds {0} of {1}: name a fitting object like it, or write {2} = none",
                                      *name, part.type->name, field.name));
    }
}

void Inspect(Component& component, const Part& part) {
    if (auto* sprite = dynamic_cast<Sprite*>(&component)) CheckSprite(*sprite, part);
    if (auto* button = dynamic_cast<Button*>(&component)) CheckButton(*button, part);
    if (auto* label = dynamic_cast<Label*>(&component)) CheckLabel(*label, part);
    if (auto* localize = dynamic_cast<UIKFSLocalize*>(&component)) CheckLocalize(*localize, part);
    if (auto* looks = dynamic_cast<StateLooks*>(&component)) CheckLooks(*looks, part);
    if (dynamic_cast<Screen*>(&component) || dynamic_cast<ScreenPart*>(&component)) CheckHandles(component, part);
}

// ---- files

std::string TextOf(const std::string& file) { return std::string(AsText(ReadContent(file).value_or(Bytes{}))); }

void CheckAtlas() {
    const std::string file = "Settings/Kit.txt";
    for (const Outline& sprites : ReadOutline(TextOf(file), file))
        for (Outline row : sprites.deeper) {
            row.text = "look = " + row.text.substr(std::min(row.text.find(' '), row.text.size()));
            SpriteLook layers;
            if (!ReadValue(*ValueTypeOf<SpriteLook>(), &layers, row)) row.Complain("the layers can't be read");
            CheckLayers(layers, row);
        }
}

void CheckClass(const UIClass& uiClass) {
    if (!uiClass.pInfo) return;
    const UIInfoAttribute& info = *uiClass.pInfo;
    const Outline line{{}, {}, std::make_shared<const std::string>(info.file), info.line};
    if (!Template::HasContent(info.Path)) return line.Complain(Format("there is no template {0}", info.Path));
    const auto& parts = Template::FromContent(info.Path)->nodes.front().parts;
    if (std::none_of(parts.begin(), parts.end(), [&](const Part& part) { return *part.type->type == uiClass.type; }))
        line.Complain(Format("the top object of {0} lacks + {1}", info.Path, FullName(uiClass.type)));
}

}  // namespace

std::vector<std::string> TemplateMistakes() {
    struct Errors : Tracked {
        void Hear(const LogLine& line) {
            if (line.level >= Level::Error) texts.push_back(line.text);
        }
        std::vector<std::string> texts;
    } errors;
    ListenLog(Call<&Errors::Hear>(&errors));

    const Content& content = Runtime::Current().GetContent();
    for (const std::string& file : content.List("Templates")) {
        const auto all = Template::Read(file, TextOf(file));
        for (const Template::Node& node : all->nodes) Template{{node}}.Check(Inspect);
    }
    for (const std::string& file : content.List("Scenes")) Template::Read(file, TextOf(file))->Check(Inspect);
    CheckAtlas();
    for (const UIClass* uiClass : UIClass::All()) CheckClass(*uiClass);
    return errors.texts;
}
