/*
 * Fills one row of the applicants' list and keeps what its two buttons need later.
 */
#include "Script/UI/Club/ClubApplyListItem.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/Label.h"

void ClubApplyListItem::Set(std::shared_ptr<PacketData::pd_RequestUser> applicant, Action onClick) {
    // The row shares ownership of the applicant, so JoinUser stays valid for the handler. Set must
    // come before a click or JoinUser.
    mJoinRequestUser = applicant;
    ActionOnClick = std::move(onClick);
    m_NickName->Set(applicant->is_goldenpass, applicant->nickname, static_cast<int>(applicant->PrevRank()), false);
    m_LabelLevel->SetText(Format(KFSLocalization::Get("Club_UserLevel"), applicant->user_level));
    m_LabelMsg->SetText(applicant->message);
    m_LabelTrophy->SetText(Format("{0:n0}", applicant->elo_point));
}

DESCRIBE(ClubApplyListItem)
