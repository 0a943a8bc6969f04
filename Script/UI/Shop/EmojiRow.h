#pragma once
// Emojis side by side, for an offer that shows them off.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class EmojiRow : public ScreenPart {
public:
    static constexpr std::string_view Path = "UI/Offers/EmojiRow";

    Ref<SceneObject> m_place;  // the hidden pattern
    FIELDS_AFTER(ScreenPart, m_place)

    void Set(const std::vector<int32_t>& emojiIDNs);
    void Play(bool withSound) const;

private:
    std::vector<Ref<SceneObject>> m_places;
};
