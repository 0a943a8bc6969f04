#include "Script/UI/Rewards/Popup_EventRewardBox.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/PreLoadAtlasData.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/KXUtil.h"
#include "Script/UI/Controls/CardInfo.h"
#include "Script/UI/Controls/ChestSummary.h"
#include "Script/UI/Controls/RankColor.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using ClientGameData::Model;

void Popup_EventRewardBox::Set(std::string_view title, int32_t playerIdn, bool isNormalPromotionChest,
                               Callback<eRetunType> onClose) {
    OnClose = std::move(onClose);
    const PacketData::pd_EventPromotion& event = *Model<ClientGameData::EventPromotion>().Info;
    // The server opens the chest of the current league, not that of the highest one reached.
    const int tier = Model<ClientGameData::SeasonInfo>().Get_MyRewardTier(false);
    const StaticData::sd_RewardChest& chest =
        TableOf<RewardBoxTable>().Get_RewardBoxInfo(EventChest(event, !isNormalPromotionChest, tier));
    const StaticData::sd_PlayerCard& card = *TableOf<PlayerCardTable>().Get_BasePlayerCardData(playerIdn);

    Label_Title->SetText(title);
    Sprite_Chest->sprite = KXUtil::Get_CloseBoxSpriteName(KXUtil::StringToEnum<eChestType>(chest.ChestType));
    ShowContents(chest, card.CardGrade);
    ShowFeatured(chest, card);
    buy->SetCaption(Format("{0:n0}", isNormalPromotionChest ? event.CommonChestCost : event.RareChestCost));
    Sprite_EventCoin->atlas = PreLoadAtlasData::Instance()->FindAtlas_Promotion(event.AtlasName);
    Sprite_EventCoin->sprite = KXUtil::Get_PromotionBaseSpriteName(isNormalPromotionChest);
}

void Popup_EventRewardBox::ShowContents(const StaticData::sd_RewardChest& chest, eCardGrade featuredGrade) const {
    int sureCards = 0;
    for (size_t line = 0; line < gradeLines.size(); ++line) {
        const auto grade = static_cast<eCardGrade>(static_cast<size_t>(eCardGrade::Common) + line);
        sureCards += chest.GetAcquireCardCount(grade, true);
        if (chest.FixedReward && grade == featuredGrade) gradeLines[line]->Hide();
        else gradeLines[line]->Set(grade, chest, CardInfo::eShow::Point);
    }
    Label_TotalCardCount->SetText(std::to_string(sureCards));
    Label_GoldCount->SetText(ChestSummary::Range(chest.GoldMin, chest.GoldMax));
    Parent_Gem->SetActive(chest.DiaPer == chest.Certain);
    Label_GemCount->SetText(ChestSummary::Range(chest.DiaMin, chest.DiaMax));
}

void Popup_EventRewardBox::ShowFeatured(const StaticData::sd_RewardChest& chest,
                                        const StaticData::sd_PlayerCard& card) const {
    const eCardGrade grade = card.CardGrade;
    const int32_t chance = chest.FixedReward ? chest.GetRate(grade) : chest.Certain;
    Texture_Player->texture = KXUtil::GetPlayerTexture(&card);
    Label_PlayerCount->SetText(Format("{0:n0}", chest.FixedReward ? chest.GetAcquireCardCount(grade, false)
                                                                  : chest.GetCardCount_FixedPlayer(grade)));
    Go_PlayerGetRate->SetActive(chance < chest.Certain);
    Label_PlayerGetRate->SetText(KXUtil::GetIntToPercent(chance, chest.RatePerPercent, 1));
    for (PlayerCardGradeColor* part : Object().AllDown<PlayerCardGradeColor>(true)) part->SetColor(grade);
}

void Popup_EventRewardBox::Close(eRetunType how) {
    std::exchange(OnClose, {})(how);
    Hide();
}

DESCRIBE(Popup_EventRewardBox)
