#include "Script/UI/InGame/Fielding/KXUIInGame_Shift.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Touches.h"
#include "engine/ui/Tween.h"

namespace {
// In the order of the menu. Sides are named as the pitcher's camera sees them: left field lies at its right.
struct Entry {
    eSimulCtrlShift shift;
    std::string_view icon;
    eString name;
};
constexpr Entry Entries[] = {
    {eSimulCtrlShift::Base, "shift_default", eString::Vexor_Ingame_BT_Shift_Name_Basic},
    {eSimulCtrlShift::Front, "shift_forward", eString::Vexor_Ingame_BT_Shift_Name_Front},
    {eSimulCtrlShift::Back, "shift_backward", eString::Vexor_Ingame_BT_Shift_Name_Back},
    {eSimulCtrlShift::Bunt, "shift_bunt", eString::Vexor_Ingame_BT_Shift_Name_Bunt},
    {eSimulCtrlShift::Left, "shift_left", eString::Vexor_Ingame_BT_Shift_Name_Right},
    {eSimulCtrlShift::Right, "shift_right", eString::Vexor_Ingame_BT_Shift_Name_Left},
};
}  // namespace

bool KXUIInGame_Shift::IsWanted() const { return Skills().IsShiftOpen(); }
void KXUIInGame_Shift::OnCreate() {
    IngameUI::OnCreate();
    TheTouches().onPress.Add(::Call<&KXUIInGame_Shift::OnPressAnywhere>(this));
    if (m_goShiftBtn && MatchKinds::Current() & (MatchKinds::Relayed | MatchKinds::League))
        m_goShiftBtn->place.SetLocalPosition({insteadOfWalk.x, insteadOfWalk.y, 0});
}
void KXUIInGame_Shift::ShowEffect(std::optional<eSimulCtrlShift> shift) const {
    using enum eSimulCtrlShift;
    constexpr eSimulCtrlShift WithEffect[] = {Back, Front, Left, Right, Base};
    for (size_t i = 0; i < std::min(m_EffectsSHift.size(), std::size(WithEffect)); ++i) {
        m_EffectsSHift[i]->SetActive(shift == WithEffect[i]);
        if (shift == WithEffect[i]) m_EffectsSHift[i]->Get<KeyMotion>()->Play("Flash");
    }
}
void KXUIInGame_Shift::Init() {
    ShowEffect({});
    if (const KXGameState* state = Single::GameState()) SelectShift(state->m_eSimulCtrlShiftMode, false);
    OnClickCloseShift();
}
void KXUIInGame_Shift::SelectShift(eSimulCtrlShift shift, bool activeEffect) {
    if (activeEffect && !Port().Shift(shift)) return;
    if (activeEffect) ShowEffect(shift);
    for (size_t i = 0; i < std::size(Entries); ++i) {
        const bool on = Entries[i].shift == shift;
        if (i < m_arrayOn.size() && m_arrayOn[i]) m_arrayOn[i]->SetActive(on);
        if (!on) continue;
        if (m_shiftIcon) m_shiftIcon->sprite = Entries[i].icon;
        if (m_shiftLabel) m_shiftLabel->SetText(Extensions::Get(Entries[i].name));
    }
}

void KXUIInGame_Shift::OnClickShift() {
    if (m_goShiftMenu) m_goShiftMenu->SetActive(true);
    if (m_goShiftBtn) m_goShiftBtn->SetActive(false);
    if (!m_tweenShift) return;
    m_tweenShift->Reset();
    m_tweenShift->PlayForward();
}
void KXUIInGame_Shift::OnClickCloseShift() {
    if (m_goShiftMenu) m_goShiftMenu->SetActive(false);
    if (m_goShiftBtn) m_goShiftBtn->SetActive(true);
}
void KXUIInGame_Shift::OnClickShiftOf(eSimulCtrlShift shift) {
    SelectShift(shift, true);
    OnClickCloseShift();
}
void KXUIInGame_Shift::OnPressAnywhere(SceneObject* object, bool begins) {
    if (!begins || !m_goShiftMenu || !m_goShiftMenu->ActiveSelf()) return;
    if (!object || (object != m_goShiftMenu.Get() && object->Parent() != m_goShiftMenu.Get())) OnClickCloseShift();
}

void KXUIInGame_Shift::OpenSample() {
    PlaySampleTo(eGameStep::SelectBallType, false);
    Skills().OpenShift({});
    Object().SetActive(true);
    OnClickShift();
}

INGAME_UI(KXUIInGame_Shift)
