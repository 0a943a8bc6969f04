#pragma once
// A card's five batting stats, or its four pitching stats, as numbers and bars.
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "engine/ui/Control.h"

namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

class PlayerCardInfo_StatInfo : public Control {
public:
    NAMED_ENUM(eStatType, None = 0, Hitter, Pitcher)  // None: as the card is
    static constexpr float MaxStat = 235;

    eStatType type = eStatType::None;
    std::vector<Ref<ProgressBar>> sliders_stat;  // the rows; each has the labels "Name" and "Value" below it
    FIELDS_AFTER(Control, type, sliders_stat)

    void Set(const StaticData::sd_PlayerCard& card, bool colourNames, int defaultLevel);  // 0: the grade's base level
    void Set(const ClientGameData::PlayersBaseInfo::Card& owned, int fixLevel);           // 0: its own level
    void Refresh();

private:
    void Set_TabUIState();
    int ShownLevel() const;

    ClientGameData::PlayersBaseInfo::Card mPlayerInfo;
    const StaticData::sd_PlayerCard* mSDPlayerInfo = nullptr;
    int mDefaultLevel = 0, mFixLevel = 0;
    bool mNameColorChange = false;
};
