#include "Script/Match/Engine/Cheats/MatchCheats.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PitchingTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Records/GameConfig.h"
#include "engine/scene/World.h"

namespace {

struct ChangedTables {
    bool balance = false, pitches = false;
};
ChangedTables& Changed() { return Runtime::Current().Service<ChangedTables>(); }

bool IsMatchRunning() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine && engine->m_bIsStartEngin;
}

bool IsForbiddenByServer() { return KXHardKXT::IsPvPMode() && !(GameConfig::IsInit() && GameConfig::IsDevOption()); }

bool IsOpen() { return !IsMatchRunning() || MatchCheats::AreAllowed(); }

}  // namespace

std::string_view MatchCheats::Refusal() {
    if (!IsMatchRunning()) return "Needs a running match.";
    if (KXHardKXT::IsRealPvPMode()) return "Not against another person.";
    if (IsForbiddenByServer()) return "The server doesn't allow it.";
    return {};
}

DevSwitches* MatchCheats::Switches() { return IsOpen() ? KXHardKXT::Instance() : nullptr; }

HardValueTable* MatchCheats::Balance() {
    if (!IsOpen()) return nullptr;
    Changed().balance = true;
    return &TableOf<HardValueTable>();
}

PitchingTable* MatchCheats::Pitches() {
    if (!IsOpen()) return nullptr;
    Changed().pitches = true;
    return &TableOf<PitchingTable>();
}

void MatchCheats::TakeBackWhereForbidden() {
    if (!IsForbiddenByServer()) return;
    static_cast<DevSwitches&>(*KXHardKXT::Instance()) = {};
    if (std::exchange(Changed().balance, false)) TableOf<HardValueTable>().LoadJson(Single::HardValue()->m_strFileName);
    if (std::exchange(Changed().pitches, false)) TableOf<PitchingTable>().LoadKFS();
}
