#include "Script/UI/Rewards/ChestLook.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

namespace {

struct EventChests {
    std::string_view event;
    eString chest, rareChest;
};
constexpr EventChests NamesInEvents[] = {
    {"LanternFair", eString::Event_CardPro_Chest_Normalchest_Title, eString::Event_CardPro_Chest_Specialchest_Title},
    {"KettleRace", eString::Event_CardPro2_Chest_Normalchest_Title, eString::Event_CardPro2_Chest_Specialchest_Title},
    {"UmbrellaParade", eString::Event_CardPro3_Chest_Normalchest_Title,
     eString::Event_CardPro3_Chest_Specialchest_Title},
};

const EventChests* NamesInRunningEvent() {
    const auto& event = ClientGameData::Model<ClientGameData::EventPromotion>().Info;
    for (const EventChests& names : NamesInEvents)
        if (event && event->EventName == names.event) return &names;
    return nullptr;
}

}  // namespace

const ChestLook& ChestLook::Of(eChestType type) {
    using enum eSoundID;
    static constexpr ChestLook Common{Soundeffect_common_chest_land_01, Soundeffect_common_chest_open_01, "Day"};
    static constexpr ChestLook Rare{Soundeffect_rare_chest_land_01, Soundeffect_rare_chest_open_01, "Day"};
    static constexpr ChestLook Epic{Soundeffect_epic_chest_land_01, Soundeffect_epic_chest_open_01, "Dusk"};
    static constexpr ChestLook Legendary{Soundeffect_legendary_chest_land_01, Soundeffect_legendary_chest_open_01,
                                         "Sunset"};
    static constexpr ChestLook Other{Soundeffect_winning_chest_land_01, Soundeffect_winning_chest_open_01, "Evening"};
    switch (type) {
    case eChestType::Tutorial_Chest:
    case eChestType::Common_Chest: return Common;
    case eChestType::Rare_Chest: return Rare;
    case eChestType::Epic_Chest: return Epic;
    case eChestType::Legendary_Chest: return Legendary;
    default: return Other;
    }
}

std::string ChestName(eChestType type) {
    if (Extensions::IsReplaceChest(type)) return Extensions::Get(eString::Shop_Info_ReplaceChest_Title);
    if (type == eChestType::Event_Chest || type == eChestType::EventRare_Chest)
        if (const EventChests* names = NamesInRunningEvent())
            return Extensions::Get(type == eChestType::Event_Chest ? names->chest : names->rareChest);
    const std::string ownKey = Format("Rewards_{0}", type);
    return KFSLocalization::GetInfo(ownKey) ? KFSLocalization::Get(ownKey) : KFSLocalization::GetChest(type);
}

void PlayRewardSound(eSoundID sound, const Component& source) {
    Single::Sound()->PlayOneShotSoundEffect(sound, &source.Object());
}
