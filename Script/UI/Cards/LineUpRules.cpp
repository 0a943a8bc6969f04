#include "Script/UI/Cards/LineUpRules.h"

#include "Script/Data/Tables/EventTables.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Controls/Control_PlayerCard.h"

using PacketData::eLineupType;

int FixLevelIn(eLineupType lineUp, const ClientGameData::PlayerInfo& card) {
    constexpr int FullCountLevel = 9;
    if (lineUp == eLineupType::EventMode_FullCount) return FullCountLevel;
    if (lineUp != eLineupType::VexorLeague) return 0;
    const int least = GameConfig::VexorLeaguePlayerMinLevel();
    return card.Level() < least ? least : 0;
}

void ShowInLineUp(Control_PlayerCard& widget, const ClientGameData::PlayersBaseInfo::Card& card, eLineupType lineUp,
                  Callback<Control_PlayerCard&> onClick) {
    if (!card) return widget.Set_Normal(card);
    if (lineUp == eLineupType::VexorLeague) {
        widget.Set_VexorLeague(card, std::move(onClick), true);
        widget.mFixLevel = FixLevelIn(lineUp, *card);
        return;
    }
    widget.Set_Normal(card, std::move(onClick), FixLevelIn(lineUp, *card),
                      TableOf<EventModeTable>().IsBanPlayer(lineUp, card->m_pd_PlayerData->player_idn));
}
