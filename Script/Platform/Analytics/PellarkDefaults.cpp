#include "Script/Platform/Analytics/PellarkDefaults.h"

#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/AppInfo.h"
#include "engine/app/Machine.h"

namespace Quillbar {

namespace {

constexpr std::string_view LibraryVersion = "1.0";

JsonValue Fact(const std::string& name) { return TheMachine().facts.Get(name); }

JsonValue Timezone() {
    const auto minutes = static_cast<int>(TheMachine().UtcOffset(ServerTime()).TotalMinutes());
    return Format("GMT{0}{1:D2}:{2:D2}", minutes < 0 ? '-' : '+', std::abs(minutes) / 60, std::abs(minutes) % 60);
}

constexpr std::pair<std::string_view, JsonValue (*)()> Defaults[] = {
    {"AdvertisingTrackingEnabled", [] { return JsonValue(false); }},
    {"BundleId", [] { return JsonValue(AppInfo::Identifier); }},
    {"ClientGameVersion", [] { return JsonValue(AppInfo::Version); }},
    {"ClientModuleVersion", [] { return JsonValue(LibraryVersion); }},
    {"DeviceArchitecture", [] { return Fact("processor"); }},
    {"DeviceDisplayHeight", [] { return JsonValue(TheMachine().Screen().height); }},
    {"DeviceDisplayWidth", [] { return JsonValue(TheMachine().Screen().width); }},
    {"DeviceId", [] { return JsonValue(LumoSDKObject::GetAdvertisingID()); }},
    {"DeviceLanguage", [] { return JsonValue(TheMachine().languageCode); }},
    {"DeviceName", [] { return Fact("model"); }},
    {"DeviceNrCores", [] { return Fact("cores"); }},
    {"DeviceRam", [] { return Fact("megabytes"); }},
    {"DeviceType", [] { return JsonValue("Tablet"); }},  // the nearer of the service's two kinds
    {"OsVersion", [] { return Fact("system"); }},
    {"Timezone", Timezone},
    {"VendorId", [] { return JsonValue(AppInfo::Identifier); }},
};

}  // namespace

JsonValue PellarkDefaults::ValueOf(std::string_view property) {
    for (const auto& [name, read] : Defaults)
        if (name == property) return read();
    return {};
}

}  // namespace Quillbar
