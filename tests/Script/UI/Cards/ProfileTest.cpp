// The profile with its picker and nickname, the wardrobe and the emoji screens, by touches against the server.
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/SampleWorld.h"
#include "Script/UI/Emoji/EmojiCard.h"
#include "Script/UI/Emoji/EmojiInvenUI.h"
#include "Script/UI/Emoji/SetEmoji.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Profile/PicBase.h"
#include "Script/UI/Profile/Profile_ChangeName.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Profile/Profile_SetInfoPhoto.h"
#include "Script/UI/Shop/Shop.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"
#include "Script/UI/Uniforms/UniformInfoUI.h"
#include "Script/UI/Uniforms/UniformInvenUI.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "tests/Script/UI/Cards/Collector.h"

namespace {

using namespace ClientGameData;
using eConfirm = Profile_Common::eConfirm;
using PacketData::eClubRole;

void GiveMoney(Server::Call& call) { call.Grant({{eGoodsType::GOLD, 90000}, {eGoodsType::GEM, 5000}}); }

template<class T, class Fits> T& First(const Component& screen, Fits fits) {
    for (T* part : screen.Object().AllDown<T>())
        if (fits(*part)) return *part;
    throw std::runtime_error("No such part shows");
}

void Lift(TestLobby& game, EmojiScreen& screen, int emoji) {
    EmojiCard& card = First<EmojiCard>(screen, [&](EmojiCard& each) { return each.IDN() == emoji; });
    if (card.UIState() != EmojiCard::State::Click) game.Press(card);
    game.Press(*card.m_replaceObj);
    EXPECT_TRUE(screen.m_replaceObj->ActiveSelf());
}

PicBase& TileOf(const Component& picker, std::string_view route, pe_ItemType type = pe_ItemType::Icon) {
    return First<PicBase>(picker, [&](PicBase& tile) {
        return tile.Shown()->ProfileRoute == route && tile.Shown()->ProfileType == type && !tile.go_Used->ActiveSelf();
    });
}

// The sample account as the leader of a club.
struct Leader : TestLobby {
    Leader() { SampleWorld::Enter(SampleWorld::Scene::Club); }

    static ClubGroup::Member MemberWith(eClubRole role) {
        const auto& members = Model<ClubGroup>().List_ClubMemeber;
        const auto found = std::ranges::find(members, role, &PacketData::pd_ClubMember::role);
        return found != members.end() ? *found : nullptr;
    }
    Answer<eConfirm> Visit(const PacketData::pd_User& member) {
        Tcp::Session::Game::OpponentInfo request;
        request.opponent_idx = member.account_idx;
        Answer<eConfirm> done;
        ServerInfo::C2S_SendSession(request, {.show = [&](const auto& answer) {
                                        done = KXUIManager::Instance()->OpenUI<Profile_Common>()->Set_ClubMember(
                                            answer, member);
                                    }});
        Until(Shows<Profile_Common>);
        Steps(SettleFrames);
        return done;
    }
    eConfirm Outcome(const Answer<eConfirm>& done) {
        EXPECT_TRUE(Until([&] { return done.Done(); }));
        Steps(SettleFrames);
        return done.Done() ? *done.Value() : eConfirm::None;
    }
};

}  // namespace

TEST(Profile, APictureIsChosenOnlyByOKAndAnEarnedFrameIsOnlyExplained) {
    Collector game(GiveMoney);
    Profile_Common& profile = game.Open<Profile_Common>();
    profile.Set_Me();
    const int before = game.Stored().user.UseThumbIDN;
    for (const bool confirms : {false, true}) {
        game.Press(*profile.go_btnprofilepic);
        auto& picker = *game.Screen<Profile_SetInfoPhoto>();
        game.Press(TileOf(picker, "WorldClass", pe_ItemType::Frame));
        game.Press(*game.Screen<PopupBuySomething>()->main);
        PicBase& other = TileOf(picker, "Basic");
        game.Press(other);
        confirms ? game.Press(picker, "OK") : game.PressBack();
        EXPECT_EQ(game.Stored().user.UseThumbIDN, confirms ? other.Shown()->ProfileIDN : before);
        EXPECT_EQ(profile.extensionIcon->sprite_playerimage->sprite == other.Shown()->ProfileName, confirms);
    }
    game.Press(*profile.m_bonus);
}

TEST(Profile, ABoughtFrameUnlocksAndCanBeWorn) {
    Collector game(GiveMoney);
    auto& picker = game.Open<Profile_SetInfoPhoto>();
    picker.Show();
    PicBase& frame = TileOf(picker, "Shop", pe_ItemType::Frame);
    game.Press(frame);
    Shop_BuyPopup& offer = *game.Screen<Shop_BuyPopup>();
    game.Press(*offer.m_buy);
    ASSERT_TRUE(game.Until([&] { return !frame.sprite_priceimg->Active(); }));
    game.Press(frame);
    game.Press(picker, "OK");
    EXPECT_EQ(game.Stored().user.UseFrameIDN, frame.Shown()->ProfileIDN);
}

