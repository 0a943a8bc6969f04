#include "Script/UI/Controls/CardStatRow.h"

#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/render/Theme.h"
#include "engine/ui/Sprite.h"

float CardStatRow::FillOf(float value) {
    constexpr float EmptyStat = 49, FillPerPoint = 1.2866f;
    return Clamp01((value - EmptyStat) * FillPerPoint / MaxStat);
}

void CardStatRow::Set(std::string_view name, float value, bool colourName) {
    m_name->SetText(name);
    ShowValue(value);
    if (colourName) m_name->color = m_filled->color;
}

void CardStatRow::ShowValue(float value) {
    m_shown = value;
    m_value->SetText(Format("{0}", value));
    m_filled->fill = FillOf(value);
    m_filled->color = KXUtil::GetStatColor(value);
    if (colourValue) m_value->color = m_filled->color;
    Write(m_gain, "");
    if (m_preview) m_preview->fill = 0;
}

Routine<> CardStatRow::Lvup_StatUpdate(int next) {
    const int now = static_cast<int>(m_shown);
    ShowValue(m_shown);
    if (now >= next) co_return;
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_target_01, Vec3{});
    for (int value = now + 1; value <= next; ++value) {
        m_gain->SetText(Format("(+{0})", value - now));
        m_preview->fill = FillOf(static_cast<float>(value));
        co_await NextFrame();
    }
}

Routine<> CardStatRow::Raise(int next) {
    constexpr float ValueChangesAfter = 0.05f, Growth = 0.06f;  // seconds; of its size
    const float length = TimeOf("Card.StatUp");
    m_effect->SetActive(true);
    for (float seconds = 0; seconds < length; seconds += Time().UnscaledDelta()) {
        const float size = 1 + Growth * Sin(seconds / length * Pi);
        Place().SetLocalScale({size, size, 1});
        if (seconds >= ValueChangesAfter && static_cast<int>(m_shown) < next) ShowValue(static_cast<float>(next));
        co_await NextFrame();
    }
    Place().SetLocalScale({1, 1, 1});
}

void CardStatRow::StopEffect() {
    Show(m_effect, false);
    Place().SetLocalScale({1, 1, 1});
}

DESCRIBE(CardStatRow)
