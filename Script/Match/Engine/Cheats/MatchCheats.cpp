#include "Script/Match/Engine/Cheats/MatchCheats.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PitchingTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Records/GameConfig.h"

static bool IsForbiddenByServer() {
    return KXHardKXT::IsPvPMode() && !(GameConfig::IsInit() && GameConfig::IsDevOption());
}

std::string_view MatchCheats::Refusal() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->m_bIsStartEngin) return "Needs a running match.";
    if (KXHardKXT::IsRealPvPMode()) return "Not against another person.";
    if (IsForbiddenByServer()) return "The server doesn't allow it.";
    return {};
}

void MatchCheats::TakeBackWhereForbidden() {
    if (!DebugOptions::Current().isDeveloperStart || !IsForbiddenByServer()) return;
    static_cast<DevSwitches&>(*Single::Hard()) = {};
    Single::HardValue()->LoadJson(Single::HardValue()->m_strFileName);
    TableOf<PitchingTable>().LoadKFS();
}
