#pragma once
// Where the player's fielders stand before a pitch: a button that tells it, and a menu of six. A catcher's skill opens
// the panel.
#include "Script/Framework/Enums/Actors.h"
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Label;
class Sprite;
class TweenPosition;
}  // namespace engine

class KXUIInGame_Shift : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/InGame/Panels/Panel - Shift", .UIType = eUIType::Modeless, .depthGroup = 2};

    bool IsWanted() const override;
    void OnCreate() override;
    void OnEnable() override { Init(); }
    void OpenSample() override;
    void Init();                                                 // closed, with the present shift
    void SelectShift(eSimulCtrlShift shift, bool activeEffect);  // activeEffect: chosen now, and told

    void OnClickShift();
    void OnClickCloseShift();
    void OnClickShiftOf(eSimulCtrlShift shift);  // an entry of the menu

    Ref<SceneObject> m_goShiftMenu, m_goShiftBtn;
    std::vector<Ref<SceneObject>> m_arrayOn;       // marks of the entries, in the order of the menu
    std::vector<Ref<SceneObject>> m_EffectsSHift;  // flash the choice over the field: Back, Front, Left, Right, Base
    Ref<TweenPosition> m_tweenShift;               // slides the menu in
    Ref<Sprite> m_shiftIcon;
    Ref<Label> m_shiftLabel;
    Vec2 insteadOfWalk;  // where the button stands in matches over the relay, which show no WALK
    FIELDS(insteadOfWalk, m_goShiftMenu, m_goShiftBtn, m_arrayOn, m_EffectsSHift, m_tweenShift, m_shiftIcon,
           m_shiftLabel)
    METHODS(OnClickShift, OnClickCloseShift, OnClickShiftOf)

private:
    void ShowEffect(std::optional<eSimulCtrlShift> shift) const;  // and hides the others
    void OnPressAnywhere(SceneObject* object, bool begins);
};
