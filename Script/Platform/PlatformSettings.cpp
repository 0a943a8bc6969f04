#include "Script/Platform/PlatformSettings.h"

#include "Script/Platform/OwnSettings.h"

DESCRIBE(Platform::PlatformSettings)

namespace Platform {

PlatformSettings& PlatformSettings::Current() { return OwnSettings<PlatformSettings>("Platform"); }

}  // namespace Platform
