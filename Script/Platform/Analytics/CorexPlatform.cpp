/*
 * Sends typed events to the engine's analytics and metadata to its crash reports. Events are
 * logged in any case, but reach the sink only while collection is started; metadata does not
 * depend on that.
 */
#include "Script/Platform/Analytics/CorexPlatform.h"

#include "Script/Platform/RunningMatch.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "engine/data/Mapping.h"

namespace Platform {

using enum AnalyticsSink::eService;

void CorexPlatform::SetMetaData(std::string_view name, const JsonValue& property) {
    AnalyticsSink::Add(CrashReports, "metadata", {{name, property.Text()}});
}

void CorexPlatform::CustomEvent(const ICorexAnalyticsParam& param) {
    // The record describes itself: the last part of its dotted type name becomes the event's name.
    // The cast to void yields the start of the complete object, not of its base.
    const TypeInfo& type = OwnType(param);
    const std::string name(Split(type.name, '.').back());
    const JsonValue values = ToValue(type, dynamic_cast<const void*>(&param), {.typeNames = false});
    std::string text = "Anlaytics EventName : " + name + "\n";
    for (const JsonValue& value : values.Items()) text += Format("{0} : {1}\n", value.Name(), value.Text());
    Log(text);
    if (isStartDataCollection) AnalyticsSink::AddMap(Engine, name, values);
}

void CorexPlatform::StartDataCollection(bool isBetterAD) {
    if (!isCollection) return;
    if (!isBetterAD) return StopDataCollection();
    isStartDataCollection = true;
    AnalyticsSink::Add(Engine, "StartDataCollection");
}

void CorexPlatform::StopDataCollection() {
    // The exchange makes a repeated stop record nothing.
    if (isCollection && std::exchange(isStartDataCollection, false)) AnalyticsSink::Add(Engine, "StopDataCollection");
}

std::string CorexPlatform::GetParam_InningInfo(int inningCount) {
    // Without a running match the half reads "DN".
    const std::optional<RunningMatch> match = RunningMatch::Now();
    return Format("{0}{1}", inningCount, match && match->isTopHalf ? "UP" : "DN");
}

}  // namespace Platform
