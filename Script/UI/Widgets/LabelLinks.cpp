#include "Script/UI/Widgets/LabelLinks.h"

#include "Script/Platform/PlatformScreens.h"
#include "engine/app/Machine.h"
#include "engine/ui/Label.h"

bool LabelLinks::Open(std::string_view target) {
    constexpr std::string_view Outside = "o|";
    if (target.starts_with(Outside)) target.remove_prefix(Outside.size());
    if (target.starts_with('/')) {
        Platform::PlatformScreens::Now().ShowPage(target);
        return true;
    }
    return TheMachine().OpenAddress(std::string(target));
}

void LabelLinks::OnCreate() {
    if (auto* label = Object().Get<Label>())
        label->onLink.Add({this, "Open", [](const std::string& target) { Open(target); }});
}

DESCRIBE(LabelLinks)
