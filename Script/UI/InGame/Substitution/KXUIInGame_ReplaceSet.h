#pragma once
// Substitutions in a ranked match: a key with the number that is left, and a sheet on which the player picks a place
// and then a bench player. A tap on his card asks the relay at once. The match goes on meanwhile.
#include "Script/UI/InGame/IngameUI.h"

class Control_PlayerCard;
class KXActor;
class KXTeam;
class ListBox;
namespace engine {
class Label;
}

class KXUIInGame_ReplaceSet : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/InGame/Panels/Panel - ReplaceSet", .UIType = eUIType::Modeless, .depthGroup = 2};
    enum class eUIState { ReplaceBTN = 0, ReplaceBTN_Extension, Reservation };

    // Who of the bench can take a place of that group, in the bench's order.
    static std::vector<const KXActor*> BenchOf(const KXTeam& team, eGroupPosition group);

    static bool IsExpanded();  // its sheet covers the lower panels
    eUIState State() const { return m_state; }
    void SetState(eUIState state);
    void OnClickReplaceBTN();
    void OnClickReplaceBTNByBase(eBASE base);  // BASE_HOME: the batter
    void OnClickReplaceBTNByDefPos(eDefensePosition position);
    void OnClickClose() { SetState(eUIState::ReplaceBTN); }

    void OpenSample() override;
    bool IsWanted() const override;
    void OnEnable() override { SetState(eUIState::ReplaceBTN); }
    void OnFrame() override;

    Ref<SceneObject> m_replacePopup, m_reservationIcon, offence, defence;
    std::vector<Ref<SceneObject>> ButtonsOffencePos;  // the batter, then the three bases
    std::vector<Ref<SceneObject>> ButtonsDefencePos;  // from the pitcher to right field
    Ref<Label> m_timeoutLabel;
    Ref<Control_PlayerCard> m_lineup;
    Ref<ListBox> bench;
    Ref<Label> hint;
    FIELDS(m_replacePopup, m_reservationIcon, offence, defence, ButtonsOffencePos, ButtonsDefencePos, m_timeoutLabel,
           m_lineup, bench, hint)
    METHODS(OnClickReplaceBTN, OnClickReplaceBTNByBase, OnClickReplaceBTNByDefPos, OnClickClose)

private:
    void Expand();
    void SetBenchPlayer(const KXActor* outgoing);
    void OnClickBenchPlayer(Control_PlayerCard& card);

    eUIState m_state = eUIState::ReplaceBTN;
    int m_leavingCard = 0;  // card id of the player who goes out
    bool m_awaitsAnswer = false;
};
