#include "Script/Platform/Notifications/AnroidNotificationPlatform.h"

#include "Script/Framework/KXUtil.h"
#include "engine/data/Preferences.h"

namespace Platform {

namespace {

using enum LocalNotifications::eStatus;

constexpr std::string_view ScheduledKey = "NotificationHelper.Scheduled";

LocalNotifications& Device() { return LocalNotifications::Instance(); }

void LogQuietly(std::string_view text) { KXUtil::Log(eLOG_TITLE::Notification, text, eLOG_STYLE::LOG); }

void StoreIds(const std::vector<int>& ids) {
    std::vector<std::string> texts;
    for (const int id : ids) texts.push_back(std::to_string(id));
    ThePreferences().Set(ScheduledKey, Join(texts, "|"));
}

GameNotification InGroup(int id, DateTime fireTime) {
    const std::string channel(AnroidNotificationPlatform::local_push_channel);
    return {.id = id, .title = "", .body = "", .deliveryTime = fireTime, .channel = channel, .group = channel};
}

}  // namespace

void AnroidNotificationPlatform::Initialize() {
    LogQuietly(" LocalPush Initialize.");
    Device().RegisterChannel(local_push_channel);
    Device().OnReceived.Add(Call<&AnroidNotificationPlatform::OnReceived>(this));
}

void AnroidNotificationPlatform::ScheduleNotification(int id, DateTime fireTime, std::string body, std::string title) {
    GameNotification notification = InGroup(id, fireTime);
    notification.title = std::move(title);
    notification.body = std::move(body);
    notification.smallIcon = "icon_small";
    notification.largeIcon = "icon_large";
    Device().Send(std::move(notification));

    std::vector<int> ids = ScheduledIds();
    ids.push_back(id);
    StoreIds(ids);
    groupSummaryFireTime = std::min(groupSummaryFireTime.value_or(fireTime), fireTime);
}

void AnroidNotificationPlatform::GroupSummary() {
    if (!groupSummaryFireTime || IsDelivered(GROUP_SUMMARY_ID)) return;
    LogQuietly(Format("GroupSummary {0}", *groupSummaryFireTime));
    GameNotification summary = InGroup(GROUP_SUMMARY_ID, *groupSummaryFireTime);
    summary.isGroupSummary = true;
    Device().Send(std::move(summary));
}

void AnroidNotificationPlatform::CancelAllScheduledNotifications() {
    LogQuietly("CancelAllScheduledNotifications.");
    Device().CancelAll(Scheduled);
    StoreIds({});
    groupSummaryFireTime.reset();  // else an empty summary could reach a player who has opted out
}

bool AnroidNotificationPlatform::IsDelivered(int id) const { return Device().StatusOf(id) == Delivered; }

std::vector<int> AnroidNotificationPlatform::ScheduledIds() {
    const std::string stored = ThePreferences().Text(ScheduledKey);
    std::vector<int> ids;
    for (const std::string_view piece : Split(stored, '|'))
        if (const std::optional<int64_t> id = ReadInt(piece)) ids.push_back(static_cast<int>(*id));
    return ids;
}

void AnroidNotificationPlatform::PrintLogs() const {
    for (const int id : ScheduledIds()) {
        if (Device().StatusOf(id) == Scheduled) LogQuietly(Format("Scheduled Push Alarm ID: {0}", id));
        if (IsDelivered(id)) LogQuietly(Format("Delivered Push Alarm ID: {0}", id));
    }
}

}  // namespace Platform
