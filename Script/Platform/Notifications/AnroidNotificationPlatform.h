#pragma once
// The game's layer over the device's notification facility: one channel, one group with a summary, and the list of
// the scheduled ids in the preference store.
#include "Script/Platform/StandIns/LocalNotifications.h"

namespace Platform {

class AnroidNotificationPlatform : public Tracked {
public:
    static constexpr std::string_view local_push_channel = "local_push";
    static constexpr int GROUP_SUMMARY_ID = 1;

    void Initialize();
    Routine<bool> RequestNotificationPermissionAsync() { return LocalNotifications::RequestPermission(); }

    void ScheduleNotification(int id, DateTime fireTime, std::string body, std::string title);
    void GroupSummary();  // at the earliest time that is scheduled
    void CancelAllScheduledNotifications();

    bool IsDelivered(int id) const;
    static std::vector<int> ScheduledIds();
    void PrintLogs() const;

    Event<const GameNotification&> NotificationReceived;

private:
    void OnReceived(const GameNotification& notification) { NotificationReceived.Raise(notification); }

    std::optional<DateTime> groupSummaryFireTime;
};

}  // namespace Platform
