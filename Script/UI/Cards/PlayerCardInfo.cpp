#include "Script/UI/Cards/PlayerCardInfo.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/PlayersStatInfo.h"
#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/UI/Cards/CardMenu_LineUp.h"
#include "Script/UI/Cards/LineUpRules.h"
#include "Script/UI/Cards/PlayerCardInfo_PitchInfo.h"
#include "Script/UI/Cards/PlayerCardInfo_RecordnPitching.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/PlayerCardInfo_SkillInfo.h"
#include "Script/UI/Controls/PlayerCardInfo_StatInfo.h"
#include "Script/UI/Controls/RankColor.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;
using PacketData::eLineupType;

namespace {

// A fifth pitch may need a partner, with whom he must stand on the card menu's board.
bool HasFifthPitch(const StaticData::sd_PlayerCard& row) {
    if (row.Pitch5Condition != eOpenConditionPitchType::Player) return true;
    const CardMenu_LineUp* board = CardMenu_LineUp::Open();
    return board && board->IsContainLineUP(row.Pitch5Value) && board->IsContainLineUP(row.CardUID);
}

// The ranked mode's least level is not shown here, where the card's own level is raised.
eLineupType ShownAs(eLineupType lineUp) { return lineUp == eLineupType::VexorLeague ? eLineupType::None : lineUp; }

}  // namespace

void PlayerCardInfo::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    GameDataManager::AddHandle<PlayersStatInfo>(Call<&PlayerCardInfo::OnRefresh>(this));
    GameDataManager::AddHandle<Goods>(Call<&PlayerCardInfo::Set_UpgradeMoney>(this));
}

void PlayerCardInfo::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    GameDataManager::RemoveOwner(this);
    Invoke_Reservation(true);
    StopShardFlight();
    if (mControlPlayerCard) std::exchange(mControlPlayerCard, nullptr)->ReturnPool();
    mPlayerInfo = nullptr;
}

void PlayerCardInfo::Set(const StaticData::sd_PlayerCard& row, int targetLevel) {
    mPlayerInfo = nullptr;
    mCurLineup = eLineupType::None;
    BaseSet(row, targetLevel, 0);
    mControlPlayerCard->Set_Normal(row);
    m_stats->Set(row, false, targetLevel);
}

void PlayerCardInfo::Set(const Card& owned, eLineupType lineUp) {
    if (!owned || !owned->Table()) return Hide();
    mPlayerInfo = owned;
    mCurLineup = lineUp;
    BaseSet(*owned->Table(), owned->OriginLevel(), owned->m_pd_PlayerData->player_seq);
    ShowOwnedCard();
    m_stats->Set(owned, FixLevelIn(ShownAs(lineUp), *owned));
    if (lineUp == eLineupType::None) return;
    ShowBoost();
    button_lvupback->Object().SetActive(true);
    Set_UpgradeMoney();
    m_stats->Set_LvUp_Step1();
    SetGlobalSkillInfo();
}

// What both forms share. Everything that only a line-up's card shows is hidden.
void PlayerCardInfo::BaseSet(const StaticData::sd_PlayerCard& row, int level, int64_t playerSeq) {
    Object().SetActive(true);
    Invoke_Reservation(true);
    StopShardFlight();
    m_stats->Set_LvUp_Step2(false);
    if (!mControlPlayerCard) mControlPlayerCard = Control_Base::Get<Control_PlayerCard>(PlayerCardPos);
    for (SceneObject* part : {&go_boost->Object(), &button_lvupback->Object(), &label_globalSkillInfo->Object(),
                              go_boostInfo.Get(), go_levelupeffect.Get(), go_addShardupEffect.Get()})
        part->SetActive(false);

    ShowFacts(row, level != 0 ? level : BaseCradeLv(row.CardGrade));
    ShowPitches(row);
    m_record->Set(row.GroupPosition == eGroupPosition::Pitcher, playerSeq);
    m_skill->Object().SetActive(row.Skill1 > 0);
    if (row.Skill1 > 0) m_skill->Set(row);
}

