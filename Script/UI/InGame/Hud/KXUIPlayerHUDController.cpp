#include "Script/UI/InGame/Hud/KXUIPlayerHUDController.h"

#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"

void KXUIPlayerHUDController::Set(const KXPlayerInfo& info, eStatType stat) {
    const float value = MatchFacts::StatOf(info, stat);
    Write(m_labelPlayerName, Upper(MatchFacts::PlayerName(info)));
    m_labelPlayerName->color = MatchFacts::GradeColour(info);
    Write(m_labelAbility, Format("{0} {1:N0}", MatchFacts::StatName(stat), value));
    m_labelAbility->color = MatchFacts::OnInk(GetColorToAbility(value));
    Show(m_spritePlayerImage, info.Health <= 0);
}
Color KXUIPlayerHUDController::GetColorToAbility(float value) {
    static constexpr struct {
        float upTo;
        int r, g, b;
    } Scale[] = {{40, 255, 255, 255}, {60, 255, 255, 0}, {80, 0, 176, 80}, {100, 0, 176, 240}, {120, 112, 48, 160}};
    for (const auto& row : Scale)
        if (value <= row.upTo) return KXHardKXT::ColorRGB(row.r, row.g, row.b);
    return KXHardKXT::ColorRGB(255, 0, 0);
}

DESCRIBE(KXUIPlayerHUDController)
