#include "Script/DevTools/ControlSheets.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/DevTools/SampleSheet.h"
#include "Script/Look/CardLook.h"
#include "Script/Records/Shop.h"
#include "Script/UI/Controls/ChestSummary.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Controls/Control_3DUniform.h"
#include "Script/UI/Controls/Control_ChestContent.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_ReplaceCard.h"
#include "Script/UI/Controls/Control_RewardCard.h"
#include "Script/UI/Controls/Control_SelectPlayerCard.h"
#include "Script/UI/Controls/SpeechBubble.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"

namespace {

using CardControl = Control_PlayerCard;

CardControl::Card SampleCard(std::string_view name, int level, int copies) {
    auto data = std::make_shared<PacketData::pd_PlayerData>();
    data->player_idn = FindCard(name)->CardUID;
    data->player_level = static_cast<int16_t>(level);
    data->player_exp = copies;
    auto card = std::make_shared<ClientGameData::PlayersBaseInfo::PlayerInfo>();
    card->SetUserPlayer(data, 1);
    return card;
}

CardControl& AddCard(SceneObject& parent, int width, Vec2 at) {
    CardControl& card = *Control_Base::Get<CardControl>(&parent);
    card.SetWidth(width);
    card.Place().SetLocalPosition({at.x, at.y, 0});
    return card;
}

void OpenGrades() {
    const struct {
        const char* name;
        int level, copies;
    } cards[] = {{"Mallow", 5, 14}, {"Hazel", 6, 31}, {"Tamarin", 7, 26}, {"Larkspur", 14, 0}};
    SceneObject& sheet = OpenSheet("Controls/Lawn");
    float x = -471;
    for (const auto& sample : cards) {
        CardControl& card = AddCard(sheet, 288, {std::exchange(x, x + 314), 50});
        card.Set_Normal(SampleCard(sample.name, sample.level, sample.copies));
        card.Update_NotiLevelUp(true);
    }
}

const ClientGameData::PlayersBaseInfo& Owned() { return ClientGameData::Model<ClientGameData::PlayersBaseInfo>(); }

// Each is given a card that shows Tamarin, ready to level up.
constexpr void (*States[])(CardControl&) = {
    [](CardControl& card) { card.Update_NotiLevelUp(true); },
    [](CardControl& card) {
        card.Set_Buy(*FindCard("Juniper"), 12);
        card.Update_NewPlayer(true);
    },
    [](CardControl& card) {
        card.Set_Normal(Owned().GetPlayerDataByIdn(103));
        card.Update_InUuse(true, true);
    },
    [](CardControl& card) {
        card.Set_CardMenuCollection(*FindCard("Wren"), {});
        card.SetLock(true, true);
    },
    [](CardControl& card) { card.Set_Normal(card.mPlayerInfo, {}, 0, true); },
    [](CardControl& card) {
        card.Set_Info(true);
        card.SetActive_Info(true);
    },
    [](CardControl& card) {
        card.Set_Normal(*FindCard("Holt"));
        card.Set_Info(false);
        card.SetActive_Info(true, true);
    },
    [](CardControl& card) {
        card.Update_InUuse(true, false);
        card.m_ShardChange().SetActive(true);
        Control_Base::Get<Control_ReplaceCard>(&card.Object());
    },
    [](CardControl& card) { card.Set_Normal(CardControl::Card()); },
    [](CardControl& card) {
        using Select = Control_SelectPlayerCard;
        Control_Base::Get<Select>(card.Object().Parent())->OnSelect(card, Select::eCondition::Replace);
    },
};

void OpenStates(int width, int perLine, Vec2 first, Vec2 step) {
    SceneObject& sheet = OpenSheet("Controls/Lawn");
    int index = 0;
    for (const auto state : States) {
        const Vec2 cell{static_cast<float>(index % perLine), static_cast<float>(index / perLine)};
        CardControl& card = AddCard(sheet, width, {first.x + cell.x * step.x, first.y - cell.y * step.y});
        card.Set_Normal(SampleCard("Tamarin", 7, 26));
        state(card);
        ++index;
    }
}

void ShowToys(const SceneObject& sheet) {
    using enum eEquipment;
    auto& batter = *Control_Base::Get<Control_3DUniform>(sheet.Child("Batter"));
    batter.Create(FindCard("Bento"), "Keys", eHomeGround::Home, HelmetHitter | Bat | Hand);
    batter.n_Play(eStateToHitter::SwingReady_N, true);
    for (const auto state : {eStateToHitter::SwingStart, eStateToHitter::RapidSwingInCenter, eStateToHitter::Idle_N})
        batter.n_PlayQueue(state, 0.1f);
    Control_Base::Get<Control_3DUniform>(sheet.Child("Pitcher"))->PlayFilm(FindCard("Poppy"));
}

void OpenParts() {
    const SceneObject& sheet = OpenSheet("Controls/Parts");
    ShowToys(sheet);
    const auto& chest = TableOf<RewardBoxTable>().Get_RewardBoxInfo(eChestType::Epic_Chest, 8);
    sheet.GetDown<ChestSummary>()->Set(chest);
    Control_Base::Get<Control_ChestContent>(sheet.Below("Contents"))->Set_Box(chest, 1, false);
    for (ClubLogoUI* logo : sheet.AllDown<ClubLogoUI>()) logo->Set(PacketData::eClubLogo::COBRAS, eClubLeague::Gold, 2);
    sheet.GetDown<ClubTrophy>()->Set(eClubLeague::Silver, 3);
    sheet.GetDown<ClubName>()->Set("Thimbles", eClubLeague::Gold);
    sheet.Below("Champion")->Get<PlayerNickName>()->Set(true, "Ida [b]Marrow", 1, false);
    sheet.Below("Me")->Get<PlayerNickName>()->Set_Me();
    sheet.GetDown<ClubLocationListItem>()->Set(*TableOf<CountryTable>().Get_List().back(), {});

    PacketData::pd_ShopItemInfo gold;
    gold.GiveItemType = eGoodsType::GOLD;
    gold.GiveItemCount = 20000;
    Control_Base::Get<Control_RewardCard>(sheet.Below("Heap"))->Set(gold, 1);
    Control_Base::Get<Control_RewardCard>(sheet.Below("Frame"))
        ->Set(*TableOf<ProfileTable>().Get_ProfileData(20003), 1.2f);
    Control_Base::Get<Control_SpeechBubble>(sheet.Below("Bubble"))->Set("Cards given to the club this week.");
}

}  // namespace

