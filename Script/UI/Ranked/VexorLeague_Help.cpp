#include "Script/UI/Ranked/VexorLeague_Help.h"

#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Widgets/ObjectActivator.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/StateLooks.h"

void VexorLeague_Help::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    currentIndex = -1;
    SetPage(0);
}

void VexorLeague_Help::SetPage(int index) {
    if (std::exchange(currentIndex, index) == index) return;
    for (const SceneObject* tab : ani_page) SetLookIfAny(*tab, tab->Sibling() == index ? "On" : "Off");
    objectActivator->ActiveObject(index);
    objectActivator->Get(index)->GetDown<ScrollView>()->ResetPosition();
}

DESCRIBE(VexorLeague_Help)
SCREEN(VexorLeague_Help, [](VexorLeague_Help& help) { help.SetPage(1); })
