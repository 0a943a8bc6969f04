#include "Script/DevTools/Tools/ToolStage.h"

#include "Script/Look/FigureView.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/scene/Template.h"

SceneObject& ToolStage::Show(std::string_view part) {
    const ToolStage& stage = *KXUIManager::Instance()->OpenUI<ToolStage>();
    return *Instantiate(Template::FromContent(Format("UI/DevTools/{0}", part)), stage.room);
}

void TurnByDrag::TouchDrag(Vec2 moved) { Object().GetDown<FigureView>()->turn += moved.x; }

DESCRIBE(ToolStage)
DESCRIBE(TurnByDrag)
SAMPLE("ToolStage", [] { ToolStage::Show("Figure").GetDown<FigureView>()->look = FigureLook(); })
