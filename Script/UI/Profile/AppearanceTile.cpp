#include "Script/UI/Profile/AppearanceTile.h"

#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"

#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void AppearanceTile::ShowOwned(std::string_view name) {
    SetLookIfAny(Object(), "Owned");
    sprite_priceimg->Object().SetActive(false);
    label_caption->SetText(name);
}

void AppearanceTile::ShowLocked(std::string_view route) {
    ShowOwned(route);
    SetLookIfAny(Object(), "Locked");
}

void AppearanceTile::ShowPrice(eGoodsType currency, int64_t price) {
    ShowLocked(KXUtil::GetThousandCommaText(price));
    sprite_priceimg->Object().SetActive(true);
    sprite_priceimg->sprite = KXUtil::Get_MoneySpriteName(currency);
}

void AppearanceTile::Pulse(Callback<> atPeak) {
    StopRoutines();
    std::exchange(m_atPeak, std::move(atPeak))();  // of a pulse that is cut short here
    if (Active()) Start(PlayPulse());
    else std::exchange(m_atPeak, {})();
}

Routine<> AppearanceTile::PlayPulse() {
    constexpr float Growth = 0.16f;
    for (float part = 0; part < 1; part += Time().UnscaledDelta() / TimeOf("Card.Replace")) {
        const float size = 1 + Growth * Sin(part * Pi);
        Place().SetLocalScale({size, size, 1});
        if (part >= 0.5f) std::exchange(m_atPeak, {})();
        co_await NextFrame();
    }
    Place().SetLocalScale({1, 1, 1});
    std::exchange(m_atPeak, {})();
}

// A screen fills its tiles anew when it comes back.
void AppearanceTile::OnDisable() {
    m_atPeak = {};
    Place().SetLocalScale({1, 1, 1});
}

DESCRIBE(AppearanceTile)
