#pragma once
// Base of the screens that wait for an opponent. It measures the relays, puts the player into a mode's queue, runs the
// clock and takes him out again. It never starts the match: the server announces that to KXPvPMgr.
//
// A mode's screen copies the template UI/Search/Wait, fills its own labels and calls StartSearch.
#include "Script/Records/Enums.h"
#include "Script/UI/Framework/BaseUI.h"

class MenuButton;
struct OnMatchCancelEvent;
namespace Tcp::Session::Game {
struct ReconnectAck;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class SearchScreen : public BaseUI {
public:
    // Match: the search has been requested. Complete: an opponent is found. Fail: it has ended without one.
    enum class eMatchStep { None = 0, PingCheck, Match, Complete, Fail };

    static void ShowOwnTeam(Sprite& picture);  // three toys in the account's uniform

    void OnClick_Back();  // cancels the search; ignored until the server has accepted it
    // For developers: a match against the computer at once.
    void OnClick_AIMatchHome() { MatchWithAI(PacketData::eAIMatchPickHomeAway::Home); }
    void OnClick_AIMatchAway() { MatchWithAI(PacketData::eAIMatchPickHomeAway::Away); }

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    void OnCreate() override;
    void OnFrame() override;
    void OnAppPause(bool paused) override;

    eMatchStep matchFlag = eMatchStep::None;
    Ref<Label> label_processTime;
    Ref<MenuButton> btn_Cancel, btn_aimatch_home, btn_aimatch_away;
    Ref<SceneObject> developerButtons;
    Ref<Sprite> team;
    FIELDS(label_processTime, btn_Cancel, btn_aimatch_home, btn_aimatch_away, developerButtons, team)

protected:
    static std::string ClockText(int seconds);  // 03:00

    void StartSearch(PacketData::eGameMode mode);
    // Asks the server to end the search. `confirmed` does not run when an opponent has been found meanwhile.
    void Cancel(std::function<void()> confirmed);
    float SearchSeconds() const { return m_seconds; }

    virtual int PingTimeout() const;             // of a relay, in milliseconds
    virtual bool CheckRelays() { return true; }  // after they were measured; false: no search is requested
    virtual void ShowClock();                    // in each frame of the search
    virtual void OnCanceled() { Hide(); }        // the server has confirmed the player's cancel
    virtual void OnMatchCancel() { Hide(); }     // the server has ended the search
    virtual void OnBackKey() { OnClick_Back(); }

private:
    Routine<> CheckPing();
    void MatchAdd();
    void MatchWithAI(PacketData::eAIMatchPickHomeAway side);
    void OnCancelNotice(const OnMatchCancelEvent& event);
    void OnReconnected(const Tcp::Session::Game::ReconnectAck& answer);
    void OnOpponentFound();
    void OnBack();  // from a match, or from a failed entry into one

    PacketData::eGameMode m_mode{};
    float m_seconds = 0;
    bool m_isCanceling = false;
};
