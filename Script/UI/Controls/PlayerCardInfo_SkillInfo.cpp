#include "Script/UI/Controls/PlayerCardInfo_SkillInfo.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Records/Cards.h"
#include "Script/UI/Cards/CardMenu_LineUp.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void PlayerCardInfo_SkillInfo::Set(const StaticData::sd_PlayerCard& card) {
    Set(card.Skill1);
    ChangeSkillInfo(card.CardUID);
}

void PlayerCardInfo_SkillInfo::Set(int skillID) {
    constexpr int IconSize = 64;
    Object().SetActive(true);
    const SkillData* skill = skilldata_1 = TableOf<SkillTable>().Get_SkillData(skillID);
    tex_skillicon->Object().SetActive(skill != nullptr);
    SetLookIfAny(Object(), skill ? "Skill" : "NoSkill");
    Write(label_toast_skillname, skill ? KFSLocalization::Get(Format("Skill_Name_{0}", skill->SkillID))
                                       : KFSLocalization::Get("CardInfo_NoSkill"));
    Write(label_toast_skillinfo, skill ? KFSLocalization::Get(skill->Description) : "");
    if (skill)
        KXDataManagerKXT::Load_Texture_FromStreamingAsset(tex_skillicon, IconSize,
                                                          "/SkillIcon/" + skill->Icon + ".png");
}

void PlayerCardInfo_SkillInfo::ChangeSkillInfo(int cardUID) {
    const CardMenu_LineUp* board = skilldata_1 && label_toast_skillinfo ? CardMenu_LineUp::Open() : nullptr;
    if (!board) return;
    const eDefensePosition position = PacketData::pd_Lineup::GetDefensePosition(board->GetIndexPlayerCard(cardUID));
    SetSkillInfoText(KXSkill::GetHiddenSkillDescription(*skilldata_1, position));
}

void PlayerCardInfo_SkillInfo::SetSkillInfoText(std::string_view text) {
    if (!text.empty()) Write(label_toast_skillinfo, text);
}

DESCRIBE(PlayerCardInfo_SkillInfo)
