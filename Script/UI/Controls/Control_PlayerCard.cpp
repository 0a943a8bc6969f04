#include "Script/UI/Controls/Control_PlayerCard.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/VexorLeagueLineUp.h"
#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Controls/CardFace.h"
#include "Script/UI/Controls/Card_BanInfo.h"
#include "Script/UI/Controls/PlayerCardInfo_SkillInfo.h"
#include "Script/UI/Controls/PlayerCardInfo_StatInfo.h"
#include "Script/UI/Controls/RankColor.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Template.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/StateLooks.h"

using ClientGameData::GameDataManager;
using ClientGameData::Model;

namespace {

constexpr int LeastFullWidth = 200;
constexpr std::string_view Forms[] = {"UI/Prefab/Control/FullCard/Face", "UI/Prefab/Control/SmallCard/Face"};

Label* LabelOf(const SceneObject* mark, std::string_view name) {
    const SceneObject* part = mark ? mark->Below(name) : nullptr;
    return part ? part->Get<Label>() : nullptr;
}

const StaticData::sd_CardUpgrade* UpgradeOf(const ClientGameData::PlayersBaseInfo::PlayerInfo& owned) {
    return TableOf<CardUpgradeTable>().Get_CardUpgradeInfo(owned.Grade(), owned.OriginLevel());
}

}  // namespace

// ---- form

void Control_PlayerCard::SetWidth(int width) {
    m_width = width;
    Object().Get<Widget>()->SetSize(width, ToInt(static_cast<float>(width) * HeightPerWidth + 0.5f));
}

CardFace& Control_PlayerCard::Face() {
    const size_t form = m_width < LeastFullWidth ? 1 : 0;
    if (!m_faces[form]) {
        m_faces[form] = Instantiate(Load<Template>(Forms[form]), &Object())->Get<CardFace>();
        if (m_depth != 0) SetDepth(m_depth);
    }
    return *m_faces[form];
}

// ---- filling

void Control_PlayerCard::Fill(Card owned, const StaticData::sd_PlayerCard* row, ClickAction onClick, int fixLevel) {
    mPlayerInfo = std::move(owned);
    m_sd_PlayerCard = row;
    m_GroupPosition = row ? row->GroupPosition : eGroupPosition::None;
    mFixLevel = fixLevel;
    SetOnClickCard(std::move(onClick));
    m_unlocking.Stop();

    CardFace& face = Face();
    for (CardFace* each : m_faces) Show(each ? &each->Object() : nullptr, each == &face);
    const float scale = static_cast<float>(m_width) / static_cast<float>(face.Object().Get<Widget>()->Width());
    face.Place().SetLocalScale({scale, scale, scale});
    face.HideMarks();
    face.Show(eCardMark::Empty, !row);
    if (row) ShowCommon();
    SetActive_Info(false);
    Set_LevelInfo(false, false, false);
}

void Control_PlayerCard::ShowCommon() {
    const StaticData::sd_PlayerCard& row = *m_sd_PlayerCard;
    CardFace& face = Face();
    for (PlayerCardGradeColor* part : face.m_front->AllDown<PlayerCardGradeColor>(true)) part->SetColor(row.CardGrade);
    const bool breaksOut = IsLegendary() && face.m_tallPhoto;
    row.Set_Photo(face.m_photo);
    Show(&face.m_photo->Object(), !breaksOut);
    if (face.m_tallPhoto) face.m_tallPhoto->sprite = breaksOut ? "photo_tall_" + row.PhotoName : "None";
    Write(face.m_position, KFSLocalization::GetGroupPosition(row.GroupPosition, false));
    Write(face.m_playerName, Upper(KFSLocalization::GetPlayerName(row.PlayerName)));
    if (face.m_grade) face.m_grade->SetText(Upper(KFSLocalization::GetCardGrade(row.CardGrade, false)));
}

void Control_PlayerCard::Set_Normal(Card owned, ClickAction onClick, int fixLevel, bool banned) {
    const StaticData::sd_PlayerCard* row = owned ? owned->Table() : nullptr;
    Fill(row ? std::move(owned) : nullptr, row, std::move(onClick), fixLevel);
    Set_LevelInfo(true, true, true);
    if (!row || !banned) return;
    m_PlayerBan().Set(true);
    m_PlayerBan().SetCover(false);
}

void Control_PlayerCard::Set_Normal(int64_t playerSeq, bool showShards) {
    Set_Normal(Model<ClientGameData::PlayersBaseInfo>().GetPlayerDataBySeq(playerSeq));
    if (showShards && mPlayerInfo) ShowShards(mPlayerInfo->SavedShard());
}

void Control_PlayerCard::Set_Normal(const StaticData::sd_PlayerCard& row, ClickAction onClick, bool showName) {
    Fill(nullptr, &row, std::move(onClick), 0);
    if (!showName) Write(Face().m_playerName, "");
}

void Control_PlayerCard::Set_Normal(const KXPlayerInfo& player, bool isNew) {
    Fill(nullptr, player.m_pCardData, {}, player.GetLevel(MatchFacts::TakesBoost(player)));
    Set_LevelInfo(true, false, false);
    Face().Show(eCardMark::New, isNew);
}

