#pragma once
// Base of the two result screens of matches over the relay: the outcome, both players with their runs, and the buttons
// to invite or report the opponent, to send him an emoji and to leave. It shows once the relay has answered the end.
#include "Script/UI/InGame/IngameUI.h"

class ClubLogoUI;
class IntroCard;
class MenuButton;
namespace PacketData {
enum class pe_GameResult : int32_t;
}
namespace Tcp::PVP {
struct EndGameAck;
}
namespace engine {
class Label;
}

class EndGameScreen : public IngameUI {
public:
    void Set(const Tcp::PVP::EndGameAck& result);  // applies it to the account, then shows it
    void OnClick_Exit();
    void OnClick_InviteClub();
    void OnClick_Report();

    void OnCreate() override;
    bool IsWanted() const override;
    void Present(bool shown) override;

    std::vector<Ref<SceneObject>> gos_winlosedraw;
    Ref<SceneObject> go_winlight, go_InviteButton, label_EventMissionComplete;
    Ref<IntroCard> user, opponent;
    Ref<Label> label_leftscore, label_rightscore, label_Left_Tag, label_Right_Tag;
    Ref<ClubLogoUI> ClubLogoUI_IviteClub;
    Ref<MenuButton> button_exit, report;
    FIELDS(gos_winlosedraw, go_winlight, go_InviteButton, label_EventMissionComplete, user, opponent, label_leftscore,
           label_rightscore, label_Left_Tag, label_Right_Tag, ClubLogoUI_IviteClub, button_exit, report)

    // For samples: plays to the first pitch, and ends the match there with an answer that `fill` completes.
    static void OpenSampleOf(PacketData::pe_GameResult outcome, void (*fill)(Tcp::PVP::EndGameAck&));

protected:
    virtual void ShowGains(const Tcp::PVP::EndGameAck& result) = 0;
    void PlayMusicAfter(float seconds);

    bool send_end_game = false;  // leaving has begun
    bool onClickReport = false;  // the report form was opened

private:
    void ShowPlayers(const Tcp::PVP::EndGameAck& result);
    void ShowInvitation();
    void Invoke_PlayBGM();
};
