#pragma once
// A uniform, picture or frame on a shelf (template UI/Profile/Tile): owned, or locked with the way to get it.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

class AppearanceTile : public ScreenPart {
public:
    Ref<Sprite> sprite_img, sprite_priceimg;
    Ref<Label> label_caption;
    Ref<SceneObject> go_Used, go_New, go_Chosen;
    FIELDS_AFTER(ScreenPart, sprite_img, sprite_priceimg, label_caption, go_Used, go_New, go_Chosen)
    METHODS(OnClick_Me)

    virtual void OnClick_Me() = 0;
    // Swells and shrinks again. `atPeak` changes what it shows; a hidden tile runs it at once.
    void Pulse(Callback<> atPeak);

    void OnDisable() override;

protected:
    void ShowOwned(std::string_view name);
    void ShowLocked(std::string_view route);
    void ShowPrice(eGoodsType currency, int64_t price);

private:
    Routine<> PlayPulse();

    Callback<> m_atPeak;
};
