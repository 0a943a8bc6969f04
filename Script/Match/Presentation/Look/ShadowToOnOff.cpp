#include "Script/Match/Presentation/Look/ShadowToOnOff.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"

ShadowToOnOff::ShadowToOnOff()
    : m_plain(Single::Hard()->m_bLowGameOptionToAll && Single::Hard()->m_bLowGameOptionToShadow) {}

void ShadowToOnOff::Apply(StadiumPicture& picture) const {
    constexpr float Radius = 0.45f, Darkness = 0.25f;  // metres; opacity
    picture.castShadows = !m_plain;
    if (!m_plain) return;
    for (const StadiumPicture::Figure& figure : picture.figures)
        picture.marks.push_back({figure.at, 0, Radius * figure.scale, "Ink", Darkness});
}
