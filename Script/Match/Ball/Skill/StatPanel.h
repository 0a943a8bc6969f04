#pragma once
// What skills tell the panels that show the batter's and the pitcher's stats. Each call raises an OnSkillStatEvent.
#include "Script/Framework/EventManager.h"

struct OnSkillStatEvent : GameEvent {
    enum class Kind {
        ResetHitterInfo,      // the batter's stats have changed: show them anew
        ResetPitcherInfo,     // the same for the pitcher
        SetSimplePlayerInfo,  // both players' name tags and stats are to be shown anew
        SetStat,              // show `value` for `stat`, until the next reset
        SetArrowStatInfo,     // `stat` has risen by `value`: show its up arrow
        StartStatAnimation,   // count `stat` up by `value` when play is ready
    };
    Kind kind{};
    eStatType stat{};
    int value = 0;
};

namespace StatPanel {

inline void Tell(OnSkillStatEvent::Kind kind, eStatType stat = {}, int value = 0) {
    OnSkillStatEvent event;
    event.kind = kind;
    event.stat = stat;
    event.value = value;
    EventManager::Instance().TriggerEvent(event);
}
inline void ResetHitterInfo() { Tell(OnSkillStatEvent::Kind::ResetHitterInfo); }
inline void ResetPitcherInfo() { Tell(OnSkillStatEvent::Kind::ResetPitcherInfo); }
inline void SetSimplePlayerInfo() { Tell(OnSkillStatEvent::Kind::SetSimplePlayerInfo); }
inline void SetStat(eStatType stat, int value) { Tell(OnSkillStatEvent::Kind::SetStat, stat, value); }
inline void SetArrowStatInfo(eStatType stat, int rise) { Tell(OnSkillStatEvent::Kind::SetArrowStatInfo, stat, rise); }
inline void StartStatAnimation(eStatType stat, int rise) {
    Tell(OnSkillStatEvent::Kind::StartStatAnimation, stat, rise);
}

}  // namespace StatPanel
