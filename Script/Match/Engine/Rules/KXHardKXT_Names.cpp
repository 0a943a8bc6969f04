// Names from which the names of assets are built, and labels.
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXBodyTypeTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/UniformInfoTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

std::string_view KXHardKXT::GetStrToPitchForm(ePitchForm eType) {
    switch (eType) {
    case ePitchForm::Over: return "Overhand";
    case ePitchForm::Sidearm: return "Sidearm";
    case ePitchForm::Under: return "Underhand";
    }
    return {};
}
std::string_view KXHardKXT::GetStrToDirection(eDirection pDirection) {
    return pDirection == eDirection::Right ? "Right" : pDirection == eDirection::Left ? "Left" : std::string_view();
}
std::string KXHardKXT::GetStrToPitchTypeFileName(ePitchType eType) { return NameOf(eType); }
std::string KXHardKXT::GetStrToPitchType(ePitchType ePitching) {
    return KFSLocalization::GetInGamePitchType(ePitching, false);
}
std::string KXHardKXT::GetStrToFullPitchType(ePitchType ePitching) {
    return KFSLocalization::GetInGamePitchType(ePitching, true);
}

// ---- texts that stand in content

eStadiumCollider KXHardKXT::GetColliderToString(std::string_view strCollider) {
    constexpr std::pair<std::string_view, eStadiumCollider> Colliders[] = {
        {"collision_hits", eStadiumCollider::HitZone},        {"collision_foul", eStadiumCollider::FoulZone},
        {"collision_fence", eStadiumCollider::Fence},         {"collision_people", eStadiumCollider::People},
        {"collision_homerun", eStadiumCollider::HomeRunZone}, {"collision_foulpole", eStadiumCollider::FoulPoleZone},
        {"collision_camera", eStadiumCollider::Camera},
    };
    for (const auto& [strName, eKind] : Colliders)
        if (strName == strCollider) return eKind;
    KXUtil::Log("정의되지 않은 충돌체입니다!!(구장명:{0}, 충돌체명:{1}", NameOf(Single::GameInfo()->m_eStadium),
                strCollider);
    return eStadiumCollider::None;
}
eDefensePosition KXHardKXT::GetEnumToDefPosition(int iPositionID) {
    if (iPositionID >= 1 && iPositionID <= 10) return static_cast<eDefensePosition>(iPositionID);
    return KXUtil::ErrorReturn(eDefensePosition::NONE, "정의되지 않은 수비포지션입니다!!(PositionID : {0})",
                               iPositionID);
}
std::vector<std::string> KXHardKXT::StringSplit(std::string_view origin, std::string_view delimiter) {
    std::vector<std::string> listPiece;
    for (size_t iEnd; !delimiter.empty() && (iEnd = origin.find(delimiter)) != std::string_view::npos;
         origin.remove_prefix(iEnd + delimiter.size()))
        listPiece.emplace_back(origin.substr(0, iEnd));
    listPiece.emplace_back(origin);
    return listPiece;
}

// ---- not called by the game itself

