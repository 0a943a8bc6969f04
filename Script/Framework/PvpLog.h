#pragma once
// The lines of the developers' log panel of a match over the relay. Ask IsPvPLogWrite before building a line.
#include "Script/Game.h"

class PvpLog {
public:
    static Event<const std::string&>& OnPvpPack() { return Runtime::Current().Service<PvpLog>().m_onLine; }
    static bool IsPvPLogWrite() { return !OnPvpPack().Empty(); }
    static void SetPvpPack(const std::string& line) { OnPvpPack().Raise(line); }

private:
    Event<const std::string&> m_onLine;
};
