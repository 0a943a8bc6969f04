#pragma once
// The box in the lobby's corner: the player's picture in its frame, his level and club, and a dot for what is new in
// his profile.
#include "engine/ui/Screen.h"

class ClubLogoUI;
class ClubName;
class ExtensionIcon;
struct OnProfileAlarm;
namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

class LobbyUserUI : public ScreenPart {
public:
    void Set();
    void OnCreate() override;

    Ref<Label> label_level;
    Ref<ProgressBar> experience;
    Ref<ExtensionIcon> facebook_Icon;
    Ref<ClubName> m_ClubName;
    Ref<ClubLogoUI> m_ClubLogoUI;
    Ref<SceneObject> m_goAlarm;  // may be none
    FIELDS_AFTER(ScreenPart, label_level, experience, facebook_Icon, m_ClubName, m_ClubLogoUI, m_goAlarm)

private:
    void OnProfileAlarm(const ::OnProfileAlarm& event);
    void ShowClub();
};
