#include "Script/DevTools/Tools/KXCtrlActor.h"

#include "Script/Data/FileMgr/KXFileKXT.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

using Card = StaticData::sd_PlayerCard;
using Tool = KXCtrlActor;

constexpr std::pair<float Tool::*, float Card::*> Stats[] = {
    {&Tool::fStat_Power, &Card::Power},       {&Tool::fStat_Contact, &Card::Contact},
    {&Tool::fStat_RunSpeed, &Card::RunSpeed}, {&Tool::fStat_Throwing, &Card::Throwing},
    {&Tool::fStat_Defend, &Card::Defend},     {&Tool::fStat_Control, &Card::Control},
    {&Tool::fStat_Stamina, &Card::Stamina},
};
constexpr std::pair<int Tool::*, int32_t Card::*> PitchStats[] = {
    {&Tool::iStat_PitchSlot1, &Card::PitchSlot1Stat}, {&Tool::iStat_PitchSlot2, &Card::PitchSlot2Stat},
    {&Tool::iStat_PitchSlot3, &Card::PitchSlot3Stat}, {&Tool::iStat_PitchSlot4, &Card::PitchSlot4Stat},
    {&Tool::iStat_PitchSlot5, &Card::PitchSlot5Stat}, {&Tool::iStat_PitchSlot6, &Card::PitchSlot6Stat},
};

// The enumeration also names directions on the field.
bool IsHand(eDirection side) { return side == eDirection::Left || side == eDirection::Right; }

// The wind-up belonged to the player who was replaced. Between two computers, SafeStepToChange can't restart a pitch.
void RestartPitch() {
    KXGameStepManager& steps = *Single::GameStep();
    steps.SafeStepToChange();
    if (steps.IsStepType(eGameStepType::HitSimul) && steps.IsStealStep()) steps.MoveTo(eGameStep::InPlayReady);
}

// A line of the report. A Hangul syllable is two columns wide.
std::string Line(std::string_view label, const FormatArgument& value) {
    constexpr int LabelColumns = 18;
    int columns = 0;
    for (const char32_t letter : Decode(label)) columns += letter >= U'가' && letter <= U'힣' ? 2 : 1;
    return Format("\t {0}{1}: {2}\n", label, std::string(static_cast<size_t>(LabelColumns - columns), ' '), value);
}

// One line for each value; {0} in the label counts them from 1.
std::string Lines(std::string_view label, std::initializer_list<FormatArgument> values) {
    std::string text;
    for (int number = 1; const FormatArgument& value : values) text += Line(Format(label, number++), value);
    return text;
}

}  // namespace

void KXCtrlActor::OnTick() {
    if (MatchCheats::AreAllowed() && Player()) CopyAttributeToActor(*Player());
}

void KXCtrlActor::OnEdited(std::string_view field) {
    KXActor* actor = MatchCheats::AreAllowed() ? Player() : nullptr;
    if (!actor) return;
    CopyAttributeToCtrl(Team(), *actor);
    // Play reads the stats that were computed from the card at his level.
    if (field.find("Stat_") != field.npos) KXTeam::ChangeLevel(*actor->Info(), actor->Info()->GetLevel(false), 0);
}

void KXCtrlActor::CopyAttributeToActor(const KXActor& actor) {
    const KXPlayerInfo& player = *actor.Info();
    iCardID = player.CardUID;
    iPlayerID = player.iPlayerID();
    strPlayerName = player.strPlayerName();
    eOrderID = player.eOrderID;
    eDefensePos = player.eDefensePos;
    eBattingHand = player.eBattingDir;
    eThrowingHand = player.eThrowingHand();
    ePitchForm = player.ePitchForm();
    eCardGrade = player.eCardGrade();
    eGroupPosition = player.eGroupPosition();
    fHealth = player.Health;
    fStartHealth = player.StartHealth;
    for (const auto& [shown, stat] : Stats) this->*shown = player.Card().*stat;
    for (const auto& [shown, stat] : PitchStats) this->*shown = player.Card().*stat;
}

