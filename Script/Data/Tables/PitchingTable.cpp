#include "Script/Data/Tables/PitchingTable.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"

void PitchingTable::Read(KXTableFile& file) {
    OrderedMap<std::string, Points> sheets;
    for (size_t i = 0; i < file.SheetCount(); ++i) {
        auto rows = file.Sheet<PitchingPointData>(i);
        for (PitchingPointData& point : rows) SetVariation(point);
        if (!sheets.Add(file.SheetName(i), RowsByKey(std::move(rows), &PitchingPointData::PitchingPoint)))
            throw std::runtime_error("The sheet " + file.SheetName(i) + " stands twice");
    }
    m_Data = std::move(sheets);
}

void PitchingTable::SetVariation(PitchingPointData& point) {
    point.m_Variation.clear();
    std::vector<std::string_view> pieces;
    const std::string numbers = Replace(Replace(point.Variation, "[", ""), "]", "");
    for (std::string_view piece : Split(numbers, ','))
        if (!piece.empty()) pieces.push_back(Trim(piece));
    for (size_t i = 0; i + 1 < pieces.size(); i += 2) {
        auto x = ReadFloat(pieces[i]), y = ReadFloat(pieces[i + 1]);
        if (!x || !y) return point.m_Variation.clear();
        point.m_Variation.push_back({static_cast<float>(*x), static_cast<float>(*y)});
    }
}

const PitchingTable::Points* PitchingTable::GetPitchingData(ePitchType type, eDirection hand) {
    const int pitchingType = Single::Hard()->PitcingType;
    const size_t place = static_cast<size_t>(type) * 2 + (hand == eDirection::Left ? 1 : 0);
    const bool kept = static_cast<int>(type) >= 0 && (hand == eDirection::Left || hand == eDirection::Right);
    if (kept && place < m_listFound.size() && m_listFound[place].iPitcingType == pitchingType)
        return m_listFound[place].pPoints;

    const Points* points = GetPitchingData(KXHardKXT::GetStrToPitchTypeFileName(type) + "_" +
                                           std::string(KXHardKXT::GetStrToDirection(hand)));
    if (kept && points) {
        if (place >= m_listFound.size()) m_listFound.resize(place + 1);
        m_listFound[place] = {pitchingType, points};
    }
    return points;
}

const PitchingTable::Points* PitchingTable::GetPitchingData(const std::string& name) const {
    const Points* points = m_Data->Find(Format("{0}{1}", name, Single::Hard()->PitcingType));
    if (!points) points = m_Data->Find(name);
    if (!points) LogError("PitchingData is null(Table : " + name + ")");
    return points;
}

void PitchingTable::ChangePoint(ePitchType type, eDirection hand, PitchingPointData point) {
    const Points* changed = GetPitchingData(type, hand);
    OrderedMap<std::string, Points> sheets = *m_Data;
    SetVariation(point);
    for (const auto& [name, points] : *m_Data)
        if (&points == changed) sheets[name].Set(point.PitchingPoint, point);
    m_listFound.clear();
    m_Data = std::move(sheets);
}
