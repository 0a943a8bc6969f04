#include "Script/Data/Tables/DefensePosTable.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/PvpLog.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"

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
