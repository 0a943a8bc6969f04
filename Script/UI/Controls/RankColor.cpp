#include "Script/UI/Controls/RankColor.h"

#include "Script/Framework/KXUtil.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace {

int RankOf(eCardGrade grade) { return static_cast<int>(grade) - static_cast<int>(eCardGrade::Common); }
int RankOf(eClubLeague league) { return static_cast<int>(league); }
bool IsRank(int rank) { return rank >= 0 && rank < 4; }
Color OfRank(const std::array<Color, 4>& colors, int rank) {
    return colors[IsRank(rank) ? static_cast<size_t>(rank) : 0];
}

}  // namespace

bool RankColor::IsSetWidgetGradient() const {
    if (const auto* sprite = Object().Get<Sprite>()) return sprite->gradient;
    const auto* label = Object().Get<Label>();
    return label && label->gradient;
}

void RankColor::Apply(const Colors& colors) const {
    if (auto* widget = Object().Get<Widget>(); widget && m_IsTint) widget->color = colors.tint;
    auto* label = Object().Get<Label>();
    auto* sprite = Object().Get<Sprite>();
    if (!label && !sprite) return KXUtil::Log("{0}", "Sprite, Label is null");
    const auto setGradient = [&](auto& widget) {
        if (m_IsGradeintTop) widget.gradientTop = colors.gradientTop;
        if (m_IsGradeintBottom) widget.gradientBottom = colors.gradientBottom;
    };
    if (label && label->gradient) setGradient(*label);
    else if (sprite && sprite->gradient) setGradient(*sprite);
    if (m_IsLabelEffect && label && label->effect != TextEffect::None) label->effectColor = colors.labelEffect;
}

void RankColor::ApplySprite(const std::array<const std::string*, 4>& names, int rank) const {
    auto* sprite = m_IsSpriteChange && IsRank(rank) ? Object().Get<Sprite>() : nullptr;
    if (sprite) sprite->sprite = *names[static_cast<size_t>(rank)];
}

Color PlayerCardGradeColor::GRADE_COLOR::GetColor(eCardGrade grade) const {
    return OfRank({m_COMMON, m_RARE, m_EPIC, m_LEGEND}, RankOf(grade));
}
void PlayerCardGradeColor::SetColor(eCardGrade grade) {
    Apply({m_Tint.GetColor(grade), m_GradeintTop.GetColor(grade), m_GradeintBottom.GetColor(grade),
           m_LabelEffect.GetColor(grade)});
    ChangeSprite(grade);
}
void PlayerCardGradeColor::ChangeSprite(eCardGrade grade) {
    ApplySprite({&m_Sprite_COMMON, &m_Sprite_RARE, &m_Sprite_EPIC, &m_Sprite_LEGEND}, RankOf(grade));
}

Color ClubLeagueColor::LEAGUE_COLOR::GetColor(eClubLeague league) const {
    return OfRank({m_BRONZE, m_SILVER, m_GOLD, m_PLATINUM}, RankOf(league));
}
void ClubLeagueColor::SetColor(eClubLeague league) {
    Apply({m_Tint.GetColor(league), m_GradeintTop.GetColor(league), m_GradeintBottom.GetColor(league),
           m_LabelEffect.GetColor(league)});
    ChangeSprite(league);
}
void ClubLeagueColor::ChangeSprite(eClubLeague league) {
    ApplySprite({&m_Sprite_BRONZE, &m_Sprite_SILVER, &m_Sprite_GOLD, &m_Sprite_PLATINUM}, RankOf(league));
}

DESCRIBE(RankColor)
DESCRIBE(PlayerCardGradeColor::GRADE_COLOR)
DESCRIBE(PlayerCardGradeColor)
DESCRIBE(ClubLeagueColor::LEAGUE_COLOR)
DESCRIBE(ClubLeagueColor)
