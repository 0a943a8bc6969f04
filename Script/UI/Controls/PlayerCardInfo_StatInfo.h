#pragma once
// A card's five batting stats, or its four pitching stats, as numbers and bars. On the card info screen it also has
// tabs, explains each stat, previews the next level and plays the level-up.
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "engine/ui/Control.h"

class CardStatRow;
class PlayerCardInfo_StatDetailInfo;
namespace engine {
class Label;
}

class PlayerCardInfo_StatInfo : public Control {
public:
    NAMED_ENUM(eStatType, None = 0, Hitter, Pitcher)  // None: as the card is

    eStatType type = eStatType::None;  // the tab that it opens with
    std::vector<Ref<CardStatRow>> rows;
    // These may be none.
    Ref<SceneObject> m_pitcherTab, m_batterTab, m_goBallLeft;  // the third holds the pitch limit
    Ref<Label> m_label_Mpt;
    Ref<PlayerCardInfo_StatDetailInfo> m_PlayerCardInfo_StatDetailInfo;
    FIELDS_AFTER(Control, type, rows, m_pitcherTab, m_batterTab, m_goBallLeft, m_label_Mpt,
                 m_PlayerCardInfo_StatDetailInfo)
    METHODS(OnClick_Tab, OnClick_Detail)

    void Set(const StaticData::sd_PlayerCard& card, bool colourNames, int defaultLevel);  // 0: the grade's base level
    void Set(const ClientGameData::PlayersBaseInfo::Card& owned, int fixLevel);           // 0: its own level
    void ShowPresentLevel();  // fills the rows again; the tab and the preview stay

    void Set_LvUp_Step1();  // previews the next level of an owned card, on this tab and whichever is chosen later
    void Set_LvUp_Step2(bool play, Callback<> after = {});  // raises the rows to what was previewed, or stops that

    void OnClick_Tab(eStatType tab);
    void OnClick_Detail(int row);  // from 1

private:
    void Open();
    void Set_TabUIState();
    int ShownLevel() const;
    std::vector<int> ValuesAt(int level) const;  // of the rows that show
    Routine<> Preview();
    Routine<> PlayLevelUp(Callback<> after);

    ClientGameData::PlayersBaseInfo::Card mPlayerInfo;
    const StaticData::sd_PlayerCard* mSDPlayerInfo = nullptr;
    int mDefaultLevel = 0, mFixLevel = 0;
    bool mNameColorChange = false, pitcherTab = false;
    bool LevelUpButtonState = false;  // the next level is being previewed
    std::vector<int> list_addvalue;   // the previewed values
    RoutineHandle m_preview, m_levelUp;

public:
    // Not called by the game itself.
    void Refresh();
};
