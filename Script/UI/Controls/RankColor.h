#pragma once
// Components that dress the widget on their object by a card's grade or a club's league. The template switches on what
// changes and gives a value for each of the four ranks: `m_IsTint = true | m_Tint = Paper Paper Paper Ink`.
#include "Script/Game.h"
#include "engine/ui/Control.h"

class RankColor : public Control {
public:
    bool m_IsTint = false, m_IsGradeintTop = false, m_IsGradeintBottom = false, m_IsLabelEffect = false;
    bool m_IsSpriteChange = false;
    FIELDS_AFTER(Control, m_IsTint, m_IsGradeintTop, m_IsGradeintBottom, m_IsLabelEffect, m_IsSpriteChange)

protected:
    struct Colors {
        Color tint, gradientTop, gradientBottom, labelEffect;
    };
    void Apply(const Colors& colors) const;
    void ApplySprite(const std::array<const std::string*, 4>& names, int rank) const;  // nothing outside 0 to 3

public:
    // Not called by the game itself.
    bool IsSetWidgetGradient() const;
};

class PlayerCardGradeColor : public RankColor {
public:
    struct GRADE_COLOR : Record {
        Color m_COMMON, m_RARE, m_EPIC, m_LEGEND;
        FIELDS(m_COMMON, m_RARE, m_EPIC, m_LEGEND)
        Color GetColor(eCardGrade grade) const;  // Common's for any value that is no grade
    };
    GRADE_COLOR m_Tint, m_GradeintTop, m_GradeintBottom, m_LabelEffect;
    std::string m_Sprite_COMMON, m_Sprite_RARE, m_Sprite_EPIC, m_Sprite_LEGEND;
    FIELDS_AFTER(RankColor, m_Tint, m_GradeintTop, m_GradeintBottom, m_LabelEffect, m_Sprite_COMMON, m_Sprite_RARE,
                 m_Sprite_EPIC, m_Sprite_LEGEND)

    void SetColor(eCardGrade grade);
    void ChangeSprite(eCardGrade grade);
};

class ClubLeagueColor : public RankColor {
public:
    struct LEAGUE_COLOR : Record {
        Color m_BRONZE, m_SILVER, m_GOLD, m_PLATINUM;
        FIELDS(m_BRONZE, m_SILVER, m_GOLD, m_PLATINUM)
        Color GetColor(eClubLeague league) const;  // Bronze's for any value that is no league
    };
    LEAGUE_COLOR m_Tint, m_GradeintTop, m_GradeintBottom, m_LabelEffect;
    std::string m_Sprite_BRONZE, m_Sprite_SILVER, m_Sprite_GOLD, m_Sprite_PLATINUM;
    FIELDS_AFTER(RankColor, m_Tint, m_GradeintTop, m_GradeintBottom, m_LabelEffect, m_Sprite_BRONZE, m_Sprite_SILVER,
                 m_Sprite_GOLD, m_Sprite_PLATINUM)

    void SetColor(eClubLeague league);
    void ChangeSprite(eClubLeague league);
};
