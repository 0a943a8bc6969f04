#pragma once
// The plain notice of a new season, without an offer. The lobby uses PopupNewSeason_new.
#include "Script/UI/Framework/BaseUI.h"

namespace engine {
class Label;
}

class PopupNewSeason : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/NewSeasonPopup", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<Label> m_LabelDescription;
    FIELDS_AFTER(BaseUI, m_LabelDescription)
    METHODS(OnClick_Confirm)

    Routine<> Show_Coroutine();  // ends when it has closed
    void OnClick_Confirm() { Hide(); }
};