void Control_PlayerCard::Set_CardMenuCollection(const StaticData::sd_PlayerCard& row, ClickAction onClick) {
    Set_Normal(row, std::move(onClick));
    Set_LevelInfo(true, false, false);
}

void Control_PlayerCard::Set_VexorLeague(Card owned, ClickAction onClick, bool enableChargeUI) {
    Set_Normal(std::move(owned), std::move(onClick));
    Set_LevelInfo(false, false, false);  // all play at one level there
    const auto* lineUp = GameDataManager::GetData<ClientGameData::VexorLeagueLineUp>();
    Face().Show(eCardMark::Resting, enableChargeUI && mPlayerInfo &&
                                        lineUp->IsRestingNextGamePitcher(mPlayerInfo->m_pd_PlayerData->player_seq));
}

void Control_PlayerCard::Set_StartingPitcher(Card owned, int fixLevel) {
    Set_Normal(std::move(owned), {}, fixLevel);
    Set_LevelInfo(false, false, false);
}

void Control_PlayerCard::Set_Buy(const StaticData::sd_PlayerCard& row, int count, ClickAction onClick) {
    Set_Normal(row, std::move(onClick));
    Write(LabelOf(Face().Show(eCardMark::Offer, true), "Caption"), Format("x{0:n0}", count));
}

// ---- the info side

void Control_PlayerCard::SetActive_Info(bool active, bool isVexor) {
    CardFace& face = Face();
    active = active && m_sd_PlayerCard;
    face.m_front->SetActive(!active && m_sd_PlayerCard);
    if (const SceneObject* info = face.Show(eCardMark::Info, active))
        SetLookIfAny(*info, isVexor ? "Ranked" : "Normal");
    if (face.Shown(eCardMark::Ban)) m_PlayerBan().SetCover(active);
    Set_LegendEffect(!active && IsLegendary());
    ShowBoost();
}

void Control_PlayerCard::Set_Info(bool isStat) {
    if (!m_sd_PlayerCard) return;
    const SceneObject& info = Face().Mark(eCardMark::Info);
    Write(LabelOf(&info, "PlayerName"), Upper(KFSLocalization::GetPlayerName(m_sd_PlayerCard->PlayerName)));
    Write(LabelOf(&info, "Level"), ShownLevel());
    auto& stats = *info.GetDown<PlayerCardInfo_StatInfo>(true);
    if (mPlayerInfo) stats.Set(mPlayerInfo, mFixLevel);
    else stats.Set(*m_sd_PlayerCard, false, mFixLevel);
    info.GetDown<PlayerCardInfo_SkillInfo>(true)->Set(*m_sd_PlayerCard);
    Set_CardInfoType(isStat);
}

void Control_PlayerCard::Set_CardInfoType(bool isStat) {
    const SceneObject& info = Face().Mark(eCardMark::Info);
    info.GetDown<PlayerCardInfo_StatInfo>(true)->Object().SetActive(isStat);
    info.GetDown<PlayerCardInfo_SkillInfo>(true)->Object().SetActive(!isStat);
}

// ---- level

int Control_PlayerCard::ShownLevel() const {
    if (mFixLevel != 0) return mFixLevel;
    return mPlayerInfo ? mPlayerInfo->Level() : BaseCradeLv(m_sd_PlayerCard->CardGrade);
}

void Control_PlayerCard::Set_LevelInfo(bool active, bool showProgress, bool showCount) {
    if (!m_sd_PlayerCard) return;
    CardFace& face = Face();
    face.m_levelDisc->SetActive(active);
    Write(face.m_level, ShownLevel());
    ShowBoost();
    if (!face.m_bar) return;
    const bool hasBar = active && showProgress && mPlayerInfo;
    face.m_bar->Object().SetActive(hasBar);
    face.m_grade->Object().SetActive(!hasBar);
    if (hasBar) Show_SliderCardCount(mPlayerInfo->m_pd_PlayerData->player_exp);
    face.m_count->Object().SetActive(showCount);
}

void Control_PlayerCard::Show_SliderCardCount(int exp) {
    const StaticData::sd_CardUpgrade* upgrade = mPlayerInfo ? UpgradeOf(*mPlayerInfo) : nullptr;
    if (!upgrade || mPlayerInfo->IsMaxLevel()) return Show_Max();
    ShowBar(exp, upgrade->UpgCondition, exp >= upgrade->UpgCondition);
}

void Control_PlayerCard::ShowShards(int64_t saved) {
    if (!mPlayerInfo || !mPlayerInfo->IsShardUpgardeLevel() || mPlayerInfo->IsMaxLevel()) return;
    if (const auto* upgrade = UpgradeOf(*mPlayerInfo)) ShowBar(saved, upgrade->UpgPrice, saved >= upgrade->UpgPrice);
}

void Control_PlayerCard::Show_Max() {
    if (mPlayerInfo && mPlayerInfo->IsMaxLevel()) ShowBar(0, 0, false);
}

