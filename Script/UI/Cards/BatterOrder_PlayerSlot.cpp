/*
 * Fills one place of the batting order with a pooled player card and three stat labels, and hands
 * the same numbers back for BatterOrder's graph.
 */
#include "Script/UI/Cards/BatterOrder_PlayerSlot.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/UI/Cards/LineUpRules.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;

BatterOrder_PlayerSlot::Stats BatterOrder_PlayerSlot::Set(PacketData::eLineupType lineUp,
                                                          const PlayersBaseInfo::Card& player) {
    constexpr int CardWidth = 112;
    // The card is fetched on first use and kept across redraws until ReturnPool.
    if (!mControl_PlayerCard) mControl_PlayerCard = Control_Base::Get<Control_PlayerCard>(tf_PlayerCardPos);
    mControl_PlayerCard->SetWidth(CardWidth);
    ShowInLineUp(*mControl_PlayerCard, player, lineUp);
    // An empty place keeps three zeros, which also count in the graph's scale.
    Stats shown{};
    if (player) {
        // A fixed level of 0 means none: 0 with a card of level 7 calculates with 7, while 50
        // calculates with 50.
        const int fixLevel = FixLevelIn(lineUp, *player);
        const auto all = CalcStatPlayer(*player->Table(), fixLevel != 0 ? fixLevel : player->Level(),
                                        Model<UserInfo>().Data().UserLevel);
        shown = {all.Contact, all.Power, all.RunSpeed};
    }
    for (size_t i = 0; i < shown.size(); ++i) labels_Stat.at(i)->SetText(Format("{0}", shown[i]));
    return shown;
}

void BatterOrder_PlayerSlot::Set_SelectOrNot(bool selected) {
    SetLookIfAny(Object(), selected ? "Selected" : "Normal");
}

void BatterOrder_PlayerSlot::ReturnPool() {
    // Clears the member while returning the card, so the next Set fetches another and a second
    // call does nothing.
    if (mControl_PlayerCard) std::exchange(mControl_PlayerCard, nullptr)->ReturnPool();
}

DESCRIBE(BatterOrder_PlayerSlot)
