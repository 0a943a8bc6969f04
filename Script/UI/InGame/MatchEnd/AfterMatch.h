#pragma once
// The main screen that the lobby scene opens after a match of a mode. A line in that screen's source names it:
//
//   AFTER_MATCH(VexorLeague, VexorLobby)
//
// After the other modes the lobby itself opens.
#include "Script/Records/Enums.h"
#include "Script/UI/Framework/KXUIManager.h"

namespace AfterMatch {

bool Register(PacketData::eGameMode mode, void (*choose)());
void ChooseScreen(PacketData::eGameMode mode);

}  // namespace AfterMatch

#define AFTER_MATCH(Mode, Screen)                                                                                      \
    [[maybe_unused]] static const bool DESCRIBE_NAME_(after_, __COUNTER__) = AfterMatch::Register(                     \
        PacketData::eGameMode::Mode, [] { KXUIManager::Instance()->ChooseChangeSceneShowUI<Screen>(); });
