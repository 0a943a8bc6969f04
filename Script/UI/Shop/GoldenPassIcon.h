#pragma once
// The uniform and the emoji that only this season's golden pass gives. The emoji plays again and again.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class EmojiRow;
namespace engine {
class Sprite;
}

class GoldenPassIcon : public ScreenPart {
public:
    static constexpr std::string_view Path = "UI/Offers/GoldenPassIcon";

    Ref<Sprite> m_SpriteUnifrom;
    Ref<EmojiRow> m_emojiPosition;
    FIELDS_AFTER(ScreenPart, m_SpriteUnifrom, m_emojiPosition)

    void Set();
    void OnFrame() override;

private:
    float mAniTime = 2;  // seconds since the emoji last played
};
