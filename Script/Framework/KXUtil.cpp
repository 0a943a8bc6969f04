#include "Script/Framework/KXUtil.h"

#include <random>
#include <stdexcept>

#include "engine/data/Json.h"

void KXUtil::Log(eLOG_TITLE logTitle, std::string_view message, eLOG_STYLE style) {
    auto Has = [style](eLOG_STYLE bit) { return (static_cast<int>(style) & static_cast<int>(bit)) != 0; };
    if (!Has(eLOG_STYLE::LOG_LIVE)) return;
    std::string line = Format("<color={0}> [{1}] {2} </color>", "white", NameOf(logTitle), message);
    if (Has(eLOG_STYLE::LOG)) {
        ::engine::Log(std::move(line));
    } else if (Has(eLOG_STYLE::LOG_WARNING)) {
        ::engine::LogWarning(std::move(line));
    } else if (Has(eLOG_STYLE::LOG_ERROR)) {
        ::engine::LogError(std::move(line));
    }
}

void KXUtil::LogObject(const Record& message) {
    if (LogWanted()) ::engine::Log(ToJson(message, JsonForm::Log));
}
void KXUtil::LogWarningObject(const Record& message) {
    if (LogWanted()) ::engine::LogWarning(ToJson(message, JsonForm::Log));
}
std::string KXUtil::ToString(const Record& record) {
    std::string text = FullName(typeid(record)) + "\n";
    const JsonValue fields = JsonValue::Parse(ToJson(record, JsonForm::LogAll));
    for (const JsonValue& field : fields.Items())
        text += field.Name() + " : " + (field.GetKind() == JsonValue::Kind::Text ? field.Text() : field.Json()) + "\n";
    return text;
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

Vec3 KXUtil::RandomVector(float minX, float maxX, float minY, float maxY, float minZ, float maxZ) {
    float x = RandomRange(minX, maxX), y = RandomRange(minY, maxY), z = RandomRange(minZ, maxZ);
    return {x, y, z};
}
Vec4 KXUtil::RandomVector(float minX, float maxX, float minY, float maxY, float minZ, float maxZ, float w) {
    Vec3 v = RandomVector(minX, maxX, minY, maxY, minZ, maxZ);
    return {v.x, v.y, v.z, w};
}

int KXUtil::RandomPosition(std::span<const float> weights) {
    float total = 0;
    for (float f : weights) total += f;
    if (total == 0) return -1;
    float draw = RandomRange(0.0f, total), sum = 0;
    int last = -1;
    for (size_t i = 0; i < weights.size(); ++i) {
        sum += weights[i];
        if (weights[i] <= 0) continue;
        last = static_cast<int>(i);
        if (sum > draw) break;
    }
    return last;  // a draw that rounding has lifted to the total takes the last positive weight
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
int KXUtil::GetCustomRandom(int lower, int upper) { return upper <= lower ? lower : Custom().Next(lower, upper); }
float KXUtil::GetCustomRandom(float lower, float upper) {
    return (upper - lower) * static_cast<float>(Custom().NextDouble()) + lower;
}
int KXUtil::GetCustomPosition(std::span<const float> weights) {
    float total = 0;
    for (float f : weights) total += f;
    if (total == 0) return -1;
    float draw = GetCustomRandom(0.0f, total);
    for (size_t i = 0; i < weights.size(); ++i) {
        if (draw < weights[i]) return static_cast<int>(i);
        draw -= weights[i];
    }
    return static_cast<int>(weights.size()) - 1;
}
int KXUtil::Get_KFS_RandomSingle(const std::vector<int>& values) { return values.empty() ? 0 : RandomN(values) - 1; }

// ---- lists in texts

std::vector<std::string> KXUtil::Get_StringtoStringList(std::string_view data) {
    std::string plain = Replace(Replace(data, "[", ""), "]", "");
    std::vector<std::string> list;
    for (std::string_view part : Split(plain, ',')) list.emplace_back(part);
    return list;
}
std::vector<int> KXUtil::Get_StringtoList(std::string_view data) {
    std::vector<int> list;
    for (const std::string& part : Get_StringtoStringList(data)) {
        if (auto value = ReadInt(part)) {
            list.push_back(static_cast<int>(*value));
        } else if (!part.empty()) {
            LogError("\"{0}\" in the list {1} is no number", part, data);
        }
    }
    return list;
}
