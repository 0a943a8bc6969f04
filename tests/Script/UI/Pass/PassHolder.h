#pragma once
// A Shopper's ways through the season pass.
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Pass/SeasonPass_Base_Reward.h"
#include "Script/UI/Pass/SecondSeasonPass_UI.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "Script/UI/Widgets/UIFlatList.h"
#include "tests/Script/UI/Shop/Shopper.h"

enum class Holds { Nothing, Golden, Platinum };

// A pass of which nothing has been claimed.
inline PassRules::Pass PassWith(Holds holds, int score) {
    PassRules::Pass pass;
    pass.is_goldenpass = holds != Holds::Nothing;
    pass.is_platinumpass = holds == Holds::Platinum;
    pass.score_point = score;
    return pass;
}

template<Holds holds, int score> void FreshPass(Server::Call& call) {
    const int season = call.account.pass.seasonpass_idn;
    call.account.pass = PassWith(holds, score);
    call.account.pass.seasonpass_idn = season;
}

inline SecondSeasonPass_UI& EnterPass(Shopper& shopper) {
    if (!Shopper::Shows<SecondSeasonPass_UI>()) shopper.PressInLobby("Pass");
    return shopper.Await<SecondSeasonPass_UI>();
}

// Scrolls to the step with that number.
inline SeasonPass_Base_Reward& PassSlot(Shopper& shopper, int step) {
    const SecondSeasonPass_UI& screen = EnterPass(shopper);
    screen.FlatList->ScrollTarget(step - 1, 0);
    shopper.Steps(Shopper::SettleFrames);
    return *screen.SlotAt(step - 1);
}

inline const MenuButton& ClaimButton(const SeasonPass_Base_Reward& slot) { return *slot.ticket->claim; }