TEST(Profile, TheFirstNameIsFreeAndTheSecondCostsGems) {
    Collector game(GiveMoney);
    Profile_Common& profile = game.Open<Profile_Common>();
    profile.Set_Me();
    int64_t gems = game.Stored().goods.Get(eGoodsType::GEM);
    for (const std::string name : {"Thistles", "Nettles"}) {
        game.Press(profile, "ChangeName");
        auto& popup = *game.Screen<Profile_ChangeName>();
        const bool isPaid = name == "Nettles";
        popup.m_Input->Set(name);
        game.Press(isPaid ? *popup.m_paid : *popup.m_free);
        const Server::Account account = game.Stored();
        EXPECT_EQ(account.user.NickName, name);
        EXPECT_EQ(profile.m_PlayerNickName->m_label->Text(), name);
        EXPECT_EQ(account.goods.Get(eGoodsType::GEM) < gems, isPaid);
        gems = Model<Goods>().GetGoodsValue(eGoodsType::GEM);
        EXPECT_EQ(gems, account.goods.Get(eGoodsType::GEM));
    }
}

TEST(Profile, ANameWhoseAnswerIsLostShowsAndTheShopOpensInFrontWhenGemsLack) {
    Collector game([](Server::Call& call) { call.Refund(eGoodsType::GEM, -call.account.goods.Get(eGoodsType::GEM)); });
    Profile_Common& profile = game.Open<Profile_Common>();
    profile.Set_Me();
    game.Press(profile, "ChangeName");
    auto& popup = *game.Screen<Profile_ChangeName>();
    popup.m_Input->Set("Thistles");
    popup.OnClick_OK();
    game.LoseAnswer();
    EXPECT_EQ(profile.m_PlayerNickName->m_label->Text(), "Thistles");

    game.Press(profile, "ChangeName");
    popup.m_Input->Set("Nettles");
    game.Press(*popup.m_paid);
    PopupManager::Instance()->OnClick_OK();
    ASSERT_TRUE(game.Until([&] { return game.Shows<Shop>(); }));
    EXPECT_FALSE(profile.IsOpen() || popup.IsOpen());
}

TEST(Profile, TellsItsOpenerWhatTheLeaderDidToAMember) {
    Leader game;
    const auto member = *game.MemberWith(eClubRole::Member);
    const auto role = [&] { return Model<ClubGroup>().GetClubMemeberInfo(member.account_idx)->role; };
    auto done = game.Visit(member);
    EXPECT_FALSE(game.Screen<Profile_Common>()->m_GoClubDemote->ActiveSelf());
    game.PressBack();
    EXPECT_EQ(game.Outcome(done), eConfirm::None);

    done = game.Visit(member);
    game.Press(*game.Screen<Profile_Common>()->m_GoClubPromote);
    EXPECT_EQ(game.Outcome(done), eConfirm::Promote);
    EXPECT_EQ(role(), eClubRole::Elder);

    done = game.Visit(member);
    game.Press(*game.Screen<Profile_Common>()->m_GoClubDemote);
    EXPECT_EQ(game.Outcome(done), eConfirm::Demote);
    EXPECT_EQ(role(), eClubRole::Member);

    GameConfig::SetValue("ClubElderMaxCount", "0");
    done = game.Visit(member);
    game.Press(*game.Screen<Profile_Common>()->m_GoClubPromote);
    EXPECT_EQ(game.Outcome(done), eConfirm::None);
    EXPECT_EQ(role(), eClubRole::Member);

    done = game.Visit(member);
    game.Press(*game.Screen<Profile_Common>()->m_GoClubKick);
    PopupManager::Instance()->OnClick_OK();
    EXPECT_EQ(game.Outcome(done), eConfirm::Kick);

    Tcp::Session::Game::OpponentInfo request;  // without a club he can be invited
    request.opponent_idx = member.account_idx;
    ServerInfo::C2S_SendSession(request, {.show = [&](const auto& answer) {
                                    done = KXUIManager::Instance()->OpenUI<Profile_Common>()->Set_User(
                                        answer, member.account_idx);
                                }});
    game.Steps(30);
    game.Press(*game.Screen<Profile_Common>()->m_GoInviteButton);
    EXPECT_EQ(game.Outcome(done), eConfirm::InviteClub);
}

TEST(Uniforms, OneIsBoughtOnceAndThenWorn) {
    Collector game(GiveMoney);
    auto& wardrobe = game.Open<UniformInvenUI>();
    Uniform_BaseUI& panel = *wardrobe.UniformBase;
    for (const std::string_view route : {"None", "Daily"}) {
        const auto offered = std::ranges::find_if(wardrobe.Items(), [&](const auto& item) {
            return item.State == UniformInvenItem::Lock && item.Route == route;
        });
        ASSERT_NE(offered, wardrobe.Items().end()) << route;
        const auto item = *offered;
        const int64_t held = game.Stored().goods.Get(item.PriceType);
        game.Press(
            *wardrobe.Object().AllDown<UniformInvenItem>().at(static_cast<size_t>(offered - wardrobe.Items().begin())));
        game.Steps(120);
        panel.OnClick_Buy();
        panel.OnClick_Buy();
        ASSERT_TRUE(game.Until([&] { return panel.Button_Equip->ActiveSelf(); }));
        game.Press(*panel.Button_Equip);
        const Server::Account account = game.Stored();
        EXPECT_EQ(account.user.UseUniformIDN, item.UniformInfo->UniformIDN);
        EXPECT_EQ(account.goods.Get(item.PriceType), held - item.Price);
        EXPECT_TRUE(panel.Go_Equiped->ActiveSelf());
    }
    const int worn = game.Stored().user.UseUniformIDN;
    game.PressBack();
    EXPECT_EQ(game.Open<UniformInvenUI>().Items().front().UniformInfo->UniformIDN, worn);
}

