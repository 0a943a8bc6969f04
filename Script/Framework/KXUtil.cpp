#include "Script/Framework/KXUtil.h"

#include <random>
#include <stdexcept>

#include "engine/data/Json.h"

void KXUtil::Log(eLOG_TITLE logTitle, std::string_view strMessage, eLOG_STYLE style) {
    auto Has = [style](eLOG_STYLE bit) { return (static_cast<int>(style) & static_cast<int>(bit)) != 0; };
    if (!Has(eLOG_STYLE::LOG_LIVE)) return;
    std::string strLine = Format("<color={0}> [{1}] {2} </color>", "white", NameOf(logTitle), strMessage);
    if (Has(eLOG_STYLE::LOG)) {
        ::engine::Log(std::move(strLine));
    } else if (Has(eLOG_STYLE::LOG_WARNING)) {
        ::engine::LogWarning(std::move(strLine));
    } else if (Has(eLOG_STYLE::LOG_ERROR)) {
        ::engine::LogError(std::move(strLine));
    }
}

void KXUtil::LogObject(const Record& strMessage) {
    if (LogWanted()) ::engine::Log(ToJson(strMessage, JsonForm::Log));
}
void KXUtil::LogWarningObject(const Record& strMessage) {
    if (LogWanted()) ::engine::LogWarning(ToJson(strMessage, JsonForm::Log));
}
std::string KXUtil::ToString(const Record& _class) {
    std::string strText = FullName(typeid(_class)) + "\n";
    const JsonValue fields = JsonValue::Parse(ToJson(_class, JsonForm::LogAll));
    for (const JsonValue& field : fields.Items())
        strText +=
            field.Name() + " : " + (field.GetKind() == JsonValue::Kind::Text ? field.Text() : field.Json()) + "\n";
    return strText;
}

void KXUtil::Assert(bool condition) {
    if (!condition) throw std::runtime_error("An assertion failed.");
}
void KXUtil::Assert(bool condition, std::string_view log) {
    if (condition) return;
    ::engine::LogError(std::string(log));
    throw std::runtime_error(std::string(log));
}

// ---- dice

Vec3 KXUtil::RandomVector(float fMinX, float fMaxX, float fMinY, float fMaxY, float fMinZ, float fMaxZ) {
    float x = RandomRange(fMinX, fMaxX), y = RandomRange(fMinY, fMaxY), z = RandomRange(fMinZ, fMaxZ);
    return {x, y, z};
}
Vec4 KXUtil::RandomVector(float fMinX, float fMaxX, float fMinY, float fMaxY, float fMinZ, float fMaxZ, float fW) {
    Vec3 v = RandomVector(fMinX, fMaxX, fMinY, fMaxY, fMinZ, fMaxZ);
    return {v.x, v.y, v.z, fW};
}

int KXUtil::RandomPosition(std::span<const float> weights) {
    float fTotal = 0;
    for (float f : weights) fTotal += f;
    if (fTotal == 0) return -1;
    float fDraw = RandomRange(0.0f, fTotal), fSum = 0;
    int iLast = -1;
    for (size_t i = 0; i < weights.size(); ++i) {
        fSum += weights[i];
        if (weights[i] <= 0) continue;
        iLast = static_cast<int>(i);
        if (fSum > fDraw) break;
    }
    return iLast;  // a draw that rounding has lifted to the total takes the last positive weight
}

namespace {
struct CustomRandom {  // one for each running game
    std::optional<SubtractiveRandom> generator;
    SubtractiveRandom& Get() {
        if (!generator) generator.emplace(Dice().Below(1 << 30));
        return *generator;
    }
};
SubtractiveRandom& Custom() { return Runtime::Current().Service<CustomRandom>().Get(); }
}  // namespace

void KXUtil::InitCustomRandom(int seed) {
    if (seed == 0) seed = Dice().Between(1, 2147483646);
    Runtime::Current().Service<CustomRandom>().generator.emplace(seed);
}
int KXUtil::GetCustomRandom(int iLower, int iUpper) {
    return iUpper <= iLower ? iLower : Custom().Next(iLower, iUpper);
}
float KXUtil::GetCustomRandom(float fLower, float fUpper) {
    return (fUpper - fLower) * static_cast<float>(Custom().NextDouble()) + fLower;
}
int KXUtil::GetCustomPosition(std::span<const float> weights) {
    float fTotal = 0;
    for (float f : weights) fTotal += f;
    if (fTotal == 0) return -1;
    float fDraw = GetCustomRandom(0.0f, fTotal);
    for (size_t i = 0; i < weights.size(); ++i) {
        if (fDraw < weights[i]) return static_cast<int>(i);
        fDraw -= weights[i];
    }
    return static_cast<int>(weights.size()) - 1;
}
int KXUtil::Get_KFS_RandomSingle(const std::vector<int>& l_data) { return l_data.empty() ? 0 : RandomN(l_data) - 1; }

// ---- lists in texts

std::vector<std::string> KXUtil::Get_StringtoStringList(std::string_view data) {
    std::string strPlain = Replace(Replace(data, "[", ""), "]", "");
    std::vector<std::string> list;
    for (std::string_view strPart : Split(strPlain, ',')) list.emplace_back(strPart);
    return list;
}
std::vector<int> KXUtil::Get_StringtoList(std::string_view data) {
    std::vector<int> list;
    for (const std::string& strPart : Get_StringtoStringList(data)) {
        if (auto value = ReadInt(strPart)) {
            list.push_back(static_cast<int>(*value));
        } else if (!strPart.empty()) {
            LogError("\"{0}\" in the list {1} is no number", strPart, data);
        }
    }
    return list;
}
