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

std::string_view KXHardKXT::GetStrToPitchForm(ePitchForm type) {
    switch (type) {
    case ePitchForm::Over: return "Overhand";
    case ePitchForm::Sidearm: return "Sidearm";
    case ePitchForm::Under: return "Underhand";
    }
    return {};
}
std::string_view KXHardKXT::GetStrToDirection(eDirection direction) {
    return direction == eDirection::Right ? "Right" : direction == eDirection::Left ? "Left" : std::string_view();
}
std::string KXHardKXT::GetStrToPitchTypeFileName(ePitchType type) { return NameOf(type); }
std::string KXHardKXT::GetStrToPitchType(ePitchType type) { return KFSLocalization::GetInGamePitchType(type, false); }
std::string KXHardKXT::GetStrToFullPitchType(ePitchType type) {
    return KFSLocalization::GetInGamePitchType(type, true);
}

// ---- texts that stand in content

eStadiumCollider KXHardKXT::GetColliderToString(std::string_view collider) {
    constexpr std::pair<std::string_view, eStadiumCollider> Colliders[] = {
        {"collision_hits", eStadiumCollider::HitZone},        {"collision_foul", eStadiumCollider::FoulZone},
        {"collision_fence", eStadiumCollider::Fence},         {"collision_people", eStadiumCollider::People},
        {"collision_homerun", eStadiumCollider::HomeRunZone}, {"collision_foulpole", eStadiumCollider::FoulPoleZone},
        {"collision_camera", eStadiumCollider::Camera},
    };
    for (const auto& [name, kind] : Colliders)
        if (name == collider) return kind;
    KXUtil::Log("정의되지 않은 충돌체입니다!!(구장명:{0}, 충돌체명:{1}", NameOf(Single::GameInfo()->m_eStadium),
                collider);
    return eStadiumCollider::None;
}
eDefensePosition KXHardKXT::GetEnumToDefPosition(int positionID) {
    if (positionID >= 1 && positionID <= 10) return static_cast<eDefensePosition>(positionID);
    return KXUtil::ErrorReturn(eDefensePosition::NONE, "정의되지 않은 수비포지션입니다!!(PositionID : {0})",
                               positionID);
}
std::vector<std::string> KXHardKXT::StringSplit(std::string_view origin, std::string_view delimiter) {
    std::vector<std::string> pieces;
    for (size_t end; !delimiter.empty() && (end = origin.find(delimiter)) != std::string_view::npos;
         origin.remove_prefix(end + delimiter.size()))
        pieces.emplace_back(origin.substr(0, end));
    pieces.emplace_back(origin);
    return pieces;
}

// ---- not called by the game itself

