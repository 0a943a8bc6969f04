#pragma once
// The short celebration after a growth fund has been bought. A touch skips it.
#include "Script/UI/Framework/BaseUI.h"

class GrowthFundOpen : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Player/GrowthFund_Open", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    FIELDS_AFTER(BaseUI)
    METHODS(OnClick_BG)

    Routine<> Set_Coroutine();  // ends when it has closed
    void OnClick_BG() { Hide(); }

private:
    Routine<> CloseLater();
};