ScrollView& OpenCardCollection(int count) {
    const SceneObject& sheet = OpenSheet("Controls/Collection");
    Grid& grid = *sheet.GetDown<Grid>();
    const auto rows = TableOf<PlayerCardTable>().Get_EnableCardList();
    for (size_t i = 0; i < static_cast<size_t>(count); ++i) {
        const StaticData::sd_PlayerCard& row = *rows[i % rows.size()];
        CardControl& card = AddCard(grid.Object(), CardControl::SmallWidth, {});
        if (const CardControl::Card owned = Owned().GetPlayerDataByIdn(row.CardUID)) card.Set_Normal(owned);
        else card.Set_CardMenuCollection(row, {});
        card.Update_NotiLevelUp(true);
    }
    grid.Reposition();
    ScrollView& view = *sheet.GetDown<ScrollView>();
    view.ResetPosition();
    return view;
}

SAMPLE("Cards", OpenGrades)
SAMPLE("Cards.marks", [] { OpenStates(200, 5, {-496, 204}, {248, 318}); })
SAMPLE("Cards.small", [] { OpenStates(CardControl::SmallWidth, 10, {-560, 40}, {123, 0}); })
SAMPLE("Cards.collection", [] { OpenCardCollection(200); })
SAMPLE("Controls", OpenParts)
SAMPLE("Controls.park", [] { OpenSheet("Controls/Park"); })
