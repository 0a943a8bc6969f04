/*
 * Keeps one screen choice for each game mode and runs it on request; a mode without one does
 * nothing here.
 */
#include "Script/UI/InGame/MatchEnd/AfterMatch.h"

#include <map>

namespace {
// Being static inside the function, the map is made at its first use, whichever source file
// registers first.
std::map<PacketData::eGameMode, void (*)()>& Choices() {  // filled before main runs
    static std::map<PacketData::eGameMode, void (*)()> choices;
    return choices;
}
}  // namespace

bool AfterMatch::Register(PacketData::eGameMode mode, void (*choose)()) {
    // The first entry for a mode stays; a second one is ignored and gives false.
    return Choices().emplace(mode, choose).second;
}
void AfterMatch::ChooseScreen(PacketData::eGameMode mode) {
    if (const auto choice = Choices().find(mode); choice != Choices().end()) choice->second();
}