void KXCtrlActor::CopyAttributeToCtrl(KXTeam& team, KXActor& actor) {
    ChangeDefensePos(team, actor);
    ChangeBattingDir(actor);
    ChangeThrowingDir(actor);
    KXPlayerInfo& player = *actor.Info();
    Card& card = player.OwnCard();
    card.FormPitch = ePitchForm;
    card.GroupPosition = eGroupPosition;
    card.CardGrade = eCardGrade;
    player.Health = fHealth;
    player.StartHealth = fStartHealth;
    for (const auto& [shown, stat] : Stats) card.*stat = this->*shown;
    for (const auto& [shown, stat] : PitchStats) card.*stat = this->*shown;
}

void KXCtrlActor::ChangeDefensePos(KXTeam& team, const KXActor& actor) const {
    const eDefensePosition before = actor.Info()->eDefensePos;
    team.SwapDefensPos(before, eDefensePos);
    if (team.m_bIsAttacker || actor.Info()->eDefensePos == before) return;
    for (const eDefensePosition position : {before, eDefensePos}) {  // only a pitcher's action can pitch
        team.SetActionDefender(position);
        team.GetActorToDefenseID(position)->ToggleActor(position, true);
    }
    RestartPitch();
}

void KXCtrlActor::ChangeBattingDir(const KXActor& actor) const {
    auto* hitter = actor.GetAction<KXActionHitter>();
    if (!hitter || actor.Info()->eBattingDir == eBattingHand || !IsHand(eBattingHand)) return;
    hitter->ChangeBattingDirection(eBattingHand);
    hitter->SetActionTable();
    hitter->ResetAnimToNowState(0);
}

void KXCtrlActor::ChangeThrowingDir(const KXActor& actor) const {
    auto* fielder = actor.GetAction<KXActionDefender>();
    if (!fielder || actor.Info()->eThrowingHand() == eThrowingHand || !IsHand(eThrowingHand)) return;
    fielder->ChangeThrowingDirection(eThrowingHand);
    fielder->SetActionTable();
    fielder->ResetAnimToNowState(0);
}

KXActor* KXCtrlActor::Replace(int cardID) {
    KXActor* old = Player();
    const Card* card = old && cardID ? TableOf<PlayerCardTable>().Get_BasePlayerCardData(cardID) : nullptr;
    if (!card) {
        KXUtil::Log(!old ? "<color = red>현재 컨트롤 대상 선수가 없어 선수변경을 할 수 없습니다!!</color>"
                    : cardID == 0 ? "<color = red>먼저 변경할 선수의 카드ID를 입력해 주세요!!</color>"
                                  : "<color = red>선수카드 정보가 없습니다.(카드ID : {0})!!</color>",
                    cardID);
        return nullptr;
    }
    const auto player = std::make_shared<KXPlayerInfo>();
    player->CopyTo(old->Info());
    player->m_pCardData = card;
    player->CardUID = card->CardUID;
    KXTeam::ChangeLevel(*player, old->Info()->GetLevel(false), 0);
    TableOf<PlayerInfoTable>().Get_PlayerInfoDic().Set(player->PlayerSeq, player);

    KXTeam& team = Team();
    KXActor* actor = team.CreateActor(player->eOrderID, player->PlayerSeq, team.Info(), team.Network.get(), false);
    team.ChangeActor(old, actor);
    old->ToggleActor(eActorType::None, false);  // his team keeps him: steps and timers may still point to him
    return actor;
}

