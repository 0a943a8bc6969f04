#pragma once
// A member's request for copies of a card: how many he has been given, and the button that gives one.
#include "Script/UI/Club/ClubChatListItem_Base.h"
#include "Script/UI/Club/ClubRules.h"

namespace ClientGameData {
class PlayerInfo;
}
namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

class ClubChatListItem_Donation : public ClubChatListItem_Base {
public:
    using eDisableType = ClubRules::eDisableType;

    Ref<PlayerNickName> m_NickNameDonation;
    Ref<ProgressBar> m_ProgressDonation;
    Ref<Label> m_LabelDonationCount, m_LabelHeld;
    Ref<SceneObject> m_ParentCard, m_ButtonDonate, m_ButtonDonateDisable;
    Ref<SceneObject> m_GoDonateInfo;  // the day's allowance; covers the buttons
    FIELDS_AFTER(ClubChatListItem_Base, m_NickNameDonation, m_ProgressDonation, m_LabelDonationCount, m_LabelHeld,
                 m_ParentCard, m_ButtonDonate, m_ButtonDonateDisable, m_GoDonateInfo)
    METHODS(OnClick_Donate, OnClick_DonateDisable, OnClick_DonationInfo)

    void Refresh() override;
    void SetDonationInfo(bool open) { m_GoDonateInfo->SetActive(open); }

    void OnClick_Donate() { OnClickAction(*this, eEvent::Donate); }
    void OnClick_DonateDisable();  // says why
    void OnClick_DonationInfo() { OnClickAction(*this, eEvent::DonateInfo); }
    void OnDisable() override;

private:
    eDisableType IsEnableDonateButton(const ClientGameData::PlayerInfo& card) const;
    void SetDonateButton(const ClientGameData::PlayerInfo& card);

    eDisableType mDisableType = eDisableType::None;
    eCardGrade m_grade = eCardGrade::Invalid;
};
