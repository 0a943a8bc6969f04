#pragma once
// Shows one player of the running match and applies edits to him. Edits of his card reach only his own copy of it.
#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/Framework/MatchEnums.h"
#include "Script/Records/Enums.h"

class KXActor;
class KXTeam;

class KXCtrlActor : public MatchTool {
public:
    void OnCreate() override { OnTick(); }
    void OnTick() override;  // follows each new player
    void OnEdited(std::string_view field) override;

    void CopyAttributeToActor(const KXActor& actor);         // from the player into the panel
    void CopyAttributeToCtrl(KXTeam& team, KXActor& actor);  // from the panel to the player
    std::string Report() const;
    void SavePlayerInfo();  // appends the report to PlayerInfo.txt

    int iCardID = 0, iPlayerID = 0;
    std::string strPlayerName;
    eEnterOrder eOrderID{};
    eDefensePosition eDefensePos{};
    eDirection eBattingHand{}, eThrowingHand{};
    ::ePitchForm ePitchForm{};
    ::eCardGrade eCardGrade{};
    ::eGroupPosition eGroupPosition{};
    float fHealth = 0, fStartHealth = 0;
    float fStat_Power = 0, fStat_Contact = 0, fStat_RunSpeed = 0, fStat_Throwing = 0, fStat_Defend = 0,
          fStat_Control = 0, fStat_Stamina = 0;
    int iStat_PitchSlot1 = 0, iStat_PitchSlot2 = 0, iStat_PitchSlot3 = 0, iStat_PitchSlot4 = 0, iStat_PitchSlot5 = 0,
        iStat_PitchSlot6 = 0;

    // These only appear in the report.
    ::eHitterForm eHitterForm{};
    int iSkill_1 = 0, iSkill_2 = 0, iSkill_3 = 0, iEquipment_1 = 0, iEquipment_2 = 0, iEquipment_3 = 0;
    int iStrengthLevel = 0, iStrengthPoint = 0;
    int iEXP_Power = 0, iEXP_Contact = 0, iEXP_Speed = 0, iEXP_Throwing = 0, iEXP_Defend = 0;
    int iEXP_PitchSlot1 = 0, iEXP_PitchSlot2 = 0, iEXP_PitchSlot3 = 0, iEXP_PitchSlot4 = 0, iEXP_PitchSlot5 = 0,
        iEXP_PitchSlot6 = 0;
    ePitchType ePitchSlot1{}, ePitchSlot2{}, ePitchSlot3{}, ePitchSlot4{}, ePitchSlot5{}, ePitchSlot6{};

    FIELDS_AFTER(MatchTool, iCardID, iPlayerID, strPlayerName, eOrderID, eDefensePos, eBattingHand, eThrowingHand,
                 ePitchForm, eCardGrade, eGroupPosition, fHealth, fStartHealth, fStat_Power, fStat_Contact,
                 fStat_RunSpeed, fStat_Throwing, fStat_Defend, fStat_Control, fStat_Stamina, iStat_PitchSlot1,
                 iStat_PitchSlot2, iStat_PitchSlot3, iStat_PitchSlot4, iStat_PitchSlot5, iStat_PitchSlot6, eHitterForm,
                 iSkill_1, iSkill_2, iSkill_3, iEquipment_1, iEquipment_2, iEquipment_3, iStrengthLevel, iStrengthPoint,
                 iEXP_Power, iEXP_Contact, iEXP_Speed, iEXP_Throwing, iEXP_Defend, iEXP_PitchSlot1, iEXP_PitchSlot2,
                 iEXP_PitchSlot3, iEXP_PitchSlot4, iEXP_PitchSlot5, iEXP_PitchSlot6, ePitchSlot1, ePitchSlot2,
                 ePitchSlot3, ePitchSlot4, ePitchSlot5, ePitchSlot6)

protected:
    virtual KXActor* Player() const = 0;  // may be none
    virtual KXTeam& Team() const = 0;
    // Puts a player of that card in the place of the one shown and answers him, or logs why not and answers none.
    KXActor* Replace(int cardID);

private:
    void ChangeDefensePos(KXTeam& team, const KXActor& actor) const;
    void ChangeBattingDir(const KXActor& actor) const;
    void ChangeThrowingDir(const KXActor& actor) const;
};
