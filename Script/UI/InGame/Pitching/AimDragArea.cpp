#include "Script/UI/InGame/Pitching/AimDragArea.h"

#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/Pitching/StrikeZoneView.h"
#include "engine/ui/Ui.h"

void AimDragArea::TouchDrag(Vec2 way) {
    const auto zone = KXGameEngineKXT::Living() ? StrikeZoneView::SpotOf({}) : std::nullopt;
    if (!zone) return;
    IngameUI::Port().DragPitch(way / (zone->metre * ScreenScale(Object())));
}

DESCRIBE(AimDragArea)
