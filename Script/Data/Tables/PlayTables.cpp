#include "Script/Data/Tables/PlayTables.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/PvpLog.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"

// ---- pitches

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

// ---- standing positions

namespace {
enum PositionSheet { RightBasic, LeftBasic, Front, Left, Right, Back, LeftBunt, DoublePlay, NoSheet };
constexpr const char* SheetNames[] = {"RightBasic", "LeftBasic", "Front",      "Left", "Right",
                                      "Back",       "LeftBunt",  "DoublePlay", ""};

PositionSheet SheetOf(eSimulCtrlShift eShift, eDirection eDir) {
    switch (eShift) {
    case eSimulCtrlShift::Front: return Front;
    case eSimulCtrlShift::Left: return Left;
    case eSimulCtrlShift::Base:
        return eDir == eDirection::Left                                ? LeftBasic
               : eDir == eDirection::Right || eDir == eDirection::None ? RightBasic
                                                                       : NoSheet;
    case eSimulCtrlShift::Right: return Right;
    case eSimulCtrlShift::Back: return Back;
    case eSimulCtrlShift::Bunt: return LeftBunt;
    case eSimulCtrlShift::DoublePlay: return DoublePlay;
    }
    return NoSheet;
}
}  // namespace

void DefensePosTable::Read(KXTableFile& file) {
    OrderedMap<std::string, Situations> sheets;
    for (size_t i = 0; i < file.SheetCount(); ++i)
        if (!sheets.Add(file.SheetName(i), RowsByKey(file.Sheet<DefensePosData>(i), &DefensePosData::SafeBase)))
            throw std::runtime_error("The sheet " + file.SheetName(i) + " stands twice");
    m_Data = std::move(sheets);
    for (size_t i = 0; i < SheetCount; ++i) m_listSheets[i] = m_Data->Find(SheetNames[i]);
}

const DefensePosTable::Situations* DefensePosTable::GetDefensePosToList(eDirection eDir, bool,
                                                                        eSimulCtrlShift eShift) const {
    const eSimulCtrlShift eChosen = Single::Hard()->m_eSimulCtrlShift;
    const PositionSheet sheet = SheetOf(eChosen != eSimulCtrlShift::Base ? eChosen : eShift, eDir);
    const Situations* pSheet = sheet == NoSheet ? nullptr : m_listSheets[sheet];
    if (!pSheet) KXUtil::LogError("[DefensePosTable] 테이블이 없습니다.(TableName : {0})", SheetNames[sheet]);
    return pSheet;
}

const DefensePosData* DefensePosTable::GetDefensePosData(eDirection eDir, bool, int iSafeInfo, eSimulCtrlShift eShift) {
    const Situations* pSheet = GetDefensePosToList(eDir, false, eShift);
    if (!pSheet) return nullptr;
    const DefensePosData* pData = pSheet->Find(iSafeInfo);
    if (!pData) {
        KXUtil::LogError("[DefensePosTable] 주자상황에 맞는 테이블이 없습니다.(SafeInfo : {0})", iSafeInfo);
    } else if (PvpLog::IsPvPLogWrite()) {
        std::string strChoice = Format("선택시프트 : {0}/{1}", eShift, iSafeInfo);
        if (strChoice != szTest) PvpLog::SetPvpPack(szTest = std::move(strChoice));
    }
    return pData;
}

// ---- aim and bodies

void ControlTypeTable::Read(KXTableFile& file) {
    m_dicControlType1 = file.Sheet<ControlTypeData1>(size_t(0));
    m_dicControlType2 = file.Sheet<ControlTypeData2>(size_t(1));
}

void KXBodyTypeTable::Read(KXTableFile& file) {
    m_Data = RowsByKey(file.Rows<KXBodyTypeData>(), &KXBodyTypeData::BodyTypeIndex);
}
