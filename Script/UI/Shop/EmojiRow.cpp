#include "Script/UI/Shop/EmojiRow.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/UI/Emoji/EmojiCard.h"
#include "engine/scene/Template.h"

void EmojiRow::Set(const std::vector<int32_t>& emojiIDNs) {
    for (const auto& place : std::exchange(m_places, {})) Destroy(place);
    for (int idn : emojiIDNs) {
        SceneObject& place = *m_places.emplace_back(Instantiate(*m_place, &Object()));
        place.SetActive(true);
        place.GetDown<EmojiCard>(true)->Set(TableOf<EmojiTable>().Get_EmojiInfo(idn));
        place.GetDown<EmojiCard>(true)->SetEnableCollider(false, true);
    }
}

void EmojiRow::Play(bool withSound) const {
    for (const auto& place : m_places)
        if (auto* card = place->GetDown<EmojiCard>()) card->PlayEmojiAni(withSound);
}

DESCRIBE(EmojiRow)
