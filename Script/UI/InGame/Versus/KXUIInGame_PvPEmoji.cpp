#include "Script/UI/InGame/Versus/KXUIInGame_PvPEmoji.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Records/Teams.h"
#include "Script/UI/Emoji/EmojiCard.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/InGame/Batting/KXUIPastBallInfo.h"
#include "Script/UI/InGame/Versus/TalkBox.h"
#include "Script/UI/InGame/Versus/TalkBubble.h"
#include "Script/UI/Widgets/OptionalParts.h"

namespace {

// None for an empty slot and for an id that the table lacks.
const StaticData::sd_EmojiData* EmojiAt(const KXTeam& team, int slot) {
    const auto& record = team.Info()->m_pd_TeamInfo;
    if (!record || slot < 0 || slot >= std::ssize(record->equip_emoji)) return nullptr;
    return TableOf<EmojiTable>().Get_EmojiInfo(record->equip_emoji[static_cast<size_t>(slot)]);
}

}  // namespace

void KXUIInGame_PvPEmoji::OnEnable() {
    m_shownOwn = Facts().userEmoji.count;
    m_shownOpponents = Facts().opponentEmoji.count;
    box->onMuteShown.Add(Call<&KXUIInGame_PvPEmoji::FillSlots>(this));
}

void KXUIInGame_PvPEmoji::FillSlots() {
    for (size_t i = 0; i < m_emojiSlot.size(); ++i) {
        const auto* emoji = EmojiAt(*Single::TeamUser(), static_cast<int>(i));
        m_emojiSlot[i]->SetActive(emoji != nullptr);
        if (!emoji) continue;
        EmojiCard& card = *m_emojiSlot[i]->GetDown<EmojiCard>(true);
        card.Set(emoji, false, eDirection::None, false);
        card.SetState(TalkBox::IsMuted() ? EmojiCard::State::Disable : EmojiCard::State::Enable);
    }
}

void KXUIInGame_PvPEmoji::OnClickEmoji(int slot) {
    if (!TalkBox::IsMuted()) Port().Emoji(slot);
}

void KXUIInGame_PvPEmoji::OnFrame() {
    Show(&box->Object(), !KXUIManager::Instance()->IsActive<KXUIPastBallInfo>());  // that card has its place
    const PanelFacts::Emoji own = Facts().userEmoji, other = Facts().opponentEmoji;
    if (std::exchange(m_shownOwn, own.count) != own.count) SetEmoji(true, own.slot);
    if (std::exchange(m_shownOpponents, other.count) != other.count) SetEmoji(false, other.slot);
}

void KXUIInGame_PvPEmoji::SetEmoji(bool isMine, int index) {
    if (TalkBox::IsMuted()) return;
    TalkBubble& bubble = isMine ? *m_leftEmojiPos : *m_rightEmojiPos;
    const auto* emoji = EmojiAt(isMine ? *Single::TeamUser() : *Single::TeamOpponent(), index);
    if (!emoji) return bubble.Object().SetActive(false);
    bubble.Play();
    EmojiCard& card = *bubble.Object().GetDown<EmojiCard>();
    if (card.IDN() != emoji->EmojiIDN)  // sent again, it hops on
        card.Set(emoji, false, isMine ? eDirection::Left : eDirection::Right, true);
    card.SetEnableCollider(false, true);
    card.PlayEmojiAni(true);
}

void KXUIInGame_PvPEmoji::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::SelectBallType}); });
    box->ToggleTalkUI();
    SetEmoji(false, 1);
}

INGAME_UI_ON(KXUIInGame_PvPEmoji, Relay)
