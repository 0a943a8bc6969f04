#pragma once
// The options of the lobbies: sound, notifications, language, and the account with its links.
#include "Script/UI/Framework/BaseUI.h"

class ListBox;
class MenuButton;
namespace engine {
class Label;
class Toggle;
}  // namespace engine

// Raised when the options close; the lobby then renews its shop banners.
struct OnOptionsClosed : GameEvent {};
// Raised when the music is switched on. A lobby with a music of its own starts it and says so.
struct OnResumeLobbyMusic : GameEvent {
    mutable bool started = false;
};

class OptionManager : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/OptionManager", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void OnClick_Language();  // shows or hides the list of languages
    void OnClick_Tutorial();
    void OnClick_Help();
    void OnClick_TermOfService();
    void OnClick_PrivacyPolicy();
    void OnClick_DeleteAccount();
    void OnClick_Social();
    void OnClick_Apple();
    void OnClick_PlayAccount();

    void OnCreate() override;
    void Focus(bool isNew) override;
    void Hide() override;

    Ref<Toggle> music, sounds, vibration, manyCameras, oneCamera, miles, kilometres;
    Ref<Toggle> chestNotices, nightNotices, clubInvitations, targetAds;
    Ref<MenuButton> language, social, apple, playAccount;
    Ref<SceneObject> languagePicker, playConnected, appleRow;
    Ref<ListBox> languages;
    Ref<Label> footer;
    FIELDS(music, sounds, vibration, manyCameras, oneCamera, miles, kilometres, chestNotices, nightNotices,
           clubInvitations, targetAds, language, social, apple, playAccount, languagePicker, playConnected, appleRow,
           languages, footer)
    METHODS(OnClick_Language, OnClick_Tutorial, OnClick_Help, OnClick_TermOfService, OnClick_PrivacyPolicy,
            OnClick_DeleteAccount, OnClick_Social, OnClick_Apple, OnClick_PlayAccount)

private:
    struct Switch;
    static std::span<const Switch> Switches();

    void Refresh();
    void OnSwitch(const Switch& row);
    void Change(Routine<> change);  // one at a time; it goes on when the screen closes
    static Routine<> RefreshAfter(Routine<> change, Ref<OptionManager> screen);

    RoutineHandle m_change;
};
