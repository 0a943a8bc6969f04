#pragma once
// What the two uniform screens share (template UI/Uniforms/Screen): a pitcher and a batter of the player's team in the
// shown uniform, and the button for its state. It equips by itself and reports the other buttons to its screen.
#include "Script/UI/Shop/OfferPrice.h"
#include "engine/ui/Screen.h"

class Control_3DUniform;
class MenuButton;
namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace StaticData {
struct sd_PlayerCard;
struct sd_UniformInfo;
}  // namespace StaticData

class Uniform_BaseUI : public ScreenPart {
public:
    using Uniform = StaticData::sd_UniformInfo;
    NAMED_ENUM(eButtonState, Equip = 0, Buy, BuyGoldenPass = 3, Disable, Equiped, Confirm)

    Ref<SceneObject> m_PresetUI;  // has a look for each of the uniforms' colour presets
    Ref<SceneObject> Parent_3DRight, Parent_3DLeft, m_nameplate, m_leave;
    Ref<Label> m_uniformName;
    Ref<Sprite> Texture_UniformEmblem;
    Ref<SceneObject> GO_BTN, Button_Equip, Button_BuyGoldenPass, Button_Confirm, Go_Equiped;
    Ref<MenuButton> Button_Buy;
    FIELDS_AFTER(ScreenPart, m_PresetUI, Parent_3DRight, Parent_3DLeft, m_nameplate, m_leave, m_uniformName,
                 Texture_UniformEmblem, GO_BTN, Button_Equip, Button_BuyGoldenPass, Button_Confirm, Go_Equiped,
                 Button_Buy)
    METHODS(OnClick_HitterArrow, OnClick_PitcherArrow, OnClick_Buy, OnClick_Equip, OnClick_Confirm)

    static void PlayPayment(eGoodsType currency);

    void Set_CharacterList();  // the owned players; the line-up's pitcher and its fourth batter show first
    void Change_Uniform(const Uniform& uniform, eButtonState state, const OfferPrice& price = {});
    void Update_ButtonState(eButtonState state, const OfferPrice& price = {});
    void PlayAnim_Button() const;
    void Play_Hitter() const;
    void Play_Pitcher() const;
    void OutFocus(bool isHide);

    void OnClick_HitterArrow(eDirection direction);
    void OnClick_PitcherArrow(eDirection direction);
    void OnClick_Buy() { OnBuy.Raise(); }
    void OnClick_Confirm() { OnConfirm.Raise(); }
    void OnClick_Equip();

    Event<> OnBuy, OnConfirm;
    Event<int> OnEquip;  // the uniform's id, once the server has agreed

private:
    struct Wearer {
        std::vector<const StaticData::sd_PlayerCard*> players;
        size_t current = 0;
        Ref<Control_3DUniform> model;

        void Step(eDirection direction);
        void Wear(const Uniform& uniform, SceneObject& parent, bool isBatter);
    };

    const Uniform* mSelectUniformInfo = nullptr;
    Wearer m_hitter, m_pitcher;
    bool m_equipping = false;
};
