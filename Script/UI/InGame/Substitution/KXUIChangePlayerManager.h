#pragma once
// Brings a substitute in: a reliever while the user fields, a pinch hitter or runner while he bats.
//
// In a match against another player the two popups keep each other informed. The relay offers no such substitution and
// drops their messages, so there the state bar does not open the popup.
#include "Script/UI/InGame/PausingPopup.h"

class KXUIChangePlayerToAttacker;
class KXUIChangePlayerToBase;
class KXUIChangePlayerToDefender;
namespace engine {
class Button;
class Label;
}  // namespace engine
namespace Tcp::PVP {
struct C2C_ChangePlayer;
struct C2C_ChangePopup;
}  // namespace Tcp::PVP

class KXUIChangePlayerManager : public PausingPopup {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "InGame/UIPrefab/Popup/Panel - ChangePlayer", .UIType = eUIType::Modeless, .depthGroup = PopupGroup};
    void OnCreate() override;
    void OnFrame() override;
    void OpenSample() override;

    void Init();  // opens it
    void OnEventToChange();
    void OnEventToClose() { ClosePopup(); }

    Ref<Button> m_pButtonChange;
    Ref<KXUIChangePlayerToAttacker> m_pAttacker;
    Ref<KXUIChangePlayerToDefender> m_pDefender;
    Ref<SceneObject> m_goPvPTime;  // over the relay the choice has a time limit
    Ref<Label> m_labelPvPChageTime;
    FIELDS(m_pButtonChange, m_pAttacker, m_pDefender, m_goPvPTime, m_labelPvPChageTime)
    METHODS(OnEventToChange, OnEventToClose)

private:
    ePauseReason Reason() const override;
    void OnClosed() override;
    bool IsChange() const;
    int& Budget();
    Routine<> CountDown();
    void SendPopup(bool isOpen) const;
    void ChangePopup(const Tcp::PVP::C2C_ChangePopup& message);
    void ChangePlayer(const Tcp::PVP::C2C_ChangePlayer& message);
    void SetWaiting(bool isWaiting);  // for the opponent's choice

    int m_iPvP_PitcherMaxTime = 20, m_iPvP_HitterMaxTime = 20;  // seconds left for the whole match
    bool m_isWaiting = false;
    RoutineHandle m_countdown;
    Ref<KXUIChangePlayerToBase> m_pActivePanel;
};
