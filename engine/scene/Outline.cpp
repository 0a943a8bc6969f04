/*
 * Turns indented text into a tree of lines and fills the fields of described types from it.
 * ReadField finds the field that a line names and hands it to ReadValue, which reads the value on
 * the line or goes through the deeper lines. Read switches on the kind of value and comes back to
 * itself for the parts of lists, maps, optionals and records, each part taking its words off the
 * same Words. Handles and methods are looked up by name through ValueScope. The readers report
 * failure by returning false, and ReadField logs it with the line's place.
 */
#include "engine/scene/Outline.h"

#include <algorithm>
#include <limits>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/render/Theme.h"
#include "engine/scene/Assets.h"
#include "engine/scene/BoundMethod.h"
#include "engine/scene/Component.h"

DESCRIBE(engine::BoundMethod)

namespace engine {

// ---- lines

namespace {

constexpr size_t Indent = 4;  // blanks a level

// Cuts at bars outside quotes. The blanks on both sides belong to the bar, so "a|b" stays whole.
std::vector<std::string_view> SplitAtBars(std::string_view line) {
    std::vector<std::string_view> pieces;
    bool quoted = false;
    size_t start = 0;
    for (size_t at = 0; at < line.size(); ++at) {
        if (line[at] == '"') quoted = !quoted;
        // Skips the marked character, so that an escaped quote doesn't end the quoted text.
        if (quoted && line[at] == '\\') ++at;
        if (quoted || !line.substr(at).starts_with(" | ")) continue;
        pieces.push_back(Trim(line.substr(start, at - start)));
        // The blank after a bar is kept, as it may be the one before the next bar: "a | | b" gives
        // three pieces, the middle one empty.
        start = at + 2;
    }
    pieces.push_back(Trim(line.substr(start)));
    return pieces;
}

}  // namespace

std::vector<Outline> ReadOutline(std::string_view text, std::string_view file) {
    const auto fileName = std::make_shared<const std::string>(file);
    std::vector<Outline> top;
    std::vector<std::vector<Outline>*> open{&top};  // the list of each level that the next line may join
    int number = 0;
    for (std::string_view line : Split(text, '\n')) {
        ++number;
        const std::string_view bare = Trim(line);
        if (bare.empty() || bare.front() == '#') continue;
        const auto lineOf = [&](std::string_view piece) { return Outline{std::string(piece), {}, fileName, number}; };
        const size_t blanks = line.find_first_not_of(' ');
        // Rounds to the nearest level, so 5 blanks give (5 + 2) / 4 = 1 and 6 give 2. The limit
        // keeps a line at most one level below the one before it, and the first line at level 0.
        const size_t level = std::min((blanks + Indent / 2) / Indent, open.size() - 1);
        // A badly indented line is reported but still joins the level found above.
        if (blanks != level * Indent || line[blanks] == '\t')
            lineOf(bare).Complain(Format("the line must be indented by {0} blanks", level * Indent));
        // Must come before the push_back below: a growing list may move its lines, and pointers to
        // their deeper lists would dangle.
        open.resize(level + 1);
        std::vector<Outline>& siblings = *open.back();
        const auto pieces = SplitAtBars(bare);
        siblings.push_back(lineOf(pieces.front()));
        // Pieces after a field stand beside it as siblings; pieces after any other line go below
        // it.
        std::vector<Outline>& rest = siblings.back().IsField() ? siblings : siblings.back().deeper;
        for (size_t i = 1; i < pieces.size(); ++i) rest.push_back(lineOf(pieces[i]));
        // Taken only now, since the further pieces may have moved the siblings. After a field line
        // with bars, deeper lines therefore belong to its last piece.
        open.push_back(&siblings.back().deeper);
    }
    return top;
}

void Outline::Complain(std::string_view mistake) const {
    LogOnce(Level::Error, Format("{0}:{1}: {2}", file ? *file : "", line, mistake));
}
// Without a '=' the whole text is the name and Value is empty. Both cut at the first '=', so "a =
// b = c" has the value "b = c". The views point into text and last no longer than it does.
std::string_view Outline::Name() const { return Trim(std::string_view(text).substr(0, text.find('='))); }
std::string_view Outline::Value() const {
    size_t equals = text.find('=');
    return equals == std::string::npos ? std::string_view() : Trim(std::string_view(text).substr(equals + 1));
}

// ---- names of objects

namespace {
// Only the first part of a path is searched for with Below; the rest is followed from there.
// "Panel/Row/Label" finds Panel and then asks it for "Row/Label".
SceneObject* Inside(const SceneObject& object, std::string_view name) {
    size_t slash = name.find('/');
    SceneObject* first = object.Below(name.substr(0, slash));
    return first && slash != name.npos ? first->Child(name.substr(slash + 1)) : first;
}
}  // namespace

// Searches outward from the owner's object through its parents and then the roots, so the nearest
// match wins. Without an owner nothing is found, even when there are roots.
SceneObject* ValueScope::Find(std::string_view name) const {
    if (!owner) return nullptr;
    if (name == ".") return &owner->Object();
    for (const SceneObject* o = &owner->Object(); o; o = o->Parent())
        if (SceneObject* found = Inside(*o, name)) return found;
    if (roots)
        for (const SceneObject* o : *roots)
            if (SceneObject* found = Inside(*o, name)) return found;
    return nullptr;
}

// ---- values

namespace {

// Text that isn't quoted at both ends comes back unchanged.
std::string Unquoted(std::string_view text) {
    if (text.size() < 2 || text.front() != '"' || text.back() != '"') return std::string(text);
    std::string plain;
    for (size_t i = 1; i + 1 < text.size(); ++i) {
        // The limit keeps the closing quote out: a backslash right before it stands for itself. Of
        // the marked characters only n changes, into a line break.
        bool marked = text[i] == '\\' && i + 2 < text.size();
        if (marked) ++i;
        plain += marked && text[i] == 'n' ? '\n' : text[i];
    }
    return plain;
}

// Reads a line word by word.
struct Words {
    std::string_view rest;
    bool Empty() const { return rest.empty(); }
    // Stops at the first `end` outside quotes, drops it and trims what is left, so several blanks
    // part words like one. With ';' as the end, "a b; c" gives "a b" and leaves "c".
    std::string_view Take(char end = ' ') {  // a word or a quoted text, with its quotes
        size_t at = 0;
        bool quoted = false;
        for (; at < rest.size(); ++at) {
            if (rest[at] == '"') quoted = !quoted;
            if (quoted && rest[at] == '\\') ++at;
            if (!quoted && (rest[at] == end || (end == ' ' && rest[at] == '\t'))) break;
        }
        std::string_view word = rest.substr(0, at);
        rest = at < rest.size() ? Trim(rest.substr(at + 1)) : std::string_view();
        return Trim(word);
    }
    std::string_view All() { return std::exchange(rest, {}); }
    // Each word is tried on a copy, and `rest` moves on only after a number. The first word that
    // is none stays for the caller, and places in `numbers` that aren't reached keep their
    // defaults.
    size_t Floats(float* numbers, size_t most) {
        size_t count = 0;
        for (; count < most && !rest.empty(); ++count) {
            Words after = *this;
            auto number = ReadFloat(after.Take());
            if (!number) break;
            numbers[count] = static_cast<float>(*number);
            *this = after;
        }
        return count;
    }
};

// Stores the value cut to the field's size and tells whether it survived: 300 for a UInt8 leaves
// 44 and returns false. Kinds other than the four unsigned ones, enumerations included, are held
// to the signed range.
bool StoreInteger(const ValueType& type, void* to, int64_t value) {
    auto store = [&]<class T>(T) {
        *static_cast<T*>(to) = static_cast<T>(value);
        return static_cast<int64_t>(static_cast<T>(value)) == value;
    };
    bool plain =
        type.kind != Kind::UInt8 && type.kind != Kind::UInt16 && type.kind != Kind::UInt32 && type.kind != Kind::UInt64;
    switch (type.size) {
    case 1: return plain ? store(int8_t()) : store(uint8_t());
    case 2: return plain ? store(int16_t()) : store(uint16_t());
    case 4: return plain ? store(int32_t()) : store(uint32_t());
    default: return store(int64_t());
    }
}

// Joins the parts with a bitwise or, so names for 1 and 4 give 5. One unknown part makes the whole
// text fail.
std::optional<int64_t> ReadEnumValue(const ValueType& type, std::string_view text) {
    int64_t value = 0;
    for (std::string_view part : Split(text, ',')) {
        auto known = EnumValue(type.rows(), Trim(part), false);
        if (!known) known = ReadInt(part);
        if (!known) return std::nullopt;
        value |= *known;
    }
    return value;
}

std::optional<Color> ReadColor(Words& words) {
    Color color;
    float numbers[4] = {1, 1, 1, 1};
    Words tried = words;
    // Numbers count as a colour only when there are three or four and nothing follows. "112233
    // 0.5" has just two, so it goes on below as a hexadecimal colour with an alpha.
    if (tried.Floats(numbers, 4) >= 3 && tried.Empty()) {
        words = tried;
        return Color{numbers[0], numbers[1], numbers[2], numbers[3]};
    }
    std::string_view name = words.Take();
    bool hex = name.size() == 6 && name.find_first_not_of("0123456789abcdefABCDEF") == name.npos;
    // Asked before ColorOf, which would log an error for a word that is no role.
    if (!hex && !HasColor(name)) return std::nullopt;
    color = hex ? Color::Hex(static_cast<uint32_t>(std::stoul(std::string(name), nullptr, 16))) : ColorOf(name);
    float alpha = 1;
    if (words.Floats(&alpha, 1)) color.a = alpha;
    return color;
}

// A component on the object, or around the owner, that has the method.
Component* WithMethod(const SceneObject& object, std::string_view method, const Component* except) {
    for (Component* c : object.Components()) {
        const TypeInfo* type = TypeOfObject(*c);
        if (c != except && type && type->MethodNamed(method)) return c;
    }
    return nullptr;
}
bool IsNamed(const TypeInfo& type, std::string_view name) {
    // "Button" fits "ui.Button" but not "MyButton". Names of equal length are settled by the first
    // test, so there is a character before the ending to look at.
    return type.name == name || (type.name.ends_with(name) && type.name[type.name.size() - name.size() - 1] == '.');
}

// Cuts "Door.Open(fast)" into the place "Door", the method "Open" and the argument "fast". The
// argument is kept as text and is also tried as an object's name and as a member of a component;
// Call decides what to pass.
bool ReadMethod(BoundMethod& bound, std::string_view text, const ValueScope& scope) {
    bound = {};
    size_t bracket = text.find('(');
    if (bracket != text.npos) {
        size_t end = text.rfind(')');
        std::string_view argument =
            Trim(text.substr(bracket + 1, end == text.npos || end < bracket ? end : end - bracket - 1));
        text = Trim(text.substr(0, bracket));
        bound.argument = Unquoted(argument);
        size_t dot = argument.rfind('.');
        bound.object = scope.Find(argument);
        // For "Slider.value" the part before the last dot must name an object; the first component
        // there with a field "value" becomes the source.
        if (SceneObject* source = dot == argument.npos || dot == 0 ? nullptr : scope.Find(argument.substr(0, dot))) {
            bound.member = argument.substr(dot + 1);
            for (Component* c : source->Components())
                if (const TypeInfo* type = TypeOfObject(*c); type && FieldInText(*type, bound.member) && !bound.source)
                    bound.source = c;
        }
    }
    size_t dot = text.rfind('.');
    bound.method = dot == text.npos ? text : text.substr(dot + 1);
    if (!scope.owner) return false;
    std::string_view place = dot == text.npos ? std::string_view() : text.substr(0, dot);
    if (const SceneObject* object = place.empty() ? nullptr : scope.Find(place))
        bound.target = WithMethod(*object, bound.method, nullptr);
    // Goes up from the owner's object until there is a target. Without a place, the nearest
    // component that has the method is taken, but not the owner. With one, the place is now tried
    // as a type's name, which may be the owner's own.
    for (const SceneObject* o = &scope.owner->Object(); o && !bound.target; o = o->Parent()) {
        if (place.empty()) bound.target = WithMethod(*o, bound.method, scope.owner);
        for (Component* c : o->Components())  // or the component's own type in place of an object
            if (const TypeInfo* type = place.empty() ? nullptr : TypeOfObject(*c);
                type && IsNamed(*type, place) && type->MethodNamed(bound.method) && !bound.target)
                bound.target = c;
    }
    return bound.Living();
}

// An empty name or "none" clears the handle and counts as read; an unknown name clears it too, but
// fails.
bool Aim(const ValueType& type, void* to, std::string_view name, const ValueScope& scope) {
    if (name.empty() || name == "none") return type.aim(to, nullptr);
    SceneObject* object = scope.Find(name);
    if (!object) {
        type.aim(to, nullptr);
        return false;
    }
    // The object itself is offered first, then its components in order, until the handle accepts
    // one.
    if (type.aim(to, object)) return true;
    for (Component* c : object->Components())
        if (type.aim(to, c)) return true;
    return false;
}

bool Read(const ValueType& type, void* to, Words& words, bool last, const ValueScope& scope);

bool ReadRecord(const TypeInfo& type, void* to, Words& words, const ValueScope& scope) {
    // A bound method takes the rest of the line, as its argument may contain blanks.
    if (&type == &TypeOf<BoundMethod>()) return ReadMethod(*static_cast<BoundMethod*>(to), words.All(), scope);
    bool all = true;
    // Fills the fields in order: for a Vec2 and a float, "3 4 2" gives (3, 4) and 2. Fields
    // without words keep their values; words without a field make the read fail.
    for (size_t i = 0; i < type.fields.size() && !words.Empty(); ++i)
        all &= Read(*type.fields[i].type, type.fields[i].At(to), words, i + 1 == type.fields.size(), scope);
    return all && words.Empty();
}

// One item of a list or map; the whole line is its own.
bool ReadItem(const ValueType& type, void* to, std::string_view line, const ValueScope& scope) {
    Words words{Trim(line)};
    if (type.kind != Kind::Map) return Read(*type.item(), type.append(to, nullptr), words, true, scope);
    std::string key;
    const ValueType& keyType = *type.key();
    // A map's key is read before its item exists, so it needs a place of its own: the string for
    // texts, these 8 bytes for the rest. Other keys that are larger are refused.
    alignas(8) char room[8] = {};
    void* keyPlace = keyType.kind == Kind::Text ? static_cast<void*>(&key) : room;
    if (keyType.size > sizeof room && keyType.kind != Kind::Text) return false;
    // The key takes only its own words and the item gets the rest of the line. When the key can't
    // be read, nothing is appended.
    return Read(keyType, keyPlace, words, false, scope) &&
           Read(*type.item(), type.append(to, keyPlace), words, true, scope);
}

// `last`: what is left of the line belongs to it.
bool Read(const ValueType& type, void* to, Words& words, bool last, const ValueScope& scope) {
    auto vector = [&]<class V>(V, size_t size) {
        // Numbers that are missing are stored as 0, though the read then fails: "1 2" for a Vec3
        // leaves (1, 2, 0). A Quat is written as three Euler angles.
        float numbers[4] = {};
        size_t count = words.Floats(numbers, size);
        if constexpr (std::is_same_v<V, Vec2>) *static_cast<V*>(to) = {numbers[0], numbers[1]};
        if constexpr (std::is_same_v<V, Vec3>) *static_cast<V*>(to) = {numbers[0], numbers[1], numbers[2]};
        if constexpr (std::is_same_v<V, Vec4>) *static_cast<V*>(to) = {numbers[0], numbers[1], numbers[2], numbers[3]};
        if constexpr (std::is_same_v<V, Quat>) *static_cast<V*>(to) = Quat::Euler(numbers[0], numbers[1], numbers[2]);
        return count == size;
    };
    switch (type.kind) {
    case Kind::Bool: {
        std::string_view word = words.Take();
        *static_cast<bool*>(to) = word == "true" || word == "1";
        // Any other word has already stored false, but is reported as a failure.
        return word == "true" || word == "false" || word == "1" || word == "0";
    }
    case Kind::Int8:
    case Kind::Int16:
    case Kind::Int32:
    case Kind::Int64:
    case Kind::UInt8:
    case Kind::UInt16:
    case Kind::UInt32:
    case Kind::UInt64: {
        std::string_view word = words.Take();
        auto value = word == "true" ? std::optional<int64_t>(1) : word == "false" ? 0 : ReadInt(word);
        return value && StoreInteger(type, to, *value);
    }
    case Kind::Enum: {
        // At the end of a line an enumeration may have blanks around its commas; elsewhere the
        // first blank ends it.
        auto value = ReadEnumValue(type, last ? words.All() : words.Take());
        return value && StoreInteger(type, to, *value);
    }
    case Kind::Float: {
        auto value = ReadFloat(words.Take());
        // A word that is no number leaves the old value in place.
        if (value) *static_cast<float*>(to) = static_cast<float>(*value);
        return value.has_value();
    }
    case Kind::Double: {
        auto value = ReadFloat(words.Take());
        if (value) *static_cast<double*>(to) = *value;
        return value.has_value();
    }
    // As the last value a text may hold blanks without quotes; before other values it needs them.
    case Kind::Text: *static_cast<std::string*>(to) = Unquoted(last ? words.All() : words.Take()); return true;
    case Kind::Vec2: return vector(Vec2(), 2);
    case Kind::Vec3: return vector(Vec3(), 3);
    case Kind::Vec4: return vector(Vec4(), 4);
    case Kind::Quat: return vector(Quat(), 3);
    case Kind::Color: {
        auto color = ReadColor(words);
        if (color) *static_cast<Color*>(to) = *color;
        return color.has_value();
    }
    case Kind::Handle: return Aim(type, to, last ? words.All() : words.Take(), scope);
    case Kind::Record: return ReadRecord(type.record(), to, words, scope);
    case Kind::Shared: {
        std::string path = Unquoted(last ? words.All() : words.Take());
        // An empty path clears the pointer and succeeds. A type without a record can only be
        // cleared, so a path for it fails.
        if (path.empty() || !type.record) return type.point(to, nullptr) && path.empty();
        // This is the record that all users of the path share; ReadValue makes a separate one from
        // deeper lines.
        return type.point(to, LoadRecord(type.record(), path));
    }
    case Kind::Optional:
        type.clear(to);
        // Only a lone "-" means no value; "-5" is read as one. An empty line also leaves the
        // optional cleared.
        if (Words after = words; after.Take() == "-") {
            words = after;
            return true;
        }
        return words.Empty() || Read(*type.item(), type.append(to, nullptr), words, last, scope);
    case Kind::List:
    case Kind::Map: {
        // The new items replace the old ones. They are parted by ';' and use up all that is left,
        // even when `last` is false, so a list inside a one-line record leaves nothing for later
        // fields.
        type.clear(to);
        if (words.rest == "none") words.All();
        bool all = true;
        while (!words.Empty()) all &= ReadItem(type, to, words.Take(';'), scope);
        return all;
    }
    case Kind::Date:
    case Kind::Span:
    case Kind::Guid: break;
    }
    return false;
}

}  // namespace

bool ReadValue(const ValueType& type, void* to, const Outline& field, const ValueScope& scope) {
    Words words{field.Value()};
    // Words left over make the read fail, so "3 x" is no integer.
    if (field.deeper.empty()) return Read(type, to, words, true, scope) && words.Empty();
    bool all = true;
    if (type.kind == Kind::List || type.kind == Kind::Map) {
        // Items on the line itself come first, then one for each deeper line.
        type.clear(to);
        while (!words.Empty()) all &= ReadItem(type, to, words.Take(';'), scope);
        for (const Outline& item : field.deeper) all &= ReadItem(type, to, item.text, scope);
        return all;
    }
    void* record = type.kind == Kind::Record ? to : nullptr;
    const TypeInfo* info = record ? &type.record() : nullptr;
    // Deeper lines under a shared record describe a new object, made here and handed to the
    // pointer before its fields are filled.
    if (type.kind == Kind::Shared && type.record) {
        info = &type.record();
        auto made = info->make ? info->make() : nullptr;
        if (!made || !type.point(to, made)) return false;
        record = dynamic_cast<void*>(made.get());
    }
    if (!record) return false;
    for (const Outline& line : field.deeper) {
        const Field* own = FieldInText(*info, line.Name());
        // An unknown or unreadable field makes the result false, but the lines after it are still
        // read.
        all &= own && ReadValue(*own->type, own->At(record), line, scope);
    }
    return all;
}

// Content leaves out the "m_" of a member: "speed" finds a field named "speed" or "m_speed",
// whichever is declared first.
const Field* FieldInText(const TypeInfo& type, std::string_view name) {
    for (const Field& f : type.fields)
        if (f.name == name || (f.name.starts_with("m_") && f.name.compare(2, std::string::npos, name) == 0)) return &f;
    return nullptr;
}

void ReadField(const TypeInfo& type, void* record, const Outline& line, const ValueScope& scope) {
    const Field* field = FieldInText(type, line.Name());
    if (!field) {
        line.Complain(Format("{0} has no field {1}", type.name, line.Name()));
    } else if (!ReadValue(*field->type, field->At(record), line, scope)) {
        line.Complain(Format("{0} of {1} can't be {2}", line.Name(), type.name, line.Value()));
    }
}

// ---- methods

void BoundMethod::Call() const {
    Component* component = target.Get();
    const TypeInfo* type = component ? TypeOfObject(*component) : nullptr;
    const Method* found = type ? type->MethodNamed(method) : nullptr;
    if (!found) return;
    // The argument goes out as text, number and object together. "2.5" gives the number 2.5,
    // "true" gives 1, and other words that are no number give 0.
    MethodArgument passed{argument, ReadFloat(argument).value_or(argument == "true"), object.Get()};
    const TypeInfo* owner = source ? TypeOfObject(*source) : nullptr;
    // A source replaces the written argument with what its member holds at the moment of the call.
    if (const Field* field = owner ? FieldInText(*owner, member) : nullptr) {
        const void* value = field->At(owner->toSelf(source.Get()));
        switch (field->type->kind) {
        case Kind::Bool: passed.number = *static_cast<const bool*>(value); break;
        case Kind::Int32: passed.number = *static_cast<const int32_t*>(value); break;
        case Kind::Enum: passed.number = *static_cast<const int32_t*>(value); break;
        case Kind::Float: passed.number = *static_cast<const float*>(value); break;
        case Kind::Text: passed.text = *static_cast<const std::string*>(value); break;
        case Kind::Handle: passed.object = field->type->target(value); break;
        default: break;
        }
        if (field->type->kind != Kind::Text) passed.text = ShortText(passed.number);
    }
    // The method is called on the component's own type, so the base pointer is turned into that
    // type's address first.
    found->call(type->toSelf(component), passed);
}

}  // namespace engine
