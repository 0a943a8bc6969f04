#include "Script/UI/InGame/Hud/InfoDrawer.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "engine/render/Theme.h"
#include "engine/ui/DrawShift.h"

void InfoDrawer::OnEnable() {
    m_chosen = EncryptedPlayerPrefs::GetInt(Object().name) == 1;
    m_open = 0;
    Put();
}
void InfoDrawer::Toggle() {
    m_chosen = !IsOpened();
    EncryptedPlayerPrefs::SetInt(Object().name, m_chosen);
}
void InfoDrawer::OnFrame() {
    m_open = Clamp01(m_open + (IsOpened() ? 1.0f : -1.0f) * Time().UnscaledDelta() / TimeOf("MatchPanel"));
    Put();
}
void InfoDrawer::Put() const {
    constexpr float Way = 24;  // units
    if (auto* shift = Object().Get<DrawShift>()) {
        shift->opacity = m_open;
        shift->rise = (1 - m_open) * Way;
    }
}

DESCRIBE(InfoDrawer)
