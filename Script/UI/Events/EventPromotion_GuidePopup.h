#pragma once
// Announces an event promotion: it dims the screen but for one object, the lobby's banner, until that is touched.
// The carousel opens no event promotion by itself, so the game never shows it.
#include "Script/UI/Framework/BaseUI.h"

class Spotlight;
namespace engine {
class Button;
}

class EventPromotion_GuidePopup : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Event/EventPromoGuidePopup",
                                            .UIType = eUIType::Modeless,
                                            .depthGroup = 1,
                                            .IsCheckBackKey = true};

    void Set(const SceneObject& target, Button& button);  // the button does what it always does, and closes the guide
    Routine<> Set_Coroutine(const SceneObject& target, Button& button);  // ends when it has closed
    void OnClick_Exit() { Hide(); }

    void OutFocus(bool isHide) override;

    Ref<Spotlight> m_spotlight;
    FIELDS_AFTER(BaseUI, m_spotlight)
    METHODS(OnClick_Exit)

private:
    Ref<Button> EventButton;
};
