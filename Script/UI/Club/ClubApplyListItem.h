#pragma once
// A player who asks to join the club, with his message and the buttons that accept and deny him.
#include "Script/Records/Clubs.h"
#include "engine/ui/Screen.h"

class PlayerNickName;
namespace engine {
class Label;
}

class ClubApplyListItem : public ScreenPart {
public:
    enum class eEvent { None = 0, Accept, Deny };
    using Action = Callback<ClubApplyListItem&, eEvent>;

    Ref<PlayerNickName> m_NickName;
    Ref<Label> m_LabelMsg, m_LabelLevel, m_LabelTrophy;
    FIELDS_AFTER(ScreenPart, m_NickName, m_LabelMsg, m_LabelLevel, m_LabelTrophy)
    METHODS(OnClick_Accept, OnClick_Deny)

    void Set(std::shared_ptr<PacketData::pd_RequestUser> applicant, Action onClick);
    const PacketData::pd_RequestUser& JoinUser() const { return *mJoinRequestUser; }

    void OnClick_Accept() { ActionOnClick(*this, eEvent::Accept); }
    void OnClick_Deny() { ActionOnClick(*this, eEvent::Deny); }

private:
    std::shared_ptr<PacketData::pd_RequestUser> mJoinRequestUser;
    Action ActionOnClick;
};
