#pragma once
// The ranked mode's help: five pages, a tab for each.
#include "Script/UI/Framework/BaseUI.h"

class ObjectActivator;

class VexorLeague_Help : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/VexorLeague/Vexor_HelpPopup", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void SetPage(int index);  // from 0; a page opens scrolled to its start
    void Focus(bool isNew) override;

    Ref<ObjectActivator> objectActivator;
    std::vector<Ref<SceneObject>> ani_page;  // the tabs, with the looks On and Off
    FIELDS(objectActivator, ani_page)
    METHODS(SetPage)

private:
    int currentIndex = -1;
};
