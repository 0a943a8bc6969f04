#pragma once
// Shows what a bought piggy bank has paid out. When it closes, the gold flies to the currency bar.
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/UI/Framework/BaseUI.h"

namespace engine {
class Label;
}

class PopupPiggyBank_Get : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup_PiggyBank_Get", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<Label> Label_GetValue;
    FIELDS_AFTER(BaseUI, Label_GetValue)
    METHODS(Hide)

    void Set(KXUtil::Results rewards);

    void Focus(bool isNew) override;
    void Hide() override;

private:
    KXUtil::Results mListReward;
};
