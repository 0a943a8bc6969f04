#pragma once
// One patch of the picker, with the club league that unlocks it.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class ClubTrophy;
struct sd_ClubLogoData;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class ClubLogoListItem : public ScreenPart {
public:
    Ref<Sprite> m_SpriteLogo;
    Ref<SceneObject> Go_LogoConditon;
    Ref<Label> Label_Condition;
    Ref<ClubTrophy> m_ClubTrophy;
    Ref<SceneObject> m_Lock;
    FIELDS_AFTER(ScreenPart, m_SpriteLogo, Go_LogoConditon, Label_Condition, m_ClubTrophy, m_Lock)
    METHODS(OnClick_Logo)

    void Set(const sd_ClubLogoData& logo, Callback<ClubLogoListItem&> onSelect);
    void SetLock(bool locked);
    Routine<> PlayUnlock();  // the lock goes away
    void OnClick_Logo();

    const sd_ClubLogoData* m_LogoData = nullptr;
    bool IsLock = false;

private:
    void ShowOpening(float part);

    Callback<ClubLogoListItem&> OnSelectLogo;
};
