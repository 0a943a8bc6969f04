/*
 * Keeps named settings in memory and in one JSON file, and on top of that a guarded form in which
 * a value counts only with a matching check. A change marks the values as unsaved and posts one
 * Save; this hands a finished text to a worker, whose result comes back through Written.
 * GuardedPreferences has no file of its own: it stores each value in Preferences along with two
 * companion entries. An empty m_file means that nothing is written, while reading and setting go
 * on in memory.
 */
#include "engine/data/Preferences.h"

#include <cmath>

#include "engine/base/Hash.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"

namespace engine {

Preferences& ThePreferences() { return Runtime::Current().Service<Preferences>(); }
GuardedPreferences& TheGuardedPreferences() { return Runtime::Current().Service<GuardedPreferences>(); }

Preferences::Preferences(Runtime& runtime) : m_runtime(runtime) {
    if (runtime.PersistentFolder().empty()) return;
    m_file = runtime.PersistentFolder() / "Preferences.json";
    RemoveDrafts(m_file);
    Read();
}
// A write still under way counts as unsaved here, since its result never came back to Written; the
// file is then written once more, directly.
Preferences::~Preferences() {
    // The workers have ended by now, and may have dropped the last write.
    if ((m_unsaved || m_isWriting) && !m_file.empty()) WriteFile(m_file, m_values.Lines());
}

void Preferences::Read() {
    std::error_code error;
    // Only a file that is surely absent counts as a first start. If the question itself fails, the
    // code goes on to ReadFile, whose failure keeps the file from being replaced.
    if (!std::filesystem::exists(m_file, error) && !error) return;
    auto bytes = ReadFile(m_file);
    if (!bytes) {  // perhaps it can be read another time: nothing may replace it
        LogError(m_file.string() + " can't be read; this session's preferences are not kept");
        m_file.clear();
        return;
    }
    std::string_view text = AsText(*bytes);
    try {
        JsonValue values = JsonValue::Parse(text);
        // Thrown into the handler below, so a readable document that is no map is treated like a
        // damaged one.
        if (!values.IsMap()) throw DataError("it holds no preferences");
        m_values = std::move(values);
        return;
    } catch (const DataError& e) {
        std::filesystem::path copy = m_file;
        copy += "." + DateText(DateTime::Now(), "yyyyMMdd-HHmmss") + ".damaged";
        std::filesystem::copy_file(m_file, copy, std::filesystem::copy_options::overwrite_existing, error);
        // Without a copy the damaged file is the only one left, so this session must not write
        // over it.
        if (error) m_file.clear();
        // Each entry has a line of its own, so all whole ones can still be read.
        for (std::string_view line : Split(text, '\n')) {
            line = Trim(line);
            if (!line.starts_with('"')) continue;
            // A line such as "volume": 5, loses its comma and is put in braces, which makes it a
            // document with one member. Lines that still can't be read are skipped.
            if (line.ends_with(',')) line.remove_suffix(1);
            try {
                JsonValue entry = JsonValue::Parse("{" + std::string(line) + "}");
                m_values.Set(entry.Items()[0].Name(), entry.Items()[0]);
            } catch (const DataError&) {
            }
        }
        LogError("The preferences are damaged (" + std::string(e.what()) + "); " + std::to_string(m_values.Count()) +
                 " of them could be read, and the file is kept as " + copy.string());
    }
}

// The value is kept only if it survives the cast: 3000000000 would become -1294967296, so
// `otherwise` is answered.
int Preferences::Int(std::string_view key, int otherwise) const {
    int64_t value = m_values[key].Int(otherwise);
    return value == static_cast<int>(value) ? static_cast<int>(value) : otherwise;
}
float Preferences::Float(std::string_view key, float otherwise) const {
    return static_cast<float>(m_values[key].Number(static_cast<double>(otherwise)));
}
std::string Preferences::Text(std::string_view key, std::string otherwise) const {
    return m_values[key].Text(std::move(otherwise));
}

void Preferences::Put(std::string_view key, JsonValue value) {
    m_values.Set(key, std::move(value));
    Changed();
}
void Preferences::Delete(std::string_view key) {
    if (m_values.Remove(key)) Changed();
}
// However many changes come before the posted call runs, they lead to one Save.
void Preferences::Changed() {
    m_unsaved = true;
    if (std::exchange(m_posted, true)) return;
    m_runtime.Post([this] {  // runs in a step at most, and so while this service lives
        // Cleared before saving, so that a later change posts again.
        m_posted = false;
        Save();
    });
}
// Only one write runs at a time, so an older text can't land after a newer one. A change during a
// write stays marked, and Written picks it up.
void Preferences::Save() {
    if (!m_unsaved || m_isWriting || m_file.empty()) return;
    m_unsaved = false;
    m_isWriting = true;
    // The text is made here, before the worker starts, so the worker never touches m_values.
    m_runtime.OnWorker([this, file = m_file, text = m_values.Lines()] {
        const bool whole = WriteFile(file, text);
        m_runtime.Post([this, whole] { Written(whole); });
    });
}
void Preferences::Written(bool whole) {
    m_isWriting = false;
    if (m_unsaved) return Save();  // with what has changed meanwhile
    // A failed write is not repeated at once: the values stay unsaved until the next change or the
    // destructor.
    m_unsaved = !whole;
}

// ---- guarded

namespace {
// A guarded key "coins" also fills "coins_encryption_check" and "coins_used_key"; plain keys must
// keep clear of such names.
constexpr std::string_view CheckEnd = "_encryption_check", SaltEnd = "_used_key";
std::string Key(std::string_view key, std::string_view end) { return std::string(key) + std::string(end); }
// The check covers whole thousandths: 1.2345 counts as 1234. Setting and reading must both go
// through here, or their checks differ.
std::string FloatText(float value) { return ShortText(std::floor(value * 1000)); }
}  // namespace

GuardedPreferences::GuardedPreferences(Runtime& runtime) : m_store(runtime.Service<Preferences>()) {
    auto file = runtime.GetContent().Read("Settings/PreferenceGuard.json");
    JsonValue settings = file ? ReadJson(AsText(*file)).value_or(JsonValue()) : JsonValue();
    m_privateText = settings["privateText"].Text();
    for (const JsonValue& salt : settings["salts"].Items()) m_salts.push_back(salt.Text());
    // At least one entry is needed, so that Guard has something to draw from and index 0 exists.
    if (m_salts.empty()) m_salts.emplace_back();
}

// The order and form of these parts are fixed by what is already stored: after a change here,
// older values no longer match. The index must be in range, which Holds tests first.
std::string GuardedPreferences::CheckValue(std::string_view kind, std::string_view value, int salt) const {
    return Md5(Format("{0}_{1}_{2}_{3}", kind, m_privateText, m_salts[static_cast<size_t>(salt)], value));
}
bool GuardedPreferences::Holds(std::string_view key, std::string_view kind, std::string_view value) const {
    int salt = m_store.Int(Key(key, SaltEnd));
    return m_store.Has(key) && salt >= 0 && static_cast<size_t>(salt) < m_salts.size() &&
           m_store.Text(Key(key, CheckEnd)) == CheckValue(kind, value, salt);
}
// The drawn index is stored beside the check, because Holds needs the same one to compute it
// again.
void GuardedPreferences::Guard(std::string_view key, std::string_view kind, std::string_view value) {
    ShowDice show;  // stored options never change a match
    int salt = Dice().Below(static_cast<int>(m_salts.size()));
    m_store.Set(Key(key, CheckEnd), CheckValue(kind, value, salt));
    m_store.Set(Key(key, SaltEnd), salt);
}

// Tells only that an entry is there; a value whose check doesn't match still reads as `otherwise`.
bool GuardedPreferences::Has(std::string_view key) const { return m_store.Has(key); }
// The kind is part of the check, so a value set as an int is answered by Int alone, and Text gives
// `otherwise` for it.
int GuardedPreferences::Int(std::string_view key, int otherwise) const {
    int value = m_store.Int(key);
    return Holds(key, "int", std::to_string(value)) ? value : otherwise;
}
float GuardedPreferences::Float(std::string_view key, float otherwise) const {
    float value = m_store.Float(key);
    return Holds(key, "float", FloatText(value)) ? value : otherwise;
}
std::string GuardedPreferences::Text(std::string_view key, std::string otherwise) const {
    std::string value = m_store.Text(key);
    return Holds(key, "string", value) ? value : otherwise;
}
void GuardedPreferences::Set(std::string_view key, int value) {
    m_store.Set(key, value);
    Guard(key, "int", std::to_string(value));
}
void GuardedPreferences::Set(std::string_view key, float value) {
    m_store.Set(key, value);
    Guard(key, "float", FloatText(value));
}
void GuardedPreferences::Set(std::string_view key, std::string_view value) {
    m_store.Set(key, value);
    Guard(key, "string", value);
}
void GuardedPreferences::Delete(std::string_view key) {
    m_store.Delete(key);
    m_store.Delete(Key(key, CheckEnd));
    m_store.Delete(Key(key, SaltEnd));
}

}  // namespace engine
