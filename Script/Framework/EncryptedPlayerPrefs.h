#pragma once
// The guarded preference store under the names that the game uses. A value that was edited by hand reads as missing.
#include "engine/data/Preferences.h"

struct EncryptedPlayerPrefs {
    static void SetInt(std::string_view key, int value) { engine::TheGuardedPreferences().Set(key, value); }
    static void SetFloat(std::string_view key, float value) { engine::TheGuardedPreferences().Set(key, value); }
    static void SetString(std::string_view key, std::string_view value) {
        engine::TheGuardedPreferences().Set(key, value);
    }
    static int GetInt(std::string_view key, int defaultValue = 0) {
        return engine::TheGuardedPreferences().Int(key, defaultValue);
    }
    static float GetFloat(std::string_view key, float defaultValue = 0) {
        return engine::TheGuardedPreferences().Float(key, defaultValue);
    }
    static std::string GetString(std::string_view key, std::string defaultValue = {}) {
        return engine::TheGuardedPreferences().Text(key, std::move(defaultValue));
    }
    static bool HasKey(std::string_view key) { return engine::TheGuardedPreferences().Has(key); }
    static void DeleteKey(std::string_view key) { engine::TheGuardedPreferences().Delete(key); }
    static void Save() { engine::TheGuardedPreferences().Save(); }
};
