#pragma once
// One league on the league screen: its stadium, its name and its stretch of the trophy road.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class PvPLeague_Stadium;
class TrophyPartition;
namespace StaticData {
struct sd_LeagueInfo;
struct sd_PlayerCard;
}  // namespace StaticData
namespace engine {
class Label;
class Sprite;
class Widget;
}  // namespace engine

class LeagueInfo_Base : public ScreenPart {
public:
    using Cards = std::vector<const StaticData::sd_PlayerCard*>;
    struct Actions {  // each takes the league's id
        Callback<int> onMore, onInfo;
    };

    // `cards`: those that the league unlocks, the highest grades first.
    virtual void Set(const StaticData::sd_LeagueInfo& info, const Cards& cards, Actions actions);
    virtual void Release();
    virtual Vec3 ScrollPos() const { return Place().Position(); }  // the world point on which the screen centres it

    const StaticData::sd_LeagueInfo* GetLeagueInfo() const { return mLeagueInfo; }  // none after Release
    PvPLeague_Stadium* Stadium() const { return mStadium; }
    const std::vector<Ref<TrophyPartition>>& PartitionList() const { return mlstPartition; }  // the cut line first

    void SetBoost(SceneObject& badge) const;
    void OnInfoClick();

    Ref<SceneObject> m_stadiumparent, m_boostParent;
    Ref<Label> m_leagueName, m_stadiumName;
    Ref<Sprite> m_emblem, m_progressStart;
    Ref<TrophyPartition> m_origin;  // the hidden pattern of the partitions
    Ref<Widget> m_partitionRoot;    // its pivot is on the left
    float m_partitionMinSize = 240;
    FIELDS_AFTER(ScreenPart, m_stadiumparent, m_boostParent, m_leagueName, m_stadiumName, m_emblem, m_progressStart,
                 m_origin, m_partitionRoot, m_partitionMinSize)
    METHODS(OnInfoClick)

protected:
    const StaticData::sd_LeagueInfo* mLeagueInfo = nullptr;
    Actions m_actions;

private:
    TrophyPartition& AddPartition();
    void SetTrophy();

    Ref<PvPLeague_Stadium> mStadium;
    std::vector<Ref<TrophyPartition>> mlstPartition;
};
