#include "Script/UI/Leagues/WorldClass_RewardUI.h"

#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using namespace LeagueUI;

void WorldClass_RewardUI::SetAll(const Slots& slots, const Reward* reward, bool tellsNextSeason) {
    for (size_t i = 0; i < slots.size(); ++i) {
        const bool hasItem = reward && i < reward->ProvideItems.size();
        slots[i]->Object().SetActive(hasItem);
        if (hasItem) slots[i]->Set(*reward, i, tellsNextSeason);
    }
}

std::string WorldClass_RewardUI::WithNextSeason(std::string_view name) {
    return Format("{0}\n{1}", name, Extensions::Get(eString::Lobby_World_Reward_Desc_Next));
}

void WorldClass_RewardUI::Set(const Reward& reward, size_t index, bool tellsNextSeason) {
    m_name = TableOf<WorldClassTable>().Get_RewardName(reward, static_cast<int>(index), true);
    Label_Name->SetText(tellsNextSeason ? WithNextSeason(m_name) : m_name);

    const PacketData::ProvideItem& item = *reward.ProvideItems[index];
    const int id = item.itemIDNs.empty() ? 0 : static_cast<int>(ReadInt(item.itemIDNs.front()).value_or(0));
    switch (item.itemType) {
    case pe_ItemType::Badge: KXUtil::Set_Badge(TableOf<ProfileTable>().Get_BadgeData(id), picture); break;
    case pe_ItemType::Frame: picture->sprite = TableOf<ProfileTable>().Get_PicFrameSpriteName(id); break;
    case pe_ItemType::Stadium: picture->sprite = TableOf<WorldClassTable>().Get_StadiumIcon(id); break;
    default: picture->sprite = "None";
    }
}

Vec3 WorldClass_RewardUI::BubblePosition() const {
    const Corners corners = picture->WorldCorners();
    return (corners[1] + corners[2]) / 2;
}

DESCRIBE(WorldClass_RewardUI)
