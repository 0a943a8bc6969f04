#pragma once
// The celebration of a pass that has just been bought. It can't be left, and closes itself.
#include "Script/UI/Framework/BaseUI.h"

class GoldenPassIcon;

class SeasonPass_BuyAction : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Profile/NewSeasonPass_BuyAction", .UIType = eUIType::Modeless, .HoldsBackKey = true};

    Ref<SceneObject> m_GoldenPass, m_PlatinumPass;
    Ref<GoldenPassIcon> m_prizes;
    FIELDS_AFTER(BaseUI, m_GoldenPass, m_PlatinumPass, m_prizes)
    METHODS(OnOpenEvent)

    void Set(bool isPlatinumPass);
    void OnOpenEvent();  // the ticket has landed

    void Focus(bool isNew) override;

private:
    Routine<> IHide(double delay);
};
