#include "Script/Data/Tables/SkillTable.h"

#include "Script/Framework/KXUtil.h"

void SkillTable::Read(KXTableFile& file) {
    auto rows = file.Rows<SkillData>();
    for (SkillData& data : rows) SetSpecialData(data);
    m_Data = RowsByKey(std::move(rows), &SkillData::SkillID);
}

std::optional<bool> SkillTable::LoadKFSTable() {
    KXFileTable::LoadKFSTable();
    Skills own = *m_Data;
    for (auto& [id, data] : own) SetSkill(data);
    m_Data = std::move(own);
    return true;
}

namespace {
SkillTable::Maker& TheMaker() {
    static SkillTable::Maker maker = nullptr;
    return maker;
}
}  // namespace
bool SkillTable::SetMaker(Maker maker) {
    TheMaker() = maker;
    return true;
}
void SkillTable::SetSkill(SkillData& data) { data.Skill = TheMaker()(data.Condition); }

namespace {
int WholeNumber(std::string_view text) {
    auto value = ReadInt(text);
    if (!value || *value < INT32_MIN || *value > INT32_MAX)
        throw std::runtime_error("No whole number: " + std::string(text));
    return static_cast<int>(*value);
}
}  // namespace

void SkillTable::SetSpecialData(SkillData& data) {
    data.ListSpecials.clear();  // every run of digits, with the minus before it
    const std::string& text = data.Specials;
    for (size_t i = 0; i < text.size();) {
        auto IsDigit = [&](size_t at) { return at < text.size() && text[at] >= '0' && text[at] <= '9'; };
        size_t end = i + (text[i] == '-');
        if (!IsDigit(end)) {
            ++i;
            continue;
        }
        while (IsDigit(end)) ++end;
        data.ListSpecials.push_back(WholeNumber(std::string_view(text).substr(i, end - i)));
        i = end;
    }

    static constexpr std::pair<std::string_view, int32_t SkillData::*> Codes[] = {
        {"CON", &SkillData::ContactUp}, {"CTR", &SkillData::ControlUp}, {"DEF", &SkillData::DefendUp},
        {"MNT", &SkillData::Mental},    {"MOV", &SkillData::Movement},  {"SPD", &SkillData::RunSpeedUp},
        {"SPN", &SkillData::Spin},      {"HLT", &SkillData::HealthUp},  {"POW", &SkillData::PowerUp},
        {"VEL", &SkillData::Velocity},  {"THR", &SkillData::ThrowingUp}};
    for (std::string_view piece : Split(data.StatUp, ',')) {  // "POW:5,con: 3"
        auto parts = Split(piece, ':');
        if (parts.size() != 2) continue;
        const std::string name = Upper(parts[0]);
        auto code = std::find_if(std::begin(Codes), std::end(Codes), [&](const auto& c) { return c.first == name; });
        if (code == std::end(Codes)) {
            KXUtil::LogError("Data Value Check!! {0}", parts[1]);
        } else {
            data.*code->second = WholeNumber(parts[1]);
        }
    }
}