// A step that wants no cards, as the one that is paid in shards, reads as the maximum too.
void Control_PlayerCard::ShowBar(int64_t count, int wanted, bool ready) {
    CardFace& face = Face();
    if (!face.m_bar) return;
    face.m_bar->Object().SetActive(true);
    face.m_count->Object().SetActive(true);
    face.m_grade->Object().SetActive(false);
    face.m_bar->SetValue(wanted > 0 ? static_cast<float>(count) / static_cast<float>(wanted) : 0);
    SetLookIfAny(face.m_bar->Object(), wanted <= 0 ? "Max" : ready ? "Ready" : "Collecting");
    face.m_count->SetText(wanted > 0 ? Format("{0}/{1}", count, wanted)
                                     : KFSLocalization::Get(eString::Common_Count_Max));
}

void Control_PlayerCard::ShowBoost() {
    const CardFace& face = Face();
    const bool boosted = mPlayerInfo && mPlayerInfo->isBoost() && mFixLevel == 0;
    Set_BoostInfo(boosted && face.m_front->ActiveSelf() && face.m_levelDisc->ActiveSelf(), boosted ? ShownLevel() : 0);
}

void Control_PlayerCard::Set_BoostInfo(bool show, int level) {
    Write(LabelOf(Face().Show(eCardMark::Boost, show), "Level"), level);
}

// ---- marks

void Control_PlayerCard::Set_LegendEffect(bool shown) { Face().Show(eCardMark::LegendEffect, shown); }
Card_BanInfo& Control_PlayerCard::m_PlayerBan() { return *Face().Mark(eCardMark::Ban).Get<Card_BanInfo>(); }
SceneObject& Control_PlayerCard::m_ShardChange() { return Face().Mark(eCardMark::ShardChange); }

void Control_PlayerCard::SetLock(bool locked, bool showInfo) {
    m_unlocking.Stop();
    const SceneObject* lock = Face().Show(eCardMark::Lock, locked);
    if (!lock) return;
    SetLookIfAny(*lock, "Unlock_ani_def");
    lock->Below("Icon")->place.SetLocalRotation({});  // an opening may have been cut short
    const int league = m_sd_PlayerCard ? m_sd_PlayerCard->UnlockLeague : 0;
    const std::string reason = league == 0 ? KFSLocalization::Get(eString::Common_Noti_UnlockPlayercard_Event)
                                           : Format(KFSLocalization::Get(eString::Common_League), league);
    Write(LabelOf(lock, "Reason"), showInfo ? reason : "");
}

void Control_PlayerCard::SetDisable(bool disabled) {
    m_unlocking.Stop();
    if (const SceneObject* lock = Face().Show(eCardMark::Lock, disabled)) SetLookIfAny(*lock, "Disable");
}

bool Control_PlayerCard::IsDisable() const {
    return std::any_of(m_faces.begin(), m_faces.end(), [](const CardFace* face) {
        const SceneObject* lock = face && face->Object().ActiveSelf() ? face->Shown(eCardMark::Lock) : nullptr;
        return lock && lock->Get<StateLooks>()->Is("Disable");
    });
}

bool Control_PlayerCard::Update_NewPlayer(bool active) {
    Face().Show(eCardMark::LevelUp, false);
    bool isNew = false;
    if (active && m_sd_PlayerCard) {  // an offered card is new when the account lacks it
        const auto* cards = GameDataManager::GetData<ClientGameData::PlayersBaseInfo>();
        const Card owned = mPlayerInfo ? mPlayerInfo : cards->GetPlayerDataByIdn(m_sd_PlayerCard->CardUID);
        isNew = !owned || owned->m_IsNew;
    }
    return Face().Show(eCardMark::New, isNew) != nullptr;
}

void Control_PlayerCard::Update_NotiLevelUp(bool active, int extraCards) {
    Face().Show(eCardMark::New, false);
    Face().Show(eCardMark::LevelUp, active && IsEnableLevelUp(extraCards));
}

void Control_PlayerCard::Update_InUuse(bool active, bool isNameType) {
    using enum PacketData::eLineupType;
    const auto* lineUps = GameDataManager::GetData<ClientGameData::LineUpInfo>();
    bool inUse = false;
    for (const auto type : {League1, League2, League3})
        inUse |= active && m_sd_PlayerCard && lineUps->IsContainLineupByIdn(type, m_sd_PlayerCard->CardUID);
    Face().Show(eCardMark::InUseName, inUse && isNameType);
    Face().Show(eCardMark::InUseCount, inUse && !isNameType);
}

void Control_PlayerCard::ReturnPool() {
    PlayAnim_Stop();
    Clear_SelectObject(false, true);
    for (CardFace* face : m_faces)
        if (face) face->HideMarks();
    if (auto* drag = Object().Get<DragScroll>()) drag->SetEnabled(false);
    SetOnClickCard({});
    mEnableOnClick = true;
    SetWidth(FullWidth);
    Control_Base::ReturnPool();
}

DESCRIBE(Control_PlayerCard)
