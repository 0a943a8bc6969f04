#include "Script/UI/InGame/Entrance/KXUIEnterHitterManager.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Cards.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/Substitution/KXUIInGame_ReplaceSet.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

const KXActor* KXUIEnterHitterManager::Player() const {
    return Facts().pEnterHitter ? Single::Engine()->GetActorToNowHitter() : nullptr;
}

const KXUIEnterHitterManager::RecordTexts* KXUIEnterHitterManager::Record() const {
    return Facts().pEnterHitter ? &Facts().pEnterHitter->record : nullptr;
}

void KXUIEnterHitterManager::ShowRecord(const KXPlayerInfo& player) {
    using enum eReadRecordToBatter;
    constexpr float InSeconds = 1, OutSeconds = 3.7f;
    Write(label_batterorder, KFSLocalization::GetOrderHitter(player.eHitterOrderID));
    // Atbats are the runs batted in.
    const std::pair<Label*, eReadRecordToBatter> cells[] = {{label_avg, BattingAverage}, {label_slg, SluggingAverage},
                                                            {label_obp, OnBase},         {label_hr, HomerunHits},
                                                            {label_rbi, Atbats},         {label_sb, Steal}};
    const RecordTexts* record = Record();
    for (const auto& [label, key] : cells) Write(label, record ? GetRecordString(*record, key) : "-");
    Start(PlaySounds(InSeconds, OutSeconds));
}

const KXActor* KXUIEnterHitterManager_Vexor::Player() const {
    if (KXUIInGame_ReplaceSet::IsExpanded()) return nullptr;
    const auto& change = Facts().cSubstitution;
    if (!change) return KXUIEnterHitterManager::Player();
    return MatchFacts::IsOnMound(*change->pIncoming) ? nullptr : change->pIncoming.Get();
}

const KXUIEnterHitterManager::RecordTexts* KXUIEnterHitterManager_Vexor::Record() const {
    const auto& change = Facts().cSubstitution;
    return change && change->record ? &change->record->hitter_record : KXUIEnterHitterManager::Record();
}

INGAME_UI_ON(KXUIEnterHitterManager, Relay)
INGAME_UI_ON(KXUIEnterHitterManager_Vexor, Ranked)
