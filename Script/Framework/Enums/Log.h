#pragma once

// Channels and styles of titled log lines.

#include "engine/reflect/Reflect.h"

// The channel of a titled line.
NAMED_ENUM(eLOG_TITLE, COMMON = 0, LINKEDPROMOTION, REPORT_USER, LOADING_TIME, Notification, UI, EVENT_MANAGER,
           VEXOR_LEAGUE, NETWORK, INGAME, FACEBOOK, PURCHASE_INAPP, NEW_SEASON_PASS, DORLE)

// Bit set: one level, and LOG_LIVE for the lines that are written at all.
NAMED_ENUM(eLOG_STYLE, NONE = 0, LOG = 1, LOG_WARNING = 2, LOG_ERROR = 4, LOG_LIVE = 8)
