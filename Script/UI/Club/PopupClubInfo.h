#pragma once
// The card of a club that the club league's screens open: its facts, its week, and its rank.
#include "Script/UI/Club/ClubInfo.h"

class PopupClubInfo : public AnsweringUI<ClubInfoEvent> {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Club/Popup_Club_info", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    using eEvent = ClubInfoEvent;
    static constexpr int Unlisted = std::numeric_limits<int>::max();  // the rank of a club outside the ranking

    Ref<ClubHead> m_Head;
    Ref<Label> m_LabelMemberCount, m_LabelParticipation, m_LabelWinRate, m_LabelRank;
    Ref<SceneObject> Go_1st, Go_2nd, Go_3th, Go_OtherRank;
    FIELDS(m_Head, m_LabelMemberCount, m_LabelParticipation, m_LabelWinRate, m_LabelRank, Go_1st, Go_2nd, Go_3th,
           Go_OtherRank)

    // `stats` may be none. A rank below 1 shows no medal.
    Answer<eEvent> Show(const PacketData::pd_Club& club, const PacketData::pd_ClubStats* stats, int rank);
};
