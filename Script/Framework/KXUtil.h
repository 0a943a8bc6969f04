#pragma once
// The game's small tools: log lines, dice, enumerations by name, walks over the field. Texts of time, numbers and names
// stand in KXUtil_Text.h, sprites, colours and objects in KXUtil_Look.h, purchases and rewards in KXUtil_Reward.h.
// Like the accessors of Single, each function is defined in the layer whose classes it needs.
#include "Script/Framework/KXUtil_Look.h"
#include "Script/Framework/KXUtil_Reward.h"
#include "Script/Framework/KXUtil_Text.h"

class KXActionDefender;
class KXActionHitter;

struct KXUtil : KXUtilText, KXUtilLook, KXUtilReward {
    // ---- log. The plain forms are written, and their texts built, only while the debug switch is on.
    template<class... A> static void Log(std::string_view strMessage, const A&... args) {
        if (LogWanted()) ::engine::Log(Format(strMessage, args...));
    }
    template<class... A> static void LogWarning(std::string_view strMessage, const A&... args) {
        if (LogWanted()) ::engine::LogWarning(Format(strMessage, args...));
    }
    template<class... A> static void LogError(std::string_view strMessage, const A&... args) {
        ::engine::LogError(Format(strMessage, args...));
    }
    template<class... A> static bool Verify(bool condition, std::string_view strMessage, const A&... args) {
        if (!condition) LogError(strMessage, args...);
        return condition;
    }
    template<class M, class... A> static M ErrorReturn(M tReturnValue, std::string_view strMessage, const A&... args) {
        LogError(strMessage, args...);
        return tReturnValue;
    }
    // Of records: what they hold, without tokens.
    static void LogObject(const Record& strMessage);  // in one line, while the debug switch is on
    static void LogWarningObject(const Record& strMessage);
    static void Log(const Record& _class) { ::engine::Log(ToString(_class)); }
    static std::string ToString(const Record& _class);  // its class, then a line a field
    static void Log(eLOG_TITLE logTitle, std::string_view strMessage,
                    eLOG_STYLE style);   // only with LOG_LIVE; no format
    static void Assert(bool condition);  // throws
    static void Assert(bool condition, std::string_view log);

    // ---- dice, those of what runs just now
    static bool RandomTrue(float p) { return Dice().Unit() < p; }
    static bool RandomFalse(float p) { return RandomTrue(1 - p); }
    static int RandomRange(int iMin, int iMax) { return Dice().Between(iMin, iMax); }  // both ends
    static float RandomRange(float fMin, float fMax) { return Dice().Between(fMin, fMax); }
    static Vec3 RandomVector(float fMin, float fMax) { return RandomVector(fMin, fMax, fMin, fMax, fMin, fMax); }
    static Vec3 RandomVector(float fMinX, float fMaxX, float fMinY, float fMaxY, float fMinZ, float fMaxZ);
    static Vec4 RandomVector(float fMinX, float fMaxX, float fMinY, float fMaxY, float fMinZ, float fMaxZ, float fW);
    static std::vector<int> RandomIndex(int iCount);            // 0 to count - 1 in any order
    static int RandomPosition(std::span<const float> weights);  // by weight; -1 when no weight is positive

    template<class M> static M RandomN(const std::vector<M>& values) {
        return values.empty() ? M{} : values[static_cast<size_t>(Dice().Below(static_cast<int>(values.size())))];
    }
    // A value by its weight; a value of weight 0 never.
    template<class M> static M RandomW(const std::vector<M>& values, std::span<const float> weights) {
        if (values.empty() || weights.empty()) return RandomN(values);
        int iPosition = RandomPosition(weights.first(std::min(weights.size(), values.size())));
        return iPosition < 0 ? M{} : values[static_cast<size_t>(iPosition)];
    }
    template<class M> static M RandomOneW(const std::vector<M>& values, std::span<const float> weights) {
        return RandomW(values, weights);
    }

    // Dice that two clients seed alike.
    static void InitCustomRandom(int seed);              // 0: a seed that nobody can foretell
    static int GetCustomRandom(int iLower, int iUpper);  // the upper end excluded
    static float GetCustomRandom(float fLower, float fUpper);
    template<class M> static M CustomRandomOneW(const std::vector<M>& values, std::span<const float> weights) {
        if (values.empty()) return {};
        if (weights.empty()) return values[static_cast<size_t>(GetCustomRandom(0, static_cast<int>(values.size())))];
        int iPosition = CustomPosition(weights.first(std::min(weights.size(), values.size())));
        return iPosition < 0 ? M{} : values[static_cast<size_t>(iPosition)];
    }
    static int Get_KFS_RandomSingle(const std::vector<int>& l_data);  // one entry less 1: tables count from 1

    // ---- enumerations and lists in texts
    template<class M> static M StringToEnum(std::string_view strTypeName) {  // exact name without blanks, else 0
        std::string strName = Replace(strTypeName, " ", "");
        if (auto value = ValueOf<M>(strName)) return *value;
        LogWarning("[Not Defined {0} ] {1}", FullName(typeid(M)), strName);
        return M{};
    }
    template<class M, class... A> static M FormatStringToEnum(std::string_view strTypeName, const A&... args) {
        return StringToEnum<M>(Format(strTypeName, args...));
    }
    template<class M, class F> static void ForeachToEnum(F pLambda) {
        for (M value : ValuesOf<M>()) pLambda(value);
    }
    static std::vector<int>
    Get_StringtoList(std::string_view data);  // "[1,2,3]"; what is no number is left out, with a line
    static std::vector<std::string> Get_StringtoStringList(std::string_view data);

    // ---- the field. A mask holds 1 << position for each position to pass over.
    static int GetPassList(std::span<const int> iShiftNum);
    static void ForEachToDefender(const std::function<void(KXActionDefender*)>& pLambda, int iPassPos = 0);
    static void ForEachToRunner(const std::function<void(KXActionHitter*)>& pLambda);
    static void ForEachToBase321OfRunner(const std::function<bool(eBASE, KXActionHitter*)>& pLambda);  // false stops
    static eDirectionNine GetDirectionNineToPos(Vec4 vRect, Vec2 vPos);  // left, bottom, right, top
    static bool IsLeftDirNine(eDirectionNine eDir);
    static bool IsCenterDirNine(eDirectionNine eDir);
    static bool IsRightDirNine(eDirectionNine eDir);
    static eGroupPosition GetGroupPosition(int lineup_idn);

    // ---- the ways out of a session
    static void Quit();         // ends the game after this step
    static void MoveToLogin();  // leaves the club and the server

    // ---- small rules
    static int GetVictoryGold(int tire) { return Clamp(tire, 1, 10) * 3 + 7; }
    static int DisplayLeague(int league) { return Clamp(league, 1, 10); }
    template<class T> static bool IsBetween(T targetIndex, T start, T end) {
        return start <= targetIndex && targetIndex <= end;
    }

private:
    static int CustomPosition(std::span<const float> weights);
};
