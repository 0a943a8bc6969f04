#pragma once
// The game's small tools: log lines, dice, enumerations by name. The other functions of KXUtil stand in the layer whose
// classes they need: texts and looks in Data/Texts, the field in Match/Engine, rewards in ClientGameData and
// UI/Framework.
#include "Script/Game.h"

namespace KXUtil {

using ::engine::Format;

// ---- log. The plain forms are written, and their texts built, only while the debug switch is on.
template<class... A> void Log(std::string_view strMessage, const A&... args) {
    if (LogWanted()) ::engine::Log(Format(strMessage, args...));
}
template<class... A> void LogWarning(std::string_view strMessage, const A&... args) {
    if (LogWanted()) ::engine::LogWarning(Format(strMessage, args...));
}
template<class... A> void LogError(std::string_view strMessage, const A&... args) {
    ::engine::LogError(Format(strMessage, args...));
}
template<class... A> bool Verify(bool condition, std::string_view strMessage, const A&... args) {
    if (!condition) LogError(strMessage, args...);
    return condition;
}
template<class M, class... A> M ErrorReturn(M tReturnValue, std::string_view strMessage, const A&... args) {
    LogError(strMessage, args...);
    return tReturnValue;
}
void LogObject(const Record& strMessage);  // its fields in one line, without tokens, while the debug switch is on
void Log(eLOG_TITLE logTitle, std::string_view strMessage, eLOG_STYLE style);  // only with LOG_LIVE; no format
void Assert(bool condition);                                                   // throws
void Assert(bool condition, std::string_view log);

// ---- dice, those of what runs just now
inline bool RandomTrue(float p) { return Dice().Unit() < p; }
inline int RandomRange(int iMin, int iMax) { return Dice().Between(iMin, iMax); }  // both ends
inline float RandomRange(float fMin, float fMax) { return Dice().Between(fMin, fMax); }
Vec3 RandomVector(float fMinX, float fMaxX, float fMinY, float fMaxY, float fMinZ, float fMaxZ);
Vec4 RandomVector(float fMinX, float fMaxX, float fMinY, float fMaxY, float fMinZ, float fMaxZ, float fW);
int RandomPosition(std::span<const float> weights);  // by weight; -1 when no weight is positive

template<class M> M RandomN(const std::vector<M>& values) {
    return values.empty() ? M{} : values[static_cast<size_t>(Dice().Below(static_cast<int>(values.size())))];
}
// A value by its weight; a value of weight 0 never.
template<class M> M RandomW(const std::vector<M>& values, std::span<const float> weights) {
    if (values.empty() || weights.empty()) return RandomN(values);
    int iPosition = RandomPosition(weights.first(std::min(weights.size(), values.size())));
    return iPosition < 0 ? M{} : values[static_cast<size_t>(iPosition)];
}
template<class M> M RandomOneW(const std::vector<M>& values, std::span<const float> weights) {
    return RandomW(values, weights);
}

// Dice that two clients seed alike.
void InitCustomRandom(int seed);              // 0: a seed that nobody can foretell
int GetCustomRandom(int iLower, int iUpper);  // the upper end excluded
float GetCustomRandom(float fLower, float fUpper);
int GetCustomPosition(std::span<const float> weights);  // by weight; -1 when their sum is 0
template<class M> M CustomRandomOneW(const std::vector<M>& values, std::span<const float> weights) {
    if (values.empty()) return {};
    if (weights.empty()) return values[static_cast<size_t>(GetCustomRandom(0, static_cast<int>(values.size())))];
    int iPosition = GetCustomPosition(weights.first(std::min(weights.size(), values.size())));
    return iPosition < 0 ? M{} : values[static_cast<size_t>(iPosition)];
}
int Get_KFS_RandomSingle(const std::vector<int>& l_data);  // one entry less 1: tables count from 1

// ---- enumerations and lists in texts
template<class M> M StringToEnum(std::string_view strTypeName) {  // exact name without blanks, else 0
    std::string strName = Replace(strTypeName, " ", "");
    if (auto value = ValueOf<M>(strName)) return *value;
    LogWarning("[Not Defined {0} ] {1}", FullName(typeid(M)), strName);
    return M{};
}
std::vector<int> Get_StringtoList(std::string_view data);  // "[1,2,3]"; what is no number is left out, with a line
std::vector<std::string> Get_StringtoStringList(std::string_view data);

// ---- small rules
inline int GetVictoryGold(int tire) { return Clamp(tire, 1, 10) * 3 + 7; }
inline int DisplayLeague(int league) { return Clamp(league, 1, 10); }
template<class T> bool IsBetween(T targetIndex, T start, T end) { return start <= targetIndex && targetIndex <= end; }

// ---- Not called by the game itself.
void LogWarningObject(const Record& strMessage);
std::string ToString(const Record& _class);  // its class, then a line a field
inline void Log(const Record& _class) { ::engine::Log(ToString(_class)); }
inline bool RandomFalse(float p) { return RandomTrue(1 - p); }
template<class M, class... A> M FormatStringToEnum(std::string_view strTypeName, const A&... args) {
    return StringToEnum<M>(Format(strTypeName, args...));
}
template<class M, class F> void ForeachToEnum(F pLambda) {
    for (M value : ValuesOf<M>()) pLambda(value);
}

}  // namespace KXUtil
