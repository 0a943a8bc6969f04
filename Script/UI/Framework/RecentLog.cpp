#include "Script/UI/Framework/RecentLog.h"

RecentLog::RecentLog() { ListenLog(Call<&RecentLog::Keep>(this)); }

const std::deque<std::string>& RecentLog::Lines() { return Runtime::Current().Service<RecentLog>().m_lines; }

void RecentLog::Keep(const LogLine& line) {
    constexpr size_t MostLines = 50;
    m_lines.push_back(line.level >= Level::Error ? "ERROR " + line.text : line.text);
    if (m_lines.size() > MostLines) m_lines.pop_front();
}
