#pragma once
// The cards that could take the selected place on the timed substitution screen, sorted by a stat of the player's
// choice.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class Control_PlayerCard;
class KXActor;
class ListBox;
class MenuButton;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUIInGame_ReplacePlayer_PlayerList : public ScreenPart {
public:
    struct Candidate {
        enum class From { Bench, LineUp, Used };  // in the list's order; a used player can't be chosen

        const KXActor* player = nullptr;
        From from{};
    };
    struct SortToggle {
        Ref<SceneObject> tile, on, upDownImage;
        Ref<Label> caption;
        FIELDS(tile, on, upDownImage, caption)
    };

    // The stats to sort by are those of `outgoing`. The callback gets the chosen card's id.
    void Set(const KXActor& outgoing, std::vector<Candidate> candidates, Callback<int> onReplace);
    void OnClickSortBtn(int toggle);  // the same one again turns the order round
    void OnClickReplace();

    Ref<ListBox> cards;
    std::vector<SortToggle> m_toggles;
    Ref<Label> m_selectName, m_selectDec;
    Ref<Sprite> m_skillIcon;
    Ref<SceneObject> m_selectUI;
    FIELDS_AFTER(ScreenPart, cards, m_toggles, m_selectName, m_selectDec, m_skillIcon, m_selectUI)
    METHODS(OnClickSortBtn, OnClickReplace)

private:
    void SetSort();
    void OnClickPlayer(Control_PlayerCard& card);

    const KXActor *m_outgoing = nullptr, *m_selectedPlayer = nullptr;
    std::vector<Candidate> m_candidates;
    Callback<int> m_selectedCallback;
    size_t m_currentToggleIndex = 0;
    bool m_isAscending = false;
};
