#pragma once
// The game's small tools: log lines, dice, enumerations by name. The other functions of KXUtil stand in the layer whose
// classes they need: texts and looks in Data/Texts, the field in Match/Engine, rewards in ClientGameData and
// UI/Framework.
#include "Script/Game.h"

namespace KXUtil {

using ::engine::Format;

// ---- log. The plain forms are written, and their texts built, only while the debug switch is on.
template<class... A> void Log(std::string_view message, const A&... args) {
    if (LogWanted()) ::engine::Log(Format(message, args...));
}
template<class... A> void LogWarning(std::string_view message, const A&... args) {
    if (LogWanted()) ::engine::LogWarning(Format(message, args...));
}
template<class... A> void LogError(std::string_view message, const A&... args) {
    ::engine::LogError(Format(message, args...));
}
template<class... A> bool Verify(bool condition, std::string_view message, const A&... args) {
    if (!condition) LogError(message, args...);
    return condition;
}
template<class M, class... A> M ErrorReturn(M value, std::string_view message, const A&... args) {
    LogError(message, args...);
    return value;
}
void LogObject(const Record& message);  // its fields in one line, without tokens, while the debug switch is on
void Log(eLOG_TITLE logTitle, std::string_view message, eLOG_STYLE style);  // only with LOG_LIVE; no format
void Assert(bool condition);                                                // throws
void Assert(bool condition, std::string_view log);

// ---- dice, those of what runs just now
inline bool RandomTrue(float p) { return Dice().Unit() < p; }
inline int RandomRange(int min, int max) { return Dice().Between(min, max); }  // both ends
inline float RandomRange(float min, float max) { return Dice().Between(min, max); }
Vec3 RandomVector(float minX, float maxX, float minY, float maxY, float minZ, float maxZ);
Vec4 RandomVector(float minX, float maxX, float minY, float maxY, float minZ, float maxZ, float w);
int RandomPosition(std::span<const float> weights);  // by weight; -1 when no weight is positive

template<class M> M RandomN(const std::vector<M>& values) {
    return values.empty() ? M{} : values[static_cast<size_t>(Dice().Below(static_cast<int>(values.size())))];
}
// A value by its weight; a value of weight 0 never.
template<class M> M RandomW(const std::vector<M>& values, std::span<const float> weights) {
    if (values.empty() || weights.empty()) return RandomN(values);
    int position = RandomPosition(weights.first(std::min(weights.size(), values.size())));
    return position < 0 ? M{} : values[static_cast<size_t>(position)];
}
template<class M> M RandomOneW(const std::vector<M>& values, std::span<const float> weights) {
    return RandomW(values, weights);
}

// Dice that two clients seed alike.
void InitCustomRandom(int seed);            // 0: a seed that nobody can foretell
int GetCustomRandom(int lower, int upper);  // the upper end excluded
float GetCustomRandom(float lower, float upper);
int GetCustomPosition(std::span<const float> weights);  // by weight; -1 when their sum is 0
template<class M> M CustomRandomOneW(const std::vector<M>& values, std::span<const float> weights) {
    if (values.empty()) return {};
    if (weights.empty()) return values[static_cast<size_t>(GetCustomRandom(0, static_cast<int>(values.size())))];
    int position = GetCustomPosition(weights.first(std::min(weights.size(), values.size())));
    return position < 0 ? M{} : values[static_cast<size_t>(position)];
}
int Get_KFS_RandomSingle(const std::vector<int>& values);  // one entry less 1: tables count from 1

// ---- enumerations and lists in texts
template<class M> M StringToEnum(std::string_view typeName) {  // exact name without blanks, else 0
    std::string name = Replace(typeName, " ", "");
    if (auto value = ValueOf<M>(name)) return *value;
    LogWarning("[Not Defined {0} ] {1}", FullName(typeid(M)), name);
    return M{};
}
std::vector<int> Get_StringtoList(std::string_view data);  // "[1,2,3]"; what is no number is left out, with a line
std::vector<std::string> Get_StringtoStringList(std::string_view data);

// ---- small rules
inline int GetVictoryGold(int league) { return Clamp(league, 1, 10) * 3 + 7; }
inline int DisplayLeague(int league) { return Clamp(league, 1, 10); }
template<class T> bool IsBetween(T targetIndex, T start, T end) { return start <= targetIndex && targetIndex <= end; }

// ---- Not called by the game itself.
void LogWarningObject(const Record& message);
std::string ToString(const Record& record);  // its class, then a line a field
inline void Log(const Record& record) { ::engine::Log(ToString(record)); }
inline bool RandomFalse(float p) { return RandomTrue(1 - p); }
template<class M, class... A> M FormatStringToEnum(std::string_view typeName, const A&... args) {
    return StringToEnum<M>(Format(typeName, args...));
}
template<class M, class F> void ForeachToEnum(F visit) {
    for (M value : ValuesOf<M>()) visit(value);
}

}  // namespace KXUtil
