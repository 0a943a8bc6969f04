#pragma once
#include "Script/Framework/KXUtil.h"

namespace Platform {

// A line under a log title that is always written.
inline void LogLive(eLOG_TITLE title, std::string_view text, eLOG_STYLE level = eLOG_STYLE::LOG) {
    KXUtil::Log(title, text, eLOG_STYLE{static_cast<int>(level) | static_cast<int>(eLOG_STYLE::LOG_LIVE)});
}

}  // namespace Platform