std::string_view KXHardKXT::GetStrToInverseDirection(eDirection direction) {
    return direction == eDirection::Right ? "Left" : direction == eDirection::Left ? "Right" : std::string_view();
}
std::string_view KXHardKXT::GetStrToSlidingDir(eDirectionToSliding direction) {
    return direction == eDirectionToSliding::Front  ? "Front"
           : direction == eDirectionToSliding::Back ? "Back"
                                                    : "Double";
}
std::string KXHardKXT::GetStrToHitterForm(eHitterForm form) { return NameOf(form); }
std::string KXHardKXT::GetStrToBodyType(eBodyType type) { return NameOf(type); }
std::string_view KXHardKXT::GetStrUniformBodyType(int bodyType) {
    const KXBodyTypeData* data = TableOf<KXBodyTypeTable>().Item(bodyType);
    if (!data) return "_M1";
    bool isWoman = data->BodyType == eBodyType::Normal_W || data->BodyType == eBodyType::Muscle_W;
    return isWoman ? "_W" : data->BodyType == eBodyType::Fat_M ? "_M2" : "_M1";
}
std::string KXHardKXT::GetStrToStadiumFileName(eStadium stadium) const {
    if (stadium == eStadium::ST_001 || stadium == eStadium::ST_002) return NameOf(stadium);
    if (stadium < eStadium::HomePark_01 || stadium > eStadium::HomePark_10) return {};
    return Format("ST_{0}{1}", NameOf(stadium), m_bLowGameOptionToAll ? "_1" : "_Low");
}
std::string KXHardKXT::ClubToEmblemSpriteName(eCLUB club, bool active) {
    std::string name;
    if (club >= eCLUB::CLUB_01 && club <= eCLUB::CLUB_21) {
        name = Format("te_club{0:D2}", static_cast<int>(club));
    } else if (club == eCLUB::RED_ALLSTAR) {
        name = "te_red";
    } else if (club == eCLUB::BLUE_ALLSTAR) {
        name = "te_blue";
    }
    return active ? name : Format("{0}_{1}", name, "dis");
}
std::string_view KXHardKXT::GetStrToCatcherAnimFileName(int catchingType) {
    constexpr std::string_view Clips[] = {
        "CatchR_L_High_Catch_Strike_20", "CatchR_L_Center_Catch_Strike_20", "CatchR_L_Low_Catch_Strike_20",
        "CatchR_C_High_Catch_Strike_20", "CatchR_C_Center_Catch_Strike_20", "CatchR_C_Low_Catch_Strike_20",
        "CatchR_R_High_Catch_Strike_20", "CatchR_R_Center_Catch_Strike_20", "CatchR_R_Low_Catch_Strike_20",
        "CatchR_L_High_Catch_Ball_20",   "CatchR_C_High_Catch_Ball_20",     "CatchR_R_High_Catch_Ball_20",
        "CatchR_L_Low_Catch_Ball_20",    "CatchR_C_Low_Catch_Ball_20",      "CatchR_R_Low_Catch_Ball_20",
        "CatchR_L_Center_Catch_Ball_20", "CatchR_R_Center_Catch_Ball_20",
    };
    bool known = catchingType >= 1 && catchingType <= static_cast<int>(std::size(Clips));
    return known ? Clips[catchingType - 1] : "CatchR_Ready_30";
}
eDefensePosition KXHardKXT::GetEnumToDefPosition(std::string_view positionID) {
    return ValueOf<eDefensePosition>(positionID).value_or(eDefensePosition::NONE);
}
std::string KXHardKXT::GetStrToHitterOrder(eOrderHitters order) {
    bool known = order >= eOrderHitters::Hitter_1 && order <= eOrderHitters::Hitter_9;
    return Format("{0}번", known ? static_cast<int>(order) : 0);
}
std::string_view KXHardKXT::GetStrToTodayRecord(const KXTodayBatterRecordInfo* record) {
    using R = KXTodayBatterRecordInfo;
    constexpr std::pair<bool R::*, std::string_view> Labels[] = {
        {&R::bIsHits, "안타"},        {&R::bIsDoubleHits, "2루타"},    {&R::bIsTripleHits, "3루타"},
        {&R::bIsHomerunHits, "홈런"}, {&R::bIsSacrificeHit, "희생타"}, {&R::bIsFlyOut, "뜬공"},
        {&R::bIsBoundOut, "땅볼"},    {&R::bIsDoublePlay, "병살"},     {&R::bIsDoublePlayHit, "병살타"},
        {&R::bIsStrikeOuts, "삼진"},  {&R::bIsBasesOnBalls, "볼넷"},   {&R::bIsDeadballs, "사구"},
        {&R::bIsError, "실책"},
    };
    for (const auto& [flag, label] : Labels)
        if (record && record->*flag) return label;
    return {};
}
std::string KXHardKXT::GetStrToGapType(const KXPlayerInfo* info) {
    constexpr int Known = 72463;
    return info && info->iPlayerID() == Known ? std::to_string(Known) : std::string(GetStrToNone());
}

namespace {
const UniformInfoData* Uniform(std::string_view uniform) { return TableOf<UniformInfoTable>().GetData(uniform); }
bool IsWoman(eBodyType type) { return type == eBodyType::Normal_W || type == eBodyType::Muscle_W; }
}  // namespace
std::string KXHardKXT::GetStrToWorn(std::string_view cap, std::string_view home, bool UniformInfoData::*worn) {
    const UniformInfoData* data = Uniform(cap);
    return std::string(data && data->*worn ? home : GetStrToNone());
}
std::string KXHardKXT::GetUniformMaterial(std::string_view uniform, std::string UniformInfoData::*material) {
    const UniformInfoData* data = Uniform(uniform);
    return data ? data->*material : std::string();
}
Vec4 KXHardKXT::GetUniformColor(std::string_view uniform, Vec3 UniformInfoData::*color) {
    const UniformInfoData* data = Uniform(uniform);
    return data ? RGB(data->*color) : Vec4{};
}
Vec4 KXHardKXT::GetNameUV(eBodyType type) { return IsWoman(type) ? Vec4{539, 301, 578, 84} : Vec4{514, 335, 625, 99}; }
Vec4 KXHardKXT::GetNumUV(eBodyType type) { return {699, IsWoman(type) ? 108.0f : 138.0f, 256, 256}; }
