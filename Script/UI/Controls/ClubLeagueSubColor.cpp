#include "Script/UI/Controls/ClubLeagueSubColor.h"

#include "engine/ui/Sprite.h"

Sprite* ClubLeagueSubColor::Target() const { return mSprite ? mSprite.Get() : Object().Get<Sprite>(); }

bool ClubLeagueSubColor::IsSetWidgetGradient() const { return Target() && Target()->gradient; }

void ClubLeagueSubColor::SetColor(int tier) {
    Sprite* sprite = Target();
    if (!sprite || tier < 1 || tier > std::ssize(m_ListTintColor)) return;
    const SPRITE_COLOR& entry = m_ListTintColor[static_cast<size_t>(tier - 1)];
    if (entry.m_IsTint) sprite->color = entry.Tint;
    if (entry.m_IsGradeintTop && sprite->gradient) sprite->gradientTop = entry.Gradient_Top;
    if (entry.m_IsGradeintBottom && sprite->gradient) sprite->gradientBottom = entry.Gradient_Bottom;
}

DESCRIBE(ClubLeagueSubColor::SPRITE_COLOR)
DESCRIBE(ClubLeagueSubColor)