void PlayerCardInfo::ShowFacts(const StaticData::sd_PlayerCard& row, int level) {
    m_ground->Object().Get<PlayerCardGradeColor>()->SetColor(row.CardGrade);
    label_textgrade->Object().Get<PlayerCardGradeColor>()->SetColor(row.CardGrade);
    label_textgrade->SetText(KFSLocalization::GetCardGrade(row.CardGrade, true));
    sprite_grade->sprite = KXUtil::Get_GradeSmallCardSpriteName(row.CardGrade);
    Write(label_level, level);
    Write(label_backnumber, Format("[I]{0}", row.BackNumber));
    Write(label_position, KFSLocalization::GetGroupPosition(row.GroupPosition, true));
    Write(label_name, KFSLocalization::GetPlayerName(row.PlayerName));
    Write(label_hw, Format("{0}/{1}", row.Height, row.Weight));
    Write(label_playerstory, KFSLocalization::Get(row.Story));

    const std::string bats = KFSLocalization::GetBatting(row.BattingHand);
    const std::string throws = KFSLocalization::GetThrow(row.ThrowingHand);
    go_PitcherETC->SetActive(row.GroupPosition == eGroupPosition::Pitcher);
    go_HitterETC->SetActive(row.GroupPosition != eGroupPosition::Pitcher);
    Write(label_pitchform, KFSLocalization::GetPitching(row.FormPitch));
    Write(label_throw, bats + "/" + throws);
    Write(label_battype, bats);
    Write(label_armtype, throws);
}

void PlayerCardInfo::ShowPitches(const StaticData::sd_PlayerCard& row) {
    const ePitchType pitches[] = {row.PitchSlot1, row.PitchSlot2, row.PitchSlot3, row.PitchSlot4,
                                  HasFifthPitch(row) ? row.PitchSlot5 : ePitchType::None};
    for (size_t i = 0; i < std::size(pitches); ++i)
        m_arrPlayerCardInfo_PitchInfo.at(i)->Set(row.ThrowingHand == eDirection::Left, pitches[i]);
}

void PlayerCardInfo::ShowOwnedCard() {
    ShowInLineUp(*mControlPlayerCard, mPlayerInfo, ShownAs(mCurLineup));
    mControlPlayerCard->ShowShards(mPlayerInfo->SavedShard());
    mControlPlayerCard->Update_NotiLevelUp(mCurLineup != eLineupType::None);
}

void PlayerCardInfo::ShowBoost() {
    const auto* boost = Model<PlayersBoost>().GetBoostInfo(mPlayerInfo->Table()->CardUID);
    go_boost->Object().SetActive(boost != nullptr);
    if (boost) go_boost->Play(boost->mEndTime);
}

void PlayerCardInfo::SetGlobalSkillInfo() {
    const StaticData::sd_PlayerCard& row = *mPlayerInfo->Table();
    const std::string key = Format("Skill_Buff_{0}", row.Skill1);
    if (!KFSLocalization::GetInfo(key)) return;
    PacketData::pd_PlayerGlobalSkill values;
    for (const auto& skill : GameDataManager::StoredAnswer().global_skill_data)
        if (skill->player_idn == row.CardUID) values = *skill;
    label_globalSkillInfo->Object().SetActive(true);
    label_globalSkillInfo->SetText(
        Format(KFSLocalization::Get(key), values.skill_value1, values.skill_value2, values.skill_value3));
}

void PlayerCardInfo::OnRefresh() {
    if (!mPlayerInfo) return;
    Write(label_level, mPlayerInfo->OriginLevel());
    ShowOwnedCard();
    Set_UpgradeMoney();
    if (!isPlayanim) m_stats->ShowPresentLevel();  // a level-up of this screen raises the rows itself
}

namespace {

void ShowStarter(PlayerCardInfo& screen) {
    const int64_t seq = Model<LineUpInfo>().GetLineup(eLineupType::League1)->slot_player_seqs[0];
    screen.Set(Model<PlayersBaseInfo>().GetPlayerDataBySeq(seq), eLineupType::League1);
}

void ShowLegendaryBatter(PlayerCardInfo& screen) {
    for (const auto* row : TableOf<PlayerCardTable>().Get_EnableCardList())
        if (row->CardGrade == eCardGrade::Legendary && row->GroupPosition == eGroupPosition::InFielder &&
            row->Skill1 > 0)
            return screen.Set(*row, 0);
}

}  // namespace

DESCRIBE(PlayerCardInfo)
SCREEN(PlayerCardInfo, ShowStarter)
SCREEN_STATE(PlayerCardInfo, unowned, ShowLegendaryBatter)
