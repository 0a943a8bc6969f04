#pragma once
// Announces the opening of the ranked league. It can't be closed in its first moments.
#include "Script/UI/Framework/BaseUI.h"

namespace engine {
class Label;
}

class VexorLeague_EventOpen : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/VexorLeague/Vexor_LeagueOpen_EFFECT",
                                            .UIType = eUIType::Modeless};

    void Show(Callback<> onClick);  // runs when the player closes the screen
    void OnClick_Close();

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<Label> m_openPopupDesc;
    float HoldingSecond = 0;
    FIELDS(m_openPopupDesc, HoldingSecond)
    METHODS(OnClick_Close)

private:
    Callback<> m_onClick;
    double mFinish_HoldingTime = 0;  // of the frame clock
};
