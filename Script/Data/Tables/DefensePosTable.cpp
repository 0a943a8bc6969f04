#include "Script/Data/Tables/DefensePosTable.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/PvpLog.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"

namespace {
enum PositionSheet { RightBasic, LeftBasic, Front, Left, Right, Back, LeftBunt, DoublePlay, NoSheet };
constexpr const char* SheetNames[] = {"RightBasic", "LeftBasic", "Front",      "Left", "Right",
                                      "Back",       "LeftBunt",  "DoublePlay", ""};

PositionSheet SheetOf(eSimulCtrlShift shift, eDirection direction) {
    switch (shift) {
    case eSimulCtrlShift::Front: return Front;
    case eSimulCtrlShift::Left: return Left;
    case eSimulCtrlShift::Base:
        if (direction == eDirection::Left) return LeftBasic;
        return direction == eDirection::Right || direction == eDirection::None ? RightBasic : NoSheet;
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

const DefensePosTable::Situations* DefensePosTable::GetDefensePosToList(eDirection direction, bool,
                                                                        eSimulCtrlShift shift) const {
    const eSimulCtrlShift chosen = Single::Hard()->m_eSimulCtrlShift;
    const PositionSheet sheet = SheetOf(chosen != eSimulCtrlShift::Base ? chosen : shift, direction);
    const Situations* situations = sheet == NoSheet ? nullptr : m_listSheets[sheet];
    if (!situations) KXUtil::LogError("[DefensePosTable] 테이블이 없습니다.(TableName : {0})", SheetNames[sheet]);
    return situations;
}

const DefensePosData* DefensePosTable::GetDefensePosData(eDirection direction, bool, int safeInfo,
                                                         eSimulCtrlShift shift) {
    const Situations* situations = GetDefensePosToList(direction, false, shift);
    if (!situations) return nullptr;
    const DefensePosData* data = situations->Find(safeInfo);
    if (!data) {
        KXUtil::LogError("[DefensePosTable] 주자상황에 맞는 테이블이 없습니다.(SafeInfo : {0})", safeInfo);
    } else if (PvpLog::IsPvPLogWrite()) {
        std::string choice = Format("선택시프트 : {0}/{1}", shift, safeInfo);
        if (choice != szTest) PvpLog::SetPvpPack(szTest = std::move(choice));
    }
    return data;
}
