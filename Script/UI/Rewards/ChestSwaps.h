#pragma once
// The swaps of a replace chest: the player may exchange its cards, a limited number of times, before he takes them.
// The component stands on the panel that says how many swaps are left; Reward_Boxes_Temp shows the cards.
#include <map>

#include "Script/Records/Rewards.h"
#include "engine/scene/Component.h"

class Control_PlayerCard;
class Control_ReplaceCard;
namespace engine {
class Label;
}

class ChestSwaps : public Component {
public:
    using Result = PacketData::pd_GetItemResult;
    enum class eState { None, Choosing, Swapping, Taking };
    struct Chest {
        std::shared_ptr<Result> result;
        std::vector<Ref<Control_PlayerCard>> cards;  // in the order of the result's cards
        Callback<size_t> onChanged;                  // the result holds another card at that place
        // With what the server has handed out. None: it had done so before, and the models hold all of it.
        Callback<std::shared_ptr<Result>> onTaken;
    };

    void Begin(Chest chest);
    void Take();  // the cards as they are
    void End();   // takes the marks off the cards
    eState State() const { return m_state; }

    Ref<Label> Label_RepalceInfo;
    FIELDS(Label_RepalceInfo)

private:
    PacketData::pd_ChanceRewardInfo& Chance() const { return *m_chest.result->add_chanceReward; }
    void FindCandidates();
    void Update_RemainChangeCount();
    void OnClickPlayerCard_Replace(Control_PlayerCard& card);
    Routine<> Swap(size_t slot);
    void PerformReplaceStep(size_t slot, int32_t cardID, int32_t remainingSwaps);
    template<class Request> Routine<> Confirm(Request request);
    Routine<> CatchUpWithServer();  // after a swap or a confirmation that got no answer
    void ReturnMarks();

    Chest m_chest;
    eState m_state = eState::None;
    std::map<size_t, Ref<Control_ReplaceCard>> dic_ReplaceCard;       // the marks of the cards that can be swapped
    OrderedMap<eCardGrade, std::vector<int>> dic_EnableChangePlayer;  // the cards that a swap may still bring
};