std::string KXCtrlActor::Report() const {
    return "\n\n선수 기본 정보\n" + Line("선수카드ID", iCardID) + Line("선수ID", iPlayerID) +
           Line("선수이름", strPlayerName) + Line("오더ID", eOrderID) + Line("수비포지션", eDefensePos) +
           Line("타격방향", eBattingHand) + Line("송구방향", eThrowingHand) + Line("투구폼", ePitchForm) +
           Line("타격폼", eHitterForm) + Line("카드등급", eCardGrade) + Line("그룹포지션", eGroupPosition) +
           Line("체력", fHealth) +

           "\n특기, 장비, 강화 정보\n" + Lines("{0}번 특기", {iSkill_1, iSkill_2, iSkill_3}) +
           Lines("{0}번 장비", {iEquipment_1, iEquipment_2, iEquipment_3}) + Line("강화레벨", iStrengthLevel) +
           Line("강화포인트", iStrengthPoint) +

           "\n경험치 정보\n" + Line("경험치(파워)", iEXP_Power) + Line("경험치(컨택)", iEXP_Contact) +
           Line("경험치(속도)", iEXP_Speed) + Line("경험치(송구)", iEXP_Throwing) + Line("경험치(수비)", iEXP_Defend) +
           Lines("경험치(구질{0})", {iEXP_PitchSlot1, iEXP_PitchSlot2, iEXP_PitchSlot3, iEXP_PitchSlot4,
                                     iEXP_PitchSlot5, iEXP_PitchSlot6}) +

           "\n능력치 정보\n" + Line("능력치(파워)", fStat_Power) + Line("능력치(컨택)", fStat_Contact) +
           Line("능력치(속도)", fStat_RunSpeed) + Line("능력치(송구)", fStat_Throwing) +
           Line("능력치(수비)", fStat_Defend) + Line("능력치(제구)", fStat_Control) +
           Line("능력치(체력)", fStat_Stamina) +
           Lines("능력치(구질{0})", {iStat_PitchSlot1, iStat_PitchSlot2, iStat_PitchSlot3, iStat_PitchSlot4,
                                     iStat_PitchSlot5, iStat_PitchSlot6}) +

           "\n구질 정보\n" +
           Lines("구질{0}", {ePitchSlot1, ePitchSlot2, ePitchSlot3, ePitchSlot4, ePitchSlot5, ePitchSlot6});
}

void KXCtrlActor::SavePlayerInfo() {
    constexpr std::string_view File = "PlayerInfo.txt";
    if (KXFileKXT::Instance()->Write(Report(), File, false)) Log("Written: " + KXFileKXT::PathForDocumentsFile(File));
}

// The player at bat.
class KXCtrlHitter : public KXCtrlActor {
public:
    int m_iChangeHitterCardID = 0;
    FIELDS_AFTER(KXCtrlActor, m_iChangeHitterCardID)
    METHODS(ChangeHitter, SavePlayerInfo)

    void ChangeHitter() {
        KXActor* old = Player();
        KXActor* actor = Replace(m_iChangeHitterCardID);
        if (!actor) return;
        Team().SetActionAttack(actor->Info()->eOrderID);
        actor->ChangeActor(old);
        actor->ToggleActor(eActorType::Hitter, true);
        RestartPitch();
    }

private:
    KXActor* Player() const override { return Single::Engine()->GetActorToNowHitter(); }
    KXTeam& Team() const override { return *Single::Engine()->GetTeamToAttack(); }
};

// The player on the mound.
class KXCtrlPitcher : public KXCtrlActor {
public:
    int m_iChangePitcherCardID = 0;
    float pitchStat = 0, controlStat = 0;  // with the developer's overrides
    FIELDS_AFTER(KXCtrlActor, m_iChangePitcherCardID)
    MORE_FIELDS(pitchStat, controlStat)
    METHODS(ChangePitcher, SavePlayerInfo)

    void OnFrame() override {
        if (!MatchCheats::AreAllowed() || !Player()) return;
        pitchStat = KXActionPitcher::ApplyCheatPitchStat(Player()->Info()->GetStatToPitch());
        controlStat = KXActionPitcher::ApplyCheatControllStat(Player()->Info()->GetStatToControl());
    }

    void ChangePitcher() {
        KXActor* old = Player();
        KXActor* actor = Replace(m_iChangePitcherCardID);
        if (!actor) return;
        Team().SetActionDefender(eDefensePosition::PITCHER);
        actor->ChangeActor(old);
        actor->SetLayer("Player");
        actor->IsPitcherEnterGround = old->IsPitcherEnterGround;
        actor->RecordToPitcher = old->RecordToPitcher;
        actor->ToggleActor(eActorType::Pitcher, true);
        RestartPitch();
    }

private:
    KXActor* Player() const override { return Single::Engine()->GetActorToPitcher(); }
    KXTeam& Team() const override { return *Single::Engine()->GetTeamToDefense(); }
};

DESCRIBE(KXCtrlActor)
DEV_TOOL(KXCtrlHitter, Match)
DEV_TOOL(KXCtrlPitcher, Match)
