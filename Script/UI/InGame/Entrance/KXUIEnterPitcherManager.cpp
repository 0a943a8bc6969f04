#include "Script/UI/InGame/Entrance/KXUIEnterPitcherManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Cards.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/Substitution/KXUIInGame_ReplaceSet.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

const KXActor* KXUIEnterPitcherManager::Player() const {
    return Facts().pEnterPitcher ? Single::Engine()->GetActorToPitcher() : nullptr;
}

const KXUIEnterPitcherManager::RecordTexts* KXUIEnterPitcherManager::Record() const {
    return Facts().pEnterPitcher ? &Facts().pEnterPitcher->record : nullptr;
}

void KXUIEnterPitcherManager::ShowRecord(const KXPlayerInfo&) {
    using enum eReadRecordToPitcher;
    constexpr float InSeconds = 1.5f, OutSeconds = 9;
    const std::pair<Label*, eReadRecordToPitcher> cells[] = {
        {label_wins, Wins}, {label_loses, Loses},     {label_era, ERA},    {label_ip, Inning},
        {label_hits, Hits}, {label_bb, BasesOnBalls}, {label_k, StrikeOut}};
    const RecordTexts* record = Record();
    for (const auto& [label, key] : cells) Write(label, record ? GetRecordString(*record, key) : "-");
    Start(PlaySounds(InSeconds, OutSeconds));
}

const KXActor* KXUIEnterPitcherManager_Vexor::Player() const {
    if (KXUIInGame_ReplaceSet::IsExpanded()) return nullptr;
    const auto& change = Facts().cSubstitution;
    if (!change) return KXUIEnterPitcherManager::Player();
    return MatchFacts::IsOnMound(*change->pIncoming) ? change->pIncoming.Get() : nullptr;
}

const KXUIEnterPitcherManager::RecordTexts* KXUIEnterPitcherManager_Vexor::Record() const {
    const auto& change = Facts().cSubstitution;
    return change && change->record ? &change->record->pitcher_record : KXUIEnterPitcherManager::Record();
}

INGAME_UI_ON(KXUIEnterPitcherManager, Relay)
INGAME_UI_ON(KXUIEnterPitcherManager_Vexor, Ranked)
