#pragma once
// Decides which billboard adapter is in use, and passes the match's calls on to it.
#include <typeindex>

#include "Script/Platform/Capabilities.h"

namespace Platform {

class Billboard;

class AD {
public:
    static void InitGameAD();  // when a match starts
    static void SetGameAD(eCameraStep camera);
    static void ReleaseGameAD();  // when its scene closes
    static IAD* GetCurrentAD();   // the first enabled adapter, or none
    static std::vector<Billboard*> ShownBillboards();

    // A blocked class cannot be activated.
    static void SetADPlatformsBlock(std::type_index type);
    static void SetReleaseADPlatformsBlock(std::type_index type);
    // Enables the adapter of that class and disables the others. `initAD` also exchanges the billboards at once.
    static void ActiveAD(std::type_index ad, bool initAD);

    static void SetAD_DebugMode(bool activeDebug);
    static bool GetAD_DebugMode();

private:
    static AD& State() { return Runtime::Current().Service<AD>(); }

    std::vector<std::type_index> mADPlatformsBlocked;
};

}  // namespace Platform
