#include "Script/UI/Quests/QuestRules.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Quests.h"
#include "engine/data/Preferences.h"

using namespace PacketData;

namespace {

std::string SeenKey(const pd_QuestSlot& slot) { return Format("QuestSeq_{0}", slot.quest_seq); }

}  // namespace

namespace QuestRules {

pd_QuestData& Held() { return ClientGameData::Require(ClientGameData::GameDataManager::StoredAnswer().quest_info); }

const pd_QuestInfo* InfoOf(const pd_QuestSlot& slot) { return TableOf<QuestInfoTable>().Get_Questinfo(slot.quest_idn); }

bool IsComplete(const pd_QuestSlot& slot) {
    const pd_QuestInfo* quest = InfoOf(slot);
    return quest && slot.now_progress >= quest->ConditionCount;
}

bool IsSeen(const pd_QuestSlot& slot) { return ThePreferences().Int(SeenKey(slot)) != 0; }
void MarkSeen(const pd_QuestSlot& slot) { ThePreferences().Set(SeenKey(slot), 1); }

}  // namespace QuestRules
