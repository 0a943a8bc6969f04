#pragma once
// A member's invitation to a friendly match: waiting for an opponent, being played, or over with its score.
#include "Script/UI/Club/ClubChatListItem_Base.h"

struct FriendlyMatchSide;
class TimerUI;
class UIWifiController;
namespace engine {
class Label;
}

class ClubChatListItem_FriendlyMatch : public ClubChatListItem_Base {
public:
    Ref<FriendlyMatchSide> m_Home, m_Away;  // the inviter, and who has accepted
    Ref<Label> m_LabelGameRule, m_HomeScore, m_AwayScore;
    Ref<UIWifiController> m_HomeWifi;
    Ref<TimerUI> m_Expires;
    Ref<SceneObject> m_GoResult;  // the score; goes away at the next touch or key
    FIELDS_AFTER(ClubChatListItem_Base, m_Home, m_Away, m_LabelGameRule, m_HomeScore, m_AwayScore, m_HomeWifi,
                 m_Expires, m_GoResult)
    METHODS(OnClick_Join, OnClick_Result)

    void Refresh() override;
    void OnClick_Join();
    void OnClick_Result() { m_GoResult->SetActive(true); }
    void OnDisable() override;

private:
    static void ShowSide(const FriendlyMatchSide& side, Label& score, const Tcp::Club::FriendlyMatchInfo* team);
    void ShowWaiting(const Tcp::Club::FriendlyMatch& match);
    void OnExpired();

    RoutineHandle m_joining;
};
