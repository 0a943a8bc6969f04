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
    const std::string strNumbers = Replace(Replace(point.Variation, "[", ""), "]", "");
    for (std::string_view piece : Split(strNumbers, ','))
        if (!piece.empty()) pieces.push_back(Trim(piece));
    for (size_t i = 0; i + 1 < pieces.size(); i += 2) {
        auto x = ReadFloat(pieces[i]), y = ReadFloat(pieces[i + 1]);
        if (!x || !y) return point.m_Variation.clear();
        point.m_Variation.push_back({static_cast<float>(*x), static_cast<float>(*y)});
    }
}

const PitchingTable::Points* PitchingTable::GetPitchingData(ePitchType eType, eDirection eHand) {
    const int iPitcingType = Single::Hard()->PitcingType;
    const size_t iPlace = static_cast<size_t>(eType) * 2 + (eHand == eDirection::Left);
    const bool bKept = static_cast<int>(eType) >= 0 && (eHand == eDirection::Left || eHand == eDirection::Right);
    if (bKept && iPlace < m_listFound.size() && m_listFound[iPlace].iPitcingType == iPitcingType)
        return m_listFound[iPlace].pPoints;

    const Points* pPoints = GetPitchingData(KXHardKXT::GetStrToPitchTypeFileName(eType) + "_" +
                                            std::string(KXHardKXT::GetStrToDirection(eHand)));
    if (bKept && pPoints) {
        if (iPlace >= m_listFound.size()) m_listFound.resize(iPlace + 1);
        m_listFound[iPlace] = {iPitcingType, pPoints};
    }
    return pPoints;
}

const PitchingTable::Points* PitchingTable::GetPitchingData(const std::string& strName) const {
    const Points* pPoints = m_Data->Find(Format("{0}{1}", strName, Single::Hard()->PitcingType));
    if (!pPoints) pPoints = m_Data->Find(strName);
    if (!pPoints) LogError("PitchingData is null(Table : " + strName + ")");
    return pPoints;
}

void PitchingTable::ChangePoint(ePitchType eType, eDirection eHand, PitchingPointData point) {
    const Points* pChanged = GetPitchingData(eType, eHand);
    OrderedMap<std::string, Points> sheets = *m_Data;
    SetVariation(point);
    for (const auto& [strName, points] : *m_Data)
        if (&points == pChanged) sheets[strName].Set(point.PitchingPoint, point);
    m_listFound.clear();
    m_Data = std::move(sheets);
}
