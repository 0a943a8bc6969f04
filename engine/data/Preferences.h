#pragma once
// What the game keeps on this device: numbers and texts by exact key, in one readable file of the persistent folder.
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"

namespace engine {

class Runtime;

// Reads convert between whole numbers, fractions and texts. What a frame has set is written from the next one on, or
// from Save. Writing is a worker's task, because a disk may take longer than a frame; the end of the game waits for it.
// A game without a persistent folder keeps all in memory.
class Preferences {
public:
    explicit Preferences(Runtime& runtime);
    ~Preferences();

    bool Has(std::string_view key) const { return m_values.Has(key); }
    int Int(std::string_view key, int otherwise = 0) const;
    float Float(std::string_view key, float otherwise = 0) const;
    std::string Text(std::string_view key, std::string otherwise = {}) const;
    void Set(std::string_view key, int value) { Put(key, value); }
    void Set(std::string_view key, float value) { Put(key, value); }
    void Set(std::string_view key, std::string_view value) { Put(key, value); }
    void Set(std::string_view key, const char* value) { Put(key, value); }
    void Delete(std::string_view key);
    void Save();

private:
    void Read();
    void Put(std::string_view key, JsonValue value);
    void Changed();
    void Written(bool whole);

    Runtime& m_runtime;
    std::filesystem::path m_file;  // none: memory only
    JsonValue m_values = JsonValue::Map();
    bool m_unsaved = false;  // stays after a write that failed
    bool m_posted = false;
    bool m_isWriting = false;
};
Preferences& ThePreferences();

// The same calls for options that players shouldn't edit by hand: a check value and the number of its salt stand beside
// each value. What fails its check reads as its default, but it is still there.
class GuardedPreferences {
public:
    explicit GuardedPreferences(Runtime& runtime);

    bool Has(std::string_view key) const;
    int Int(std::string_view key, int otherwise = 0) const;
    float Float(std::string_view key, float otherwise = 0) const;
    std::string Text(std::string_view key, std::string otherwise = {}) const;
    void Set(std::string_view key, int value);
    void Set(std::string_view key, float value);
    void Set(std::string_view key, std::string_view value);
    void Set(std::string_view key, const char* value) { Set(key, std::string_view(value)); }
    void Delete(std::string_view key);
    void Save() { m_store.Save(); }

private:
    std::string CheckValue(std::string_view kind, std::string_view value, int salt) const;
    bool Holds(std::string_view key, std::string_view kind, std::string_view value) const;
    void Guard(std::string_view key, std::string_view kind, std::string_view value);

    Preferences& m_store;
    std::string m_privateText;
    std::vector<std::string> m_salts;
};
GuardedPreferences& TheGuardedPreferences();

}  // namespace engine
