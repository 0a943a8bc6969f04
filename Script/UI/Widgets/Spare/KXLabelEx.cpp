/*
 * Passes its text on to a shadow label and tints itself by one pixel of a gradient picture, picked
 * anew from the time at each draw. Set_ShadowText also copies font size and overflow limits, so
 * that both labels wrap alike.
 */
#include "Script/UI/Widgets/Spare/KXLabelEx.h"

#include "engine/render/Texture.h"

void KXLabelEx::SetText(std::string_view text) {
    Label::SetText(text);
    if (mLabel_Shadow) mLabel_Shadow->SetText(text);
}

void KXLabelEx::Set_ShadowText(std::string_view text, std::optional<Vec2> shadowPos) {
    if (!mLabel_Shadow) return;
    mLabel_Shadow->Object().SetActive(!text.empty());
    if (text.empty()) return;
    mLabel_Shadow->fontSize = fontSize;
    mLabel_Shadow->overflowWidth = overflowWidth;
    mLabel_Shadow->overflowHeight = overflowHeight;
    mLabel_Shadow->SetText(text);
    if (!shadowPos) return;
    mV2_ShaodwPos = *shadowPos;
    PlaceShadow();
}

void KXLabelEx::OnEnable() {
    Label::OnEnable();
    if (!mGradientTexture && !gradientPicture.empty()) mGradientTexture = Texture::FromContent(gradientPicture);
    if (mLabel_Shadow && mLabel_Shadow->Object().ActiveSelf()) PlaceShadow();
}

// Callers must have checked that there is a shadow.
void KXLabelEx::PlaceShadow() const { mLabel_Shadow->Place().SetLocalPosition({mV2_ShaodwPos.x, mV2_ShaodwPos.y, 0}); }

void KXLabelEx::Draw(Canvas& canvas, Rect r) {
    // The tint is only lent for this draw: without putting the own colour back, the tints would
    // multiply from frame to frame.
    const Color own = std::exchange(color, color * GradientNow());
    Label::Draw(canvas, r);
    color = own;
}

Color KXLabelEx::GradientNow() const {
    if (!mGradientTexture || mGradientTexture->rgba.empty()) return {};
    const auto pixel = [](float speed, int size) {
        const double passes = Time().FrameNow() * speed;
        // The fraction of the current pass picks the pixel: speed 0.5 at 1.5 seconds is 0.75 of a
        // pass, so pixel 3 of 4. The minimum keeps rounding from going past the last one.
        return static_cast<size_t>(std::min(ToInt((passes - std::floor(passes)) * size), size - 1));
    };
    const Texture& picture = *mGradientTexture;
    const size_t at =
        pixel(mScroolSpeedY, picture.height) * static_cast<size_t>(picture.width) + pixel(mScroolSpeedX, picture.width);
    const auto channel = [&](size_t i) { return std::to_integer<int>(picture.rgba[at * 4 + i]) / 255.0f; };
    return {channel(0), channel(1), channel(2), channel(3)};
}

DESCRIBE(KXLabelEx)
