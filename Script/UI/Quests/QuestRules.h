#pragma once
// What the lobby and the quest screen need to know about the account's quests.
#include "Script/Game.h"

namespace PacketData {
struct pd_QuestData;
struct pd_QuestInfo;
struct pd_QuestSlot;
}  // namespace PacketData

namespace QuestRules {

PacketData::pd_QuestData& Held();  // the account's; an answer may replace it: don't keep the reference
const PacketData::pd_QuestInfo* InfoOf(const PacketData::pd_QuestSlot& slot);  // none for a quest that the table lacks
bool IsComplete(const PacketData::pd_QuestSlot& slot);
bool IsSeen(const PacketData::pd_QuestSlot& slot);
void MarkSeen(const PacketData::pd_QuestSlot& slot);

}  // namespace QuestRules
