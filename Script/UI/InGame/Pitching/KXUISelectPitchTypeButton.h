#pragma once
// One pitch that he can throw: where it breaks to, its name, how well he throws it.
#include "Script/Framework/Enums/Pitch.h"
#include "engine/ui/Touches.h"

class Fx_SuviPitchButton;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUISelectPitchTypeButton : public engine::Control, public engine::Touchable {
public:
    Ref<Sprite> m_pArrow;
    Ref<Label> m_pName, m_pPitchStat;
    Ref<SceneObject> m_goSkillEffect;    // a skill of his makes this pitch better now
    Ref<Fx_SuviPitchButton> m_SuviTrap;  // the batter may be waiting for it
    Ref<SceneObject> m_goSpecialOn;      // the frame of a character's own pitch
    FIELDS_AFTER(engine::Control, m_pArrow, m_pName, m_pPitchStat, m_goSkillEffect, m_SuviTrap, m_goSpecialOn)

    // Without callbacks it only shows the pitch.
    void SetButton(Callback<ePitchType> press, Callback<> release, int stat, ePitchType type);
    void PlayEntry(float delay);
    static std::string_view ArrowOf(ePitchType type);  // the icon of its break, as the camera sees it
    void SetState(bool isSelected);
    bool IsSelected() const { return m_selected; }
    void SetActive(bool isActive);

    void OnFrame() override;
    void TouchPress(bool begins) override;

    ePitchType m_ePitchType = ePitchType::None;

private:
    bool IsBetterBySkill() const;
    bool IsSigned() const;  // by a catcher who makes it better
    void ShowTrap() const;
    Callback<ePitchType> m_pEventToPress;
    Callback<> m_pEventToRelease;
    bool m_selected = false;
    float m_bounced = 0;  // seconds since the catcher signed it
};