std::string_view KXHardKXT::GetStrToInverseDirection(eDirection pDirection) {
    return pDirection == eDirection::Right ? "Left" : pDirection == eDirection::Left ? "Right" : std::string_view();
}
std::string_view KXHardKXT::GetStrToSlidingDir(eDirectionToSliding eDirection) {
    return eDirection == eDirectionToSliding::Front  ? "Front"
           : eDirection == eDirectionToSliding::Back ? "Back"
                                                     : "Double";
}
std::string KXHardKXT::GetStrToHitterForm(eHitterForm eForm) { return NameOf(eForm); }
std::string KXHardKXT::GetStrToBodyType(eBodyType eType) { return NameOf(eType); }
std::string_view KXHardKXT::GetStrUniformBodyType(int iBodyType) {
    const KXBodyTypeData* pData = TableOf<KXBodyTypeTable>().Item(iBodyType);
    if (!pData) return "_M1";
    bool bWoman = pData->BodyType == eBodyType::Normal_W || pData->BodyType == eBodyType::Muscle_W;
    return bWoman ? "_W" : pData->BodyType == eBodyType::Fat_M ? "_M2" : "_M1";
}
std::string KXHardKXT::GetStrToStadiumFileName(eStadium _eStadiumID) const {
    if (_eStadiumID == eStadium::ST_001 || _eStadiumID == eStadium::ST_002) return NameOf(_eStadiumID);
    if (_eStadiumID < eStadium::HomePark_01 || _eStadiumID > eStadium::HomePark_10) return {};
    return Format("ST_{0}{1}", NameOf(_eStadiumID), m_bLowGameOptionToAll ? "_1" : "_Low");
}
std::string KXHardKXT::ClubToEmblemSpriteName(eCLUB _eClub, bool _bActive) {
    std::string strName;
    if (_eClub >= eCLUB::CLUB_01 && _eClub <= eCLUB::CLUB_21) {
        strName = Format("te_club{0:D2}", static_cast<int>(_eClub));
    } else if (_eClub == eCLUB::RED_ALLSTAR) {
        strName = "te_red";
    } else if (_eClub == eCLUB::BLUE_ALLSTAR) {
        strName = "te_blue";
    }
    return _bActive ? strName : Format("{0}_{1}", strName, "dis");
}
std::string_view KXHardKXT::GetStrToCatcherAnimFileName(int iCatchingType) {
    constexpr std::string_view Clips[] = {
        "CatchR_L_High_Catch_Strike_20", "CatchR_L_Center_Catch_Strike_20", "CatchR_L_Low_Catch_Strike_20",
        "CatchR_C_High_Catch_Strike_20", "CatchR_C_Center_Catch_Strike_20", "CatchR_C_Low_Catch_Strike_20",
        "CatchR_R_High_Catch_Strike_20", "CatchR_R_Center_Catch_Strike_20", "CatchR_R_Low_Catch_Strike_20",
        "CatchR_L_High_Catch_Ball_20",   "CatchR_C_High_Catch_Ball_20",     "CatchR_R_High_Catch_Ball_20",
        "CatchR_L_Low_Catch_Ball_20",    "CatchR_C_Low_Catch_Ball_20",      "CatchR_R_Low_Catch_Ball_20",
        "CatchR_L_Center_Catch_Ball_20", "CatchR_R_Center_Catch_Ball_20",
    };
    bool bKnown = iCatchingType >= 1 && iCatchingType <= static_cast<int>(std::size(Clips));
    return bKnown ? Clips[iCatchingType - 1] : "CatchR_Ready_30";
}
eDefensePosition KXHardKXT::GetEnumToDefPosition(std::string_view strPositionID) {
    return ValueOf<eDefensePosition>(strPositionID).value_or(eDefensePosition::NONE);
}
std::string KXHardKXT::GetStrToHitterOrder(eOrderHitters eOrder) {
    bool bKnown = eOrder >= eOrderHitters::Hitter_1 && eOrder <= eOrderHitters::Hitter_9;
    return Format("{0}번", bKnown ? static_cast<int>(eOrder) : 0);
}
std::string_view KXHardKXT::GetStrToTodayRecord(const KXTodayBatterRecordInfo* pRecord) {
    using R = KXTodayBatterRecordInfo;
    constexpr std::pair<bool R::*, std::string_view> Labels[] = {
        {&R::bIsHits, "안타"},        {&R::bIsDoubleHits, "2루타"},    {&R::bIsTripleHits, "3루타"},
        {&R::bIsHomerunHits, "홈런"}, {&R::bIsSacrificeHit, "희생타"}, {&R::bIsFlyOut, "뜬공"},
        {&R::bIsBoundOut, "땅볼"},    {&R::bIsDoublePlay, "병살"},     {&R::bIsDoublePlayHit, "병살타"},
        {&R::bIsStrikeOuts, "삼진"},  {&R::bIsBasesOnBalls, "볼넷"},   {&R::bIsDeadballs, "사구"},
        {&R::bIsError, "실책"},
    };
    for (const auto& [pFlag, strLabel] : Labels)
        if (pRecord && pRecord->*pFlag) return strLabel;
    return {};
}
std::string KXHardKXT::GetStrToGapType(const KXPlayerInfo* pInfo) {
    constexpr int Known = 72463;
    return pInfo && pInfo->iPlayerID() == Known ? std::to_string(Known) : std::string(GetStrToNone());
}

namespace {
const UniformInfoData* Uniform(std::string_view sUniform) { return TableOf<UniformInfoTable>().GetData(sUniform); }
bool IsWoman(eBodyType eType) { return eType == eBodyType::Normal_W || eType == eBodyType::Muscle_W; }
}  // namespace
std::string KXHardKXT::GetStrToWorn(std::string_view szCap, std::string_view szHome, bool UniformInfoData::*pWorn) {
    const UniformInfoData* pData = Uniform(szCap);
    return std::string(pData && pData->*pWorn ? szHome : GetStrToNone());
}
std::string KXHardKXT::GetUniformMaterial(std::string_view sUniform, std::string UniformInfoData::*pMaterial) {
    const UniformInfoData* pData = Uniform(sUniform);
    return pData ? pData->*pMaterial : std::string();
}
Vec4 KXHardKXT::GetUniformColor(std::string_view sUniform, Vec3 UniformInfoData::*pColor) {
    const UniformInfoData* pData = Uniform(sUniform);
    return pData ? RGB(pData->*pColor) : Vec4{};
}
Vec4 KXHardKXT::GetNameUV(eBodyType eType) {
    return IsWoman(eType) ? Vec4{539, 301, 578, 84} : Vec4{514, 335, 625, 99};
}
Vec4 KXHardKXT::GetNumUV(eBodyType eType) { return {699, IsWoman(eType) ? 108.0f : 138.0f, 256, 256}; }
