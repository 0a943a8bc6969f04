#include "Script/Data/Options/KXGlobalKXT.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Records/GameConfig.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Sprite.h"

KXGlobalKXT* Single::Global() { return &Runtime::Current().Service<KXGlobalKXT>(); }

bool KXGlobalKXT::CheatMode() const { return m_bCheatMode && (!GameConfig::IsInit() || GameConfig::IsDevOption()); }

namespace {
template<class T> void SaveNow(std::string_view key, T value) {
    ShowDice scope;  // the store salts what it guards
    TheGuardedPreferences().Set(key, value);
    TheGuardedPreferences().Save();
}
}  // namespace
void KXGlobalKXT::SetEmblemSprite(Sprite* sprite, std::string_view name) {
    if (!sprite) return;
    sprite->sprite = Replace(name, "_dis", "");
    sprite->grey = sprite->sprite == name ? 0 : 1;
}

void KXGlobalKXT::SaveOption(std::string_view key, int value) { SaveNow(key, value); }
void KXGlobalKXT::SaveOption(std::string_view key, float value) { SaveNow(key, value); }
void KXGlobalKXT::SaveOption(std::string_view key, std::string_view value) { SaveNow(key, value); }

void GameData::Store(bool& option, bool on, std::string_view key) {
    option = on;
    ThePreferences().Set(key, on ? 1 : 0);
}
void GameData::Init() {
    for (auto [option, key] : {std::pair(&BGM, "Option_BGM"), std::pair(&SFX, "Option_SFX"),
                               std::pair(&Vibrate, "Option_Vibrate"), std::pair(&MultiCamera, "Option_MultiCamera")})
        *option = ThePreferences().Int(key, 1) == 1;
}
void GameData::Clear() {
    BGM = SFX = Vibrate = BoxAlert = NightAlert = true;
    MPH = false;
}
void GameData::InitAdvertisePolicy() {
    if (IsKorea()) {
        if (m_Platform.IsAdvertiseTerm) BoxAlert = m_Platform.IsAdvertiseTerm();
        if (m_Platform.IsAdvertiseNightTerm) NightAlert = m_Platform.IsAdvertiseNightTerm();
    } else if (m_Platform.IsLocalPush) {
        BoxAlert = m_Platform.IsLocalPush();
        NightAlert = true;
    }
}
void GameData::SetAdvertisePolicy(bool boxAlert, bool nightAlert) {
    if (IsKorea()) {
        if (boxAlert == BoxAlert && nightAlert == NightAlert) return;
        BoxAlert = boxAlert;
        NightAlert = nightAlert;
        if (m_Platform.SetAdvertisePolicy) m_Platform.SetAdvertisePolicy(boxAlert, nightAlert);
    } else if (boxAlert != BoxAlert || (m_Platform.IsLocalPush && boxAlert != m_Platform.IsLocalPush())) {
        BoxAlert = boxAlert;
        NightAlert = true;
        if (m_Platform.SetLocalPush) m_Platform.SetLocalPush(boxAlert);
    }
}
void GameData::SetRegion() {
    KFSLocalization::DefaultLanguage(IsKorea() ? eLanguage::Korean : eLanguage::English);
    MPH = ThePreferences().Int("Option_MPH", IsKorea() ? 0 : 1) == 1;
    KFSLocalization::LoadKFS();
}
