#include "Script/UI/Controls/Control_ReplaceCard.h"

#include "engine/render/Theme.h"
#include "engine/ui/Widget.h"

void Control_ReplaceCard::PlayAnim(Callback<> onReplace, Callback<> onFinish) {
    Finish();
    m_onReplace = std::move(onReplace);
    m_onFinish = std::move(onFinish);
    m_played = 0;
    m_select->Object().SetActive(true);
    m_replace->Object().SetActive(true);
    m_replace->SetAlpha(0);
    if (!Active()) Finish();
}

void Control_ReplaceCard::OnFrame() {
    if (!m_played) return;
    const float part = Clamp01((*m_played += Time().UnscaledDelta()) / TimeOf("Card.Replace"));
    m_replace->SetAlpha(Clamp01(1.5f * Sin(part * Pi)));
    m_arrows->place.SetLocalEuler({0, 0, -360 * part});
    if (part >= 0.5f) std::exchange(m_onReplace, {})();
    if (part >= 1) Finish();
}

void Control_ReplaceCard::Finish() {
    if (!std::exchange(m_played, std::nullopt) || Runtime::Current().Quitting()) return;
    if (m_select) m_select->Object().SetActive(false);
    if (m_replace) m_replace->Object().SetActive(false);
    if (m_arrows) m_arrows->place.SetLocalEuler({});
    std::exchange(m_onReplace, {})();
    std::exchange(m_onFinish, {})();
}

DESCRIBE(Control_ReplaceCard)
