#include "Script/Platform/PlatformScreens.h"

namespace Platform {

namespace {

struct Installed {
    std::unique_ptr<PlatformScreens> screens = std::make_unique<PlatformScreens>();
};

}  // namespace

PlatformScreens& PlatformScreens::Now() { return *Runtime::Current().Service<Installed>().screens; }

void PlatformScreens::Set(std::unique_ptr<PlatformScreens> screens) {
    Runtime::Current().Service<Installed>().screens = std::move(screens);
}

}  // namespace Platform
