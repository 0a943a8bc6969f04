#include "Script/UI/InGame/Pitching/AimDragArea.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/Pitching/StrikeZoneView.h"
#include "engine/ui/Ui.h"

void AimDragArea::TouchDrag(Vec2 way) {
    const auto zone = KXGameEngineKXT::Living() ? StrikeZoneView::SpotOf({}) : std::nullopt;
    if (!zone) return;
    const float metre = zone->metre * ScreenScale(Object());
    IngameUI::Port().MovePitch(Vec2{Single::Camera()->IsHitterView() ? way.x : -way.x, way.y} / metre);
}

DESCRIBE(AimDragArea)
