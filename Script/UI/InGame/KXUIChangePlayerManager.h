#pragma once
// Brings a substitute in: a reliever while the user fields, a pinch hitter or runner while he bats.
#include "Script/UI/InGame/PausingPopup.h"

class KXUIChangePlayerToAttacker;
class KXUIChangePlayerToBase;
class KXUIChangePlayerToDefender;
namespace engine {
class Button;
}  // namespace engine

class KXUIChangePlayerManager : public PausingPopup {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "InGame/UIPrefab/Popup/Panel - ChangePlayer", .UIType = eUIType::Modeless, .depthGroup = 2};
    void OnFrame() override;
    void OpenSample() override;

    void Init();  // opens it
    void OnEventToChange();
    void OnEventToClose() { ClosePopup(); }

    Ref<Button> m_pButtonChange;
    Ref<KXUIChangePlayerToAttacker> m_pAttacker;
    Ref<KXUIChangePlayerToDefender> m_pDefender;
    FIELDS(m_pButtonChange, m_pAttacker, m_pDefender)
    METHODS(OnEventToChange, OnEventToClose)

private:
    ePauseReason Reason() const override;
    bool IsChange() const;

    Ref<KXUIChangePlayerToBase> m_pActivePanel;
};
