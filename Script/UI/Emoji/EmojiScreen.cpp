#include "Script/UI/Emoji/EmojiScreen.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Emoji/EmojiCard.h"

using State = EmojiCard::State;

namespace {

PacketData::pd_EmojiData* Emojis() { return ClientGameData::GameDataManager::StoredAnswer().emoji_info.get(); }

}  // namespace

bool EmojiScreen::IsOwned(int id) { return std::ranges::count(Emojis()->emoji_idns, id) > 0; }

void EmojiScreen::Set() {
    if (!Emojis()) return LogWarning(" emoji == null ");
    m_lstEquip = Emojis()->equip_emoji;
    if (m_lstEquip.empty())
        for (const auto& [id, row] : TableOf<EmojiTable>().Data())
            if (m_lstEquip.size() < m_lstEquipEmojiCard.size()) m_lstEquip.push_back(id);
    Redraw();
}

void EmojiScreen::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    if (isHide && ServerInfo::CanSend()) Send();
}

void EmojiScreen::Send() const {
    if (m_lstEquip.empty()) return;
    Tcp::Session::Game::EmojiSet request;
    request.equip_emoji = m_lstEquip;
    const auto apply = [equipped = m_lstEquip](const auto& /*answer*/) {
        if (Emojis()) Emojis()->equip_emoji = equipped;
    };
    ServerInfo::C2S_Send(request, {.apply = apply});
}

void EmojiScreen::Redraw() {
    m_replaceObj->SetActive(false);
    m_collection->SetActive(true);
    for (size_t slot = 0; slot < m_lstEquipEmojiCard.size(); ++slot) {
        EmojiCard& card = *m_lstEquipEmojiCard[slot];
        const auto* row = slot < m_lstEquip.size() ? TableOf<EmojiTable>().Get_EmojiInfo(m_lstEquip[slot]) : nullptr;
        card.Object().SetActive(row != nullptr);
        if (row) card.Set(row, false, Call<&EmojiScreen::OnEmojiCardClick>(this));
        card.m_selectObj->SetActive(true);
    }
    std::vector<int> others;
    for (const auto& [id, row] : TableOf<EmojiTable>().Data())
        if (std::ranges::count(m_lstEquip, id) == 0) others.push_back(id);
    ShowCollection(std::move(others));
}

void EmojiScreen::Fill(EmojiCard& card, int id) {
    card.Set(TableOf<EmojiTable>().Get_EmojiInfo(id), IsOwned(id), Call<&EmojiScreen::OnEmojiCardClick>(this),
             Call<&EmojiScreen::OnReplace>(this));
    if (!IsOwned(id)) card.SetState(State::Disable);
}

void EmojiScreen::OnEmojiCardClick(EmojiCard& card) {
    if (card.UIState() == State::Replace_Owner) return OnCancelReplace();
    if (card.UIState() == State::Replace_Target) return EquipEmoji(card);
    if (card.UIState() == State::Disable) return;
    for (EmojiCard* other : m_collection->AllDown<EmojiCard>())
        if (other != &card) other->SetState(State::Normal);
}

void EmojiScreen::OnReplace(EmojiCard& card) {
    m_collection->SetActive(false);
    m_replaceObj->SetActive(true);
    Fill(*m_lifted, card.IDN());
    m_lifted->PlayEmojiAni(false);  // its sound is playing already
    m_lifted->SetState(State::Replace_Owner);
    for (size_t slot = 0; slot < m_lstEquipEmojiCard.size(); ++slot) {
        m_lstEquipEmojiCard[slot]->SetState(State::Replace_Target);
        // 1, 2, 2, 1: in the square of four cards, neighbours rock in opposite phase.
        m_lstEquipEmojiCard[slot]->SetAni(1 + static_cast<int>((slot + 1) / 2 % 2));
    }
}

void EmojiScreen::OnCancelReplace() { Redraw(); }

void EmojiScreen::EquipEmoji(const EmojiCard& target) {
    const auto slot = static_cast<size_t>(target.Object().Sibling());
    m_lstEquip.at(slot) = m_lifted->IDN();
    Redraw();
    m_lstEquipEmojiCard[slot]->PlayEmojiAni(false);
    OnEquipped();
}

DESCRIBE(EmojiScreen)
