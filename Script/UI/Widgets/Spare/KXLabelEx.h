#pragma once
// A label that a second label repeats as its shadow, and whose colour may run through a gradient picture.
#include "engine/ui/Label.h"

namespace engine {
struct Texture;
}

class KXLabelEx : public Label {
public:
    std::shared_ptr<const Texture> mGradientTexture;  // none: a plain label
    std::string gradientPicture;                      // a path of content, from which a template fills mGradientTexture
    float mScroolSpeedX = 0, mScroolSpeedY = 0;       // passes through the picture a second
    Ref<Label> mLabel_Shadow;
    Vec2 mV2_ShaodwPos;
    FIELDS_AFTER(Label, gradientPicture, mScroolSpeedX, mScroolSpeedY, mLabel_Shadow, mV2_ShaodwPos)

    void SetText(std::string_view text) override;  // the shadow's too
    std::string shadow_text() const { return mLabel_Shadow ? mLabel_Shadow->Text() : std::string(); }
    void Set_ShadowText(std::string_view text, std::optional<Vec2> shadowPos = {});  // an empty text hides the shadow
    void Set_ShadowText(std::optional<Vec2> shadowPos = {}) { Set_ShadowText(Text(), shadowPos); }

    void OnEnable() override;
    void Draw(Canvas& canvas, Rect r) override;

private:
    void PlaceShadow() const;
    Color GradientNow() const;
};
