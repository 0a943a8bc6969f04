#pragma once
// Puts a skill on cards that have another or none, for the running match only.
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"

inline void GiveSkill(KXPlayerInfo& player, eSkillCondition condition) {
    StaticData::sd_PlayerCard& card = player.OwnCard();
    for (const auto& [id, row] : TableOf<SkillTable>().GetTableDictionary())
        if (row.Condition == condition) card.Skill1 = row.SkillID;
    // Two skills need pitches of their own.
    if (condition == eSkillCondition::AngleReduction) card.PitchSlot1 = ePitchType::Balthus_TwoSeam;
    if (condition != eSkillCondition::UpgradeKnuckle) return;
    card.PitchSlot1 = ePitchType::TwoSeam;
    card.PitchSlot2 = ePitchType::Curve;
    card.PitchSlot3 = ePitchType::Knuckle;
    card.PitchSlot4 = card.PitchSlot5 = ePitchType::None;
}
inline void GiveSkill(KXTeam& team, eSkillCondition condition) {
    for (const auto& [orderID, actor] : team.m_dicActorToEnter) GiveSkill(*actor->Info(), condition);
}
