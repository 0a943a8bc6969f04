#include "Script/DevTools/Cheats/KXUICheatManager.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/DevTools/Tools/ToolStage.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Platform/StandIns/LocalNotifications.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Framework/FadeUI.h"
#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_ReplacePlayer.h"
#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_ReplaceResult.h"
#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_TimeOut.h"
#include "Script/UI/Login/Spare/Login.h"
#include "Script/UI/Notices/Spare/NativePopupUI.h"

// Opens the screens and works the services that nothing in the game calls.
class SpareScreens : public DevTool {
public:
    FIELDS_AFTER(DevTool)
    METHODS(ShowTimeOut, ShowReplacePlayer, ShowReplaceResult, ShowMatchLog, ShowOldLogin, FadeIn, FadeOut, FadeInOut,
            ShowNativePopup, ListNotifications, OpenNotification, SetLaunchLink)

    // ---- in a match
    void ShowTimeOut() {
        if (auto* banner = MatchScreen<KXUIInGame_TimeOut>()) banner->Object().SetActive(true);
    }

    void ShowReplacePlayer() {
        if (!GameConfig::IsInit()) return LogWarning("Its time comes from the server: log in and use StartSingleMode.");
        if (auto* screen = MatchScreen<KXUIInGame_ReplacePlayer>()) screen->Set(Logged("Left"), Logged("Confirmed"));
    }

    // As if each team's first batter had come in for its ninth.
    void ShowReplaceResult() {
        auto* screen = MatchScreen<KXUIInGame_ReplaceResult>();
        if (!screen) return;
        const auto seq = [](const KXTeam* team, eOrderHitters place) {
            return team->GetActorToHitterOrder(place)->Info()->PlayerSeq;
        };
        using enum eOrderHitters;
        screen->Init();
        screen->SetUser({seq(Single::TeamUser(), Hitter_1)}, {seq(Single::TeamUser(), Hitter_9)});
        screen->SetOpponent({seq(Single::TeamOpponent(), Hitter_1)}, {seq(Single::TeamOpponent(), Hitter_9)});
        screen->Start(screen->PlayShow());
    }

    void ShowMatchLog() {
        if (MatchCheats::AreAllowed())
            KXUIManager::Instance()->OpenUI<KXUICheatManager>()->m_goCheatUI_LogMessage->SetActive(true);
    }

    // ---- anywhere
    void ShowOldLogin() {  // its login button closes it
        Login* title = KXUIManager::Instance()->OpenUI<Login>();
        title->StartLogin({title, "Hide", [title] { title->Hide(); }}, {}, {});
        title->UpdateNation();
        title->CheckTermPrivacy();
    }

    // The argument gives the seconds; 0: the fade's own.
    void FadeIn(float seconds) { Fade().FadeIn(seconds); }
    void FadeOut(float seconds) { Fade().FadeOut(seconds); }
    void FadeInOut(float seconds) { Fade().FadeInOut(seconds); }

    void ShowNativePopup(std::string message) {
        NativePopupUI::Instance()->ShowNativePopup("NativePopupUI", message, Logged("OK"), Logged("Cancel"));
    }

    void ListNotifications() {
        const auto& notifications = Platform::LocalNotifications::Instance().All();
        Log(Format("{0} notifications", notifications.size()));
        for (const auto& [id, one] : notifications)
            Log(Format("{0} {1:yyyy-MM-dd HH:mm} {2}: {3}", id, one.deliveryTime, one.title, one.body));
    }
    void OpenNotification(int id) { Platform::LocalNotifications::Instance().Open(id); }

    // The lobby follows it when it is next entered.
    void SetLaunchLink(std::string link) { Platform::PlatformSettings::Current().launchLink = std::move(link); }

private:
    template<class T> static T* MatchScreen() {
        if (MatchCheats::AreAllowed()) return KXUIManager::Instance()->RegistUI<T>();
        LogWarning(std::string(MatchCheats::Refusal()));
        return nullptr;
    }

    Callback<> Logged(const char* text) {
        return {this, text, [text] { Log(text); }};
    }

    FadeUI& Fade() {
        if (!m_fade) m_fade = ToolStage::Show("Fade").Get<FadeUI>();
        return *m_fade;
    }

    Ref<FadeUI> m_fade;
};

DEV_TOOL(SpareScreens, Match)