TEST(Uniforms, OneWhoseAnswerIsLostIsShownAsBought) {
    Collector game(GiveMoney);
    auto& wardrobe = game.Open<UniformInvenUI>();
    const auto offered = std::ranges::find_if(wardrobe.Items(), [](const auto& item) {
        return item.State == UniformInvenItem::Lock && item.Route == "None";
    });
    ASSERT_NE(offered, wardrobe.Items().end());
    wardrobe.OnSelectUniform(offered->UniformInfo->UniformIDN);
    game.Steps(120);
    wardrobe.UniformBase->OnClick_Buy();
    game.LoseAnswer();
    EXPECT_TRUE(wardrobe.UniformBase->Button_Equip->ActiveSelf());
}

TEST(Uniforms, AnOfferCallsBackOnlyAfterItsPurchase) {
    Collector game(GiveMoney);
    const auto& slots = GameDataManager::StoredAnswer().daily_shop_infos->emoji_uniform_data;
    const auto offer =
        *std::ranges::find(slots, pe_ItemType::Uniform, &PacketData::pd_DailyShopUniformEmojiData::item_type);
    Profile_Common& below = game.Open<Profile_Common>();
    below.Set_Me();
    int calls = 0;
    for (const bool buys : {false, true}) {
        auto& info = game.Open<UniformInfoUI>();
        info.Set(offer->item_idn, "", offer, {&below, "Count", [&] { ++calls; }});
        EXPECT_FALSE(below.Active());
        if (buys) game.Press(*info.UniformBase->Button_Buy);
        EXPECT_EQ(game.Stored().Owns(pe_ItemType::Uniform, offer->item_idn), buys);
        buys ? game.Press(*info.UniformBase->Button_Confirm) : game.PressBack();
        EXPECT_EQ(calls, buys ? 1 : 0);
        EXPECT_TRUE(below.Active());
    }
}

TEST(Emoji, AnOwnedOneTakesTheTappedSlotOnBothScreens) {
    constexpr int Gained = 7;
    Collector game([](Server::Call& call) { call.Grant({{pe_ItemType::Emoji, Gained}}); });
    ServerInfo::Instance()->Add_NotiEmoji({Gained});
    std::vector<int32_t> expected = GameDataManager::StoredAnswer().emoji_info->equip_emoji;
    auto& collection = game.Open<EmojiInvenUI>();
    EXPECT_TRUE(collection.m_collection->GetDown<EmojiCard>()->m_NewObj->ActiveSelf());
    Lift(game, collection, Gained);
    game.Press(*collection.m_lifted);
    EXPECT_FALSE(collection.m_replaceObj->ActiveSelf());
    EXPECT_FALSE(ServerInfo::Instance()->NewItem().IsAlramEmoji());
    Lift(game, collection, Gained);
    game.Press(*collection.m_lstEquipEmojiCard[2]);
    game.PressBack();
    const int freed = std::exchange(expected[2], Gained);
    EXPECT_EQ(game.Stored().emojis.equip_emoji, expected);

    auto& pages = game.Open<SetEmoji>();
    pages.Set();
    Lift(game, pages, freed);
    game.PressBack();
    EXPECT_FALSE(pages.m_replaceObj->ActiveSelf());
    Lift(game, pages, freed);
    game.Press(*pages.m_lstEquipEmojiCard[0]);
    game.Press(*pages.m_confirm);
    expected[0] = freed;
    EXPECT_EQ(game.Stored().emojis.equip_emoji, expected);
}

TEST(Emoji, ARefusedChoiceLeavesTheAccountAsItWas) {
    static constexpr int Gained = 7;
    Collector game([](Server::Call& call) { call.Grant({{pe_ItemType::Emoji, Gained}}); });
    const std::vector<int32_t> before = GameDataManager::StoredAnswer().emoji_info->equip_emoji;
    game.Edit([](Server::Call& call) { std::erase(call.account.emojis.emoji_idns, Gained); });
    game.exceptionsWanted = true;  // the refusal is logged

    auto& collection = game.Open<EmojiInvenUI>();
    Lift(game, collection, Gained);
    game.Press(*collection.m_lstEquipEmojiCard[2]);
    game.PressBack();
    EXPECT_EQ(game.Stored().emojis.equip_emoji, before);
    EXPECT_EQ(GameDataManager::StoredAnswer().emoji_info->equip_emoji, before);
}
