#include "Script/UI/Cards/CardMenu_Replace.h"

#include "Script/UI/Cards/LineUpRules.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/PlayerCardInfo_SkillInfo.h"
#include "Script/UI/Controls/PlayerCardInfo_StatInfo.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Toggle.h"

void CardMenu_Replace::Set(const ClientGameData::PlayersBaseInfo::Card& card, PacketData::eLineupType lineUp,
                           Vec3 from) {
    constexpr int CardWidth = 136;
    Object().SetActive(true);
    m_hint->SetActive(card || !m_placeHint);
    Show(m_placeHint, !card);
    if (!mControlPlayerCard) mControlPlayerCard = Control_Base::Get<Control_PlayerCard>(tf_cardpos);
    mControlPlayerCard->SetWidth(CardWidth);
    ShowInLineUp(*mControlPlayerCard, card, lineUp);
    mControlPlayerCard->Place().SetPosition(from);
    mControlPlayerCard->MoveCard_AfterAttachParent(tf_cardpos, {}, {1, 1, 1}, 0, {});
    if (card) {
        m_statinfo->Set(card, mControlPlayerCard->mFixLevel);
        m_skillinfo->Set(*card->Table());
    }
    m_stat->Set(true, false);
    ShowSide();
}

void CardMenu_Replace::Close() {
    if (mControlPlayerCard) std::exchange(mControlPlayerCard, nullptr)->ReturnPool();
    Object().SetActive(false);
}

bool CardMenu_Replace::IsShowStat() const { return m_stat->Value(); }

void CardMenu_Replace::OnToggleChange() {
    ShowSide();
    CardInfoTypeChange.Raise();
}

void CardMenu_Replace::ShowSide() {
    const bool hasCard = mControlPlayerCard && mControlPlayerCard->mPlayerInfo;
    m_statinfo->Object().SetActive(hasCard && IsShowStat());
    m_skillinfo->Object().SetActive(hasCard && !IsShowStat());
}

DESCRIBE(CardMenu_Replace)
