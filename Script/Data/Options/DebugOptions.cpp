#include "Script/Data/Options/DebugOptions.h"

#include "engine/data/Preferences.h"

namespace {
constexpr std::string_view FinishPurchaseKey = "IsFinishPurcahse";
constexpr std::string_view TermPrivacyKey = "Test_Check_TermPrivacy";
constexpr std::string_view CustomPackageKey = "TimeCustomPackage";
constexpr std::string_view LoginFailKey = "LoginFailCount";
}  // namespace

bool DebugOptions::IsFinishPurcahse() { return ThePreferences().Int(FinishPurchaseKey, 1) == 1; }
void DebugOptions::IsFinishPurcahse(bool on) { ThePreferences().Set(FinishPurchaseKey, on ? 1 : 0); }

bool DebugOptions::Check_TermPrivacy() { return ThePreferences().Int(TermPrivacyKey) == 1; }
void DebugOptions::Check_TermPrivacy(bool on) { ThePreferences().Set(TermPrivacyKey, on ? 1 : 0); }

bool DebugOptions::Time_CustomPackage() { return ThePreferences().Int(CustomPackageKey) == 1; }
void DebugOptions::Time_CustomPackage(bool on) { ThePreferences().Set(CustomPackageKey, on ? 1 : 0); }

int DebugOptions::LoginFailCount() { return ThePreferences().Int(LoginFailKey); }
void DebugOptions::LoginFailCount(int count) { ThePreferences().Set(LoginFailKey, count); }
