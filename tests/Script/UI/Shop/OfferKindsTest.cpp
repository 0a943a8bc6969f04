// Every kind of offer is reached by touches from the lobby on a day when it runs, and bought or claimed. A new kind is
// one more row.
#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/UI/Banners/PopupUniformPromotion.h"
#include "Script/UI/Events/EventMode_Reward.h"
#include "Script/UI/Events/EventPromotion_Chest.h"
#include "Script/UI/Events/EventPromotion_Package.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Money/PlayerLvInfoUI.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Pass/BundlePackageBehaviour.h"
#include "Script/UI/Pass/BundlePackageMain.h"
#include "Script/UI/Pass/BundlePackageProduct.h"
#include "Script/UI/Pass/PopupNewSeason_new.h"
#include "Script/UI/Platform/TestStoreSheet.h"
#include "Script/UI/Profile/PicBase.h"
#include "Script/UI/Profile/Profile_SetInfoPhoto.h"
#include "Script/UI/Rewards/Popup_EventRewardBox.h"
#include "Script/UI/Shop/GrowthFundCard.h"
#include "Script/UI/Shop/GrowthFundOpen.h"
#include "Script/UI/Shop/GrowthFundUI.h"
#include "Script/UI/Shop/PackageFace.h"
#include "Script/UI/Shop/PackagePopup.h"
#include "Script/UI/Shop/PopupPiggyBank.h"
#include "Script/UI/Shop/Popup_Package.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Shop/Shop_BuyChoicePass.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"
#include "Script/UI/Shop/Shop_Card.h"
#include "Script/UI/Shop/Shop_ReplaceBox.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "Script/UI/Uniforms/UniformInfoUI.h"
#include "Script/UI/Uniforms/Uniform_BaseUI.h"
#include "tests/Script/UI/Events/EventWays.h"
#include "tests/Script/UI/Pass/PassHolder.h"
#include "tests/Script/UI/Shop/Shopper.h"

namespace {

using namespace EventWays;
using Server::Account;
using enum Shop::Section;
using enum eGoodsType;

struct Bought {
    Account before, after;

    int64_t Gain(eGoodsType goods) const { return after.goods.Get(goods) - before.goods.Get(goods); }
    int Copies() const { return CopiesIn(after) - CopiesIn(before); }
    size_t Looks() const { return after.looks.size() - before.looks.size(); }
    size_t Emojis() const { return after.emojis.emoji_idns.size() - before.emojis.emoji_idns.size(); }
    int64_t Tokens() const { return after.events.tokens.normal_value - before.events.tokens.normal_value; }
    int64_t RareTokens() const { return after.events.tokens.rare_value - before.events.tokens.rare_value; }

    static int CopiesIn(const Account& account) {
        int copies = 0;
        for (const auto& card : account.cards) copies += card.copies;
        return copies;
    }
};

struct OfferKind {
    std::string_view name;
    std::optional<DateTime> day = {};
    void (*prepare)(Server::Call&) = nullptr;
    void (*buy)(Shopper&);
    std::string_view shownPrice;  // on the last button
    bool (*isGranted)(const Bought&);
};
void PrintTo(const OfferKind& kind, std::ostream* out) { *out << kind.name; }

DateTime Noon(int year, int month, int day) { return DateTime::Of(year, month, day, 12); }

void OpenShardShop(Server::Call& call) { call.account.cards.front().level = 13; }
void DropPass(Server::Call& call) { call.account.pass.is_goldenpass = false; }

// As if its occasion had come; it is the only package on offer.
template<int packageIDN, int card = 0> void OpenOnlyPackage(Server::Call& call) {
    PacketData::pd_ShopPackageItemInfo package;
    package.package_idn = packageIDN;
    package.parameter_1 = card;
    package.disabled_at = call.now + TimeSpan::Days(1);
    call.account.offers.packages = {package};
}

template<Shop::Section section, size_t index> void BuyCard(Shopper& shopper) {
    shopper.Press(*shopper.Card(section, index).m_buy);
    shopper.PayInPopup();
}
template<Shop::Section section> void TakeFirstCard(Shopper& shopper) { shopper.Pay(*shopper.Card(section, 0).m_buy); }

void BuyEventPackage(Shopper& shopper) {
    shopper.Press(*shopper.Package("0_event").buy);
    shopper.PayInPopup();
}

Shop_BuyChoicePass& ChoosePass(Shopper& shopper) {
    shopper.Press(*shopper.Package("GoldenPass").buy);
    return shopper.Await<Shop_BuyChoicePass>();
}

// In the season's last days a notice comes before the store.
// The notice can be declined; a marked one has its OK on the second button.
void PayAfterNotice(Shopper& shopper, const MenuButton& buy, bool isMarked) {
    shopper.Pay(buy);
    ASSERT_NE(Shopper::Message(), "");
    shopper.PressBack();
    EXPECT_EQ(Shopper::Message(), "");
    EXPECT_TRUE(shopper.Until([] { return !Purchases::IsBusy(); }));

    constexpr int ReadingFrames = 40;
    shopper.Steps(ReadingFrames);
    shopper.Pay(buy);
    EXPECT_EQ(PopupManager::Instance()->m_pShown->bWarning, isMarked);
    shopper.Steps(ReadingFrames);
    shopper.Press(*PopupManager::Instance(), isMarked ? "Other" : "Main");
    const TestStoreSheet& sheet = shopper.Await<TestStoreSheet>();
    shopper.Steps(ReadingFrames);
    shopper.Press(sheet, "Main");
}

void BuyPassLate(Shopper& shopper) {
    auto& popup = shopper.Open<Shop_BuyPopup>();
    popup.Set_SeasonPass({}, false);
    PayAfterNotice(shopper, *popup.m_buy, true);
}

void UpgradePassLate(Shopper& shopper) {
    auto& choice = shopper.Open<Shop_BuyChoicePass>();
    choice.Set({});
    EXPECT_FALSE(choice.button_Golden->Enabled());
    PayAfterNotice(shopper, *choice.button_Platinum, false);
}

template<int step> void ClaimPassStep(Shopper& shopper) { shopper.Press(ClaimButton(PassSlot(shopper, step))); }

void SkipPassTier(Shopper& shopper) {
    shopper.Press(EnterPass(shopper), "Skip");
    shopper.Pay(*shopper.Await<PopupBuySomething>().main);
}

void BuyPassFromBanner(Shopper& shopper) {
    shopper.TapBanner("Banner_SeasonPass");
    shopper.Press(shopper.Await<PopupNewSeason_new>(), "Main");
    EXPECT_FALSE(Shopper::Shows<PopupNewSeason_new>());
    shopper.PayInStore(*shopper.Await<Shop_BuyChoicePass>().button_Golden);
}

BundlePackageBehaviour& OpenBundle(Shopper& shopper) { return *shopper.Await<BundlePackageMain>().Behaviour(); }

void BuyBundleProduct(Shopper& shopper) {
    shopper.PressInLobby("Go_BundlePackage");
    shopper.PayInStore(*OpenBundle(shopper).bundlePackageProducts[0]->price);
}

void BuyWholeBundleAndClaim(Shopper& shopper) {
    shopper.Press(*shopper.Package("09_").buy);
    const BundlePackageBehaviour& bundle = OpenBundle(shopper);
    shopper.PayInStore(*bundle.button_buyAll);
    shopper.Finish();
    shopper.Press(bundle, "Ready");
}

GrowthFundUI& OpenFund(Shopper& shopper) {
    shopper.PressInLobby("Cards");
    shopper.Press(shopper.Await<PlayerLvInfoUI>(), "Growth");
    return shopper.Await<GrowthFundUI>();
}
GrowthFundCard& FirstLevel(const GrowthFundUI& fund) { return *fund.Object().GetDown<GrowthFundCard>(); }

void BuyDailyUniform(Shopper& shopper) {
    shopper.Press(*shopper.Card(Uniforms, 0).m_buy);
    shopper.Pay(*shopper.Await<UniformInfoUI>().UniformBase->Button_Buy);
    shopper.PressBack();
    EXPECT_FALSE(shopper.Card(Uniforms, 0).m_buy->Enabled());
}

void BuyPicture(Shopper& shopper) {
    auto& picker = shopper.Open<Profile_SetInfoPhoto>();
    picker.Show();
    shopper.Steps(Shopper::SettleFrames);
    const auto tiles = picker.Object().AllDown<PicBase>();
    shopper.Press(**std::ranges::find_if(tiles, [](const PicBase* tile) {
        return tile->Shown()->GoodsValue > 0 && !Shopper::Stored().Owns(pe_ItemType::Icon, tile->Shown()->ProfileIDN);
    }));
    shopper.PayInPopup();
    EXPECT_TRUE(shopper.Until([] { return !Shopper::Shows<Shop_BuyPopup>(); }));
    shopper.PressBack();
}

// A chest holds a few gems of its own.
bool ChestFor(const Bought& bought, int gems) {
    constexpr int MostGemsInside = 12;
    return bought.Copies() > 0 && bought.Gain(GEM) >= -gems && bought.Gain(GEM) <= -gems + MostGemsInside;
}

// clang-format off
const OfferKind Kinds[] = {
    {.name = "FreeChest", .buy = TakeFirstCard<Daily>, .shownPrice = "FREE",
     .isGranted = [](auto& b) { return ChestFor(b, 0) && b.after.shop.freeChests == b.before.shop.freeChests - 1; }},
    {.name = "DailyCard", .buy = BuyCard<Daily, 1>, .shownPrice = "200",
     .isGranted = [](auto& b) { return b.Gain(GOLD) == -200 && b.Copies() == 20; }},
    {.name = "DailyEmoji", .buy = BuyCard<Emojis, 0>, .shownPrice = "40",
     .isGranted = [](auto& b) { return b.Gain(GEM) == -40 && b.Emojis() == 1; }},
    {.name = "DailyUniform", .buy = BuyDailyUniform, .shownPrice = "120",
     .isGranted = [](auto& b) { return b.Gain(GEM) == -120 && b.Looks() == 1; }},
    {.name = "ProfilePicture", .buy = BuyPicture, .shownPrice = "2,000",
     .isGranted = [](auto& b) { return b.Gain(GOLD) == -2000 && b.Looks() == 1; }},
    {.name = "Chest", .buy = BuyCard<Chests, 2>, .shownPrice = "300",
     .isGranted = [](auto& b) { return ChestFor(b, 300); }},
    {.name = "ChestOnSale", .day = Noon(2026, 12, 26), .buy = BuyCard<Chests, 2>, .shownPrice = "210",
     .isGranted = [](auto& b) { return ChestFor(b, 210); }},
    {.name = "SwapChest", .buy = [](Shopper& s) { s.Press(*s.EnterShop().mReplaceBox->m_buy); s.PayInPopup(); },
     .shownPrice = "1,200", .isGranted = [](auto& b) { return ChestFor(b, 1200) && b.after.chanceChests.empty(); }},
    {.name = "Gold", .buy = BuyCard<Shop::Section::Gold, 0>, .shownPrice = "60",
     .isGranted = [](auto& b) { return b.Gain(GEM) == -60 && b.Gain(GOLD) == 1000; }},
    {.name = "GoldOnSale", .day = Noon(2027, 1, 6), .buy = BuyCard<Shop::Section::Gold, 0>, .shownPrice = "60",
     .isGranted = [](auto& b) { return b.Gain(GEM) == -60 && b.Gain(GOLD) == 1500; }},
    {.name = "GemsOnSale", .buy = BuyCard<Shop::Section::Gems, 1>, .shownPrice = "4.99 TEST",
     .isGranted = [](auto& b) { return b.Gain(GEM) == 650; }},
    {.name = "FreeShardsThenAdvert", .prepare = OpenShardShop,
     .buy = [](Shopper& s) { TakeFirstCard<Shards>(s); s.Finish(); TakeFirstCard<Shards>(s); }, .shownPrice = "FREE",
     .isGranted = [](auto& b) { return b.Gain(SHARD) == 40 && b.after.shop.boughtToday.Size() == 2; }},
    {.name = "WeeklyShards", .prepare = OpenShardShop, .buy = BuyCard<Shards, 1>, .shownPrice = "5,000",
     .isGranted = [](auto& b) { return b.Gain(GOLD) == -5000 && b.Gain(SHARD) == 100; }},
    {.name = "WeeklyShardsInStore", .prepare = OpenShardShop, .buy = BuyCard<Shards, 5>, .shownPrice = "9.99 TEST",
     .isGranted = [](auto& b) { return b.Gain(SHARD) == 4000; }},
    {.name = "LevelPackage", .prepare = [](Server::Call& call) { call.account.user.UserLevel = 9; },
     .buy = [](Shopper& s) { s.PayInStore(*s.Package("Package_Level").buy); }, .shownPrice = "2.99 TEST",
     .isGranted = [](auto& b) { return b.Gain(GEM) >= 320 && b.Gain(GOLD) >= 8000 && b.Copies() > 0; }},
    {.name = "LeaguePackage", .prepare = OpenOnlyPackage<105>,
     .buy = [](Shopper& s) { s.PayInStore(*s.Package("Package_League").buy); }, .shownPrice = "2.99 TEST",
     .isGranted = [](auto& b) { return b.Gain(GEM) > 0 && b.Copies() > 0; }},
    {.name = "ComebackPackageInItsPopup", .prepare = [](Server::Call& call) { call.account.losingStreak = 3; },
     .buy = [](Shopper& s) {
         constexpr int ComebackPackage = 343;  // it has opened since the last entry
         std::erase_if(ServerInfo::Instance()->prev_package_infos,
                       [](const auto& offer) { return offer->package_idn == ComebackPackage; });
         s.EnterShop();
         s.PressBack();
         s.PayInStore(*s.Await<PackagePopup>().Object().GetDown<PackageFace>()->buy);
     },
     .shownPrice = "0.99 TEST", .isGranted = [](auto& b) { return b.Gain(GEM) > 0; }},
    {.name = "FoundCardPackage", .prepare = OpenOnlyPackage<301, 10059>,
     .buy = [](Shopper& s) { s.PayInStore(*s.Package("Package_Player").buy); }, .shownPrice = "4.99 TEST",
     .isGranted = [](auto& b) { return b.Copies() > 0; }},
    {.name = "ReturningCardPackage", .day = Noon(2027, 1, 26),
     .buy = [](Shopper& s) { s.PayInStore(*s.Package("Package_Player_").buy); }, .shownPrice = "9.99 TEST",
     .isGranted = [](auto& b) { return b.Copies() > 0; }},
    {.name = "WeekendPackageForGems", .day = Noon(2026, 12, 19),
     .buy = [](Shopper& s) { s.Pay(*s.Package("Package_Weekend").buy); }, .shownPrice = "400",
     .isGranted = [](auto& b) { return ChestFor(b, 400) && b.Gain(GOLD) >= 12000; }},
    {.name = "YearEndPackage", .day = Noon(2026, 12, 25),
     .buy = [](Shopper& s) { s.TapBanner("Banner_Package_YearEnd"); s.PayInStore(*s.Package("YearEnd").buy); },
     .shownPrice = "0.99 TEST", .isGranted = [](auto& b) { return b.Gain(GEM) >= 200 && b.Copies() > 0; }},
    {.name = "NewCardPackage", .day = Noon(2027, 1, 9),
     .buy = [](Shopper& s) { s.PayInStore(*s.Package("Package_Player_").buy); }, .shownPrice = "9.99 TEST",
     .isGranted = [](auto& b) { return b.Gain(GEM) == 200 && b.Gain(GOLD) == 8000 && b.Copies() > 0; }},
    {.name = "UniformPackage", .day = Noon(2026, 12, 19),
     .buy = [](Shopper& s) {
         s.TapBanner("Banner_Package_Uniform");
         s.PayInStore(*s.Await<PopupUniformPromotion>().Object().GetDown<PackageFace>()->buy);
     },
     .shownPrice = "4.99 TEST", .isGranted = [](auto& b) { return b.Looks() == 1 && b.Gain(GEM) >= 300; }},
    {.name = "CharacterPackage",
     .buy = [](Shopper& s) {
         s.Press(*s.Package("Package_Character").buy);
         const auto& question = s.Await<Popup_Package>();
         EXPECT_FALSE(question.m_LabelBoxLeague->Active()) << "the chest is not one of a league";
         s.Pay(*question.m_buy);
     },
     .shownPrice = "1,500", .isGranted = [](auto& b) { return ChestFor(b, 1500); }},
    {.name = "EventUniform", .day = Noon(2026, 12, 21), .buy = BuyEventPackage, .shownPrice = "250",
     .isGranted = [](auto& b) { return b.Gain(GEM) == -250 && b.Looks() == 1; }},
    {.name = "EventEmojis", .day = Noon(2027, 2, 21), .buy = BuyEventPackage, .shownPrice = "250",
     .isGranted = [](auto& b) { return b.Gain(GEM) == -250 && b.Emojis() == 3; }},
    {.name = "GoldenPass", .prepare = DropPass, .buy = [](Shopper& s) { s.PayInStore(*ChoosePass(s).button_Golden); },
     .shownPrice = "4.99 TEST",
     .isGranted = [](auto& b) { return b.after.pass.is_goldenpass && !b.after.pass.is_platinumpass; }},
    {.name = "PlatinumPass", .prepare = DropPass,
     .buy = [](Shopper& s) { s.PayInStore(*ChoosePass(s).button_Platinum); }, .shownPrice = "12.99 TEST",
     .isGranted = [](auto& b) { return b.after.pass.is_platinumpass; }},
    {.name = "PlatinumUpgrade", .day = Noon(2026, 12, 29), .buy = UpgradePassLate, .shownPrice = "8.99 TEST",
     .isGranted = [](auto& b) { return b.after.pass.is_platinumpass; }},
    {.name = "GoldenPassLate", .day = Noon(2026, 12, 29), .prepare = DropPass, .buy = BuyPassLate,
     .shownPrice = "4.99 TEST", .isGranted = [](auto& b) { return b.after.pass.is_goldenpass; }},
    {.name = "GoldenPassFromBanner", .prepare = DropPass, .buy = BuyPassFromBanner, .shownPrice = "4.99 TEST",
     .isGranted = [](auto& b) { return b.after.pass.is_goldenpass; }},
    {.name = "PassGold", .prepare = FreshPass<Holds::Nothing, 0>, .buy = ClaimPassStep<1>, .shownPrice = "",
     .isGranted = [](auto& b) { return b.Gain(GOLD) == 300; }},
    {.name = "PassCards", .prepare = FreshPass<Holds::Nothing, 18>, .buy = ClaimPassStep<8>, .shownPrice = "",
     .isGranted = [](auto& b) { return b.Copies() == 20; }},
    {.name = "PassEmoji", .prepare = FreshPass<Holds::Golden, 96>, .buy = ClaimPassStep<34>, .shownPrice = "",
     .isGranted = [](auto& b) { return b.Emojis() == 1; }},
    {.name = "PassPlatinumChest", .prepare = FreshPass<Holds::Platinum, 15>, .buy = ClaimPassStep<7>, .shownPrice = "",
     .isGranted = [](auto& b) { return b.Copies() > 0 && b.Gain(GOLD) > 0; }},
    {.name = "PassBonus", .prepare = FreshPass<Holds::Golden, 207>, .buy = ClaimPassStep<71>, .shownPrice = "",
     .isGranted = [](auto& b) { return b.Gain(GOLD) == 500 && b.after.pass.plus_rewarded_count == 1; }},
    {.name = "PassTier", .prepare = FreshPass<Holds::Nothing, 10>, .buy = SkipPassTier, .shownPrice = "100",
     .isGranted = [](auto& b) { return b.Gain(GEM) == -100 && b.after.pass.score_point == 12; }},
    {.name = "PassBonusTier", .prepare = FreshPass<Holds::Golden, 208>, .buy = SkipPassTier, .shownPrice = "100",
     .isGranted = [](auto& b) { return b.Gain(GEM) == -100 && b.after.pass.score_point == 210; }},
    {.name = "BundleProduct", .day = Noon(2027, 3, 10), .buy = BuyBundleProduct, .shownPrice = "6.99 TEST",
     .isGranted = [](auto& b) { return b.Gain(GEM) >= 120 && b.Gain(GOLD) >= 2500 && b.Copies() > 0; }},
    {.name = "WholeBundleAndPresent", .day = Noon(2027, 3, 10), .buy = BuyWholeBundleAndClaim, .shownPrice = "20.99 TEST",
     .isGranted = [](auto& b) { return b.Gain(GEM) >= 720 && b.Emojis() == 1 && b.Looks() == 1; }},
    {.name = "PiggyBank", .prepare = [](Server::Call& call) { call.account.offers.piggyBank.points = 4000; },
     .buy = [](Shopper& s) { s.PressInLobby("Button_PiggyBank"); s.PayInStore(*s.Await<PopupPiggyBank>().Go_Buy); },
     .shownPrice = "2.99 TEST", .isGranted = [](auto& b) { return b.Gain(GOLD) == 16000; }},
    {.name = "LevelReward", .buy = [](Shopper& s) { s.Press(*FirstLevel(OpenFund(s)).m_RewardCard_Normal); },
     .shownPrice = "", .isGranted = [](auto& b) { return b.Gain(GOLD) == 200; }},
    {.name = "LevelFund",
     .buy = [](Shopper& s) {
         const GrowthFundUI& fund = OpenFund(s);
         const auto& tile = *FirstLevel(fund).m_RewardCard_Special;
         EXPECT_EQ(tile.State(), StepState::Locked);
         s.PayInStore(*fund.m_GoBuy);
         s.Press(s.Await<GrowthFundOpen>(), "Next");
         EXPECT_TRUE(s.Until([&] { return tile.State() == StepState::Ready; }));
         s.Press(tile);
     },
     .shownPrice = "9.99 TEST", .isGranted = [](auto& b) { return b.after.user.GrowthfundLv && b.Gain(GEM) == 40; }},
    {.name = "ChainFreeStep", .buy = [](Shopper& s) { s.Pay(NextButton(OpenChain(s))); }, .shownPrice = "FREE",
     .isGranted = [](auto& b) { return b.Gain(GOLD) == 500 && b.after.offers.chainSteps.Get(1) == 1; }},
    {.name = "ChainPaidStep", .prepare = TakeChainSteps<4>,
     .buy = [](Shopper& s) {
         s.Press(*s.Package("Linked_Shop").buy);
         s.PayInStore(NextButton(*s.Await<LinkedPromotionMainUI>().m_Component));
     },
     .shownPrice = "2.99 TEST", .isGranted = [](auto& b) { return ChestFor(b, 0) && b.Gain(GOLD) >= 3000; }},
    {.name = "CustomFreeStep", .prepare = OfferPackage<UnlockPackage, 0>,
     .buy = [](Shopper& s) { s.Pay(StepButton(OpenUnlockPackages(s), 0)); }, .shownPrice = "FREE",
     .isGranted = [](auto& b) { return b.Gain(GOLD) == 1000 && b.after.offers.custom.back().stepsTaken == 1; }},
    {.name = "CustomPaidStep", .prepare = OfferPackage<UnlockPackage, 1>,
     .buy = [](Shopper& s) { s.TapBanner("Banner_Cm_"); s.PayInStore(StepButton(s.Await<CustomPackageUI_Unlock>(), 1)); },
     .shownPrice = "4.99 TEST", .isGranted = [](auto& b) { return b.Copies() == 2; }},
    {.name = "CustomLevelLastStep", .prepare = OfferPackage<LevelPackage, 4>,
     .buy = [](Shopper& s) { s.Press(*s.Package("Cm_Package_02").buy); s.Pay(StepButton(s.Await<CustomPackageUI_Level>(), 4)); },
     .shownPrice = "FREE", .isGranted = [](auto& b) { return b.Gain(GEM) > 0; }},
    {.name = "EventMission", .prepare = CompleteOnlyMission<3>,
     .buy = [](Shopper& s) { s.Press(*OpenPromotion(s).Go_Mission, "Button_GetReward"); }, .shownPrice = "",
     .isGranted = [](auto& b) { return b.Tokens() == 12 && b.RareTokens() == 1; }},
    {.name = "EventChest", .prepare = GiveTokens, .buy = [](Shopper& s) { s.Pay(*OpenChests(s).m_normalChest->m_buy); },
     .shownPrice = "30", .isGranted = [](auto& b) { return ChestFor(b, 0) && b.Tokens() == -30; }},
    {.name = "EventRareChestFromItsPreview", .prepare = GiveTokens,
     .buy = [](Shopper& s) { s.Press(*OpenChests(s).m_rareChest, "Poster"); s.Pay(*s.Await<Popup_EventRewardBox>().buy); },
     .shownPrice = "5", .isGranted = [](auto& b) { return b.Copies() > 0 && b.RareTokens() == -5 && b.Tokens() == 0; }},
    {.name = "EventTokenPack", .buy = [](Shopper& s) { s.Pay(*OpenTokenPack(s).m_buy); }, .shownPrice = "50",
     .isGranted = [](auto& b) { return b.Gain(GEM) == -50 && b.Tokens() == 20; }},
    {.name = "EventTokenPackage",
     .buy = [](Shopper& s) {
         s.Press(*s.Package("EventPromotion_Shop").buy);
         const EventPromotionUI& view = *s.Await<EventPromotion_Selector>().UI;
         s.PayInStore(*view.m_package->Face().buy);
         EXPECT_TRUE(s.Until([&] { return view.Go_PromotionBG->ActiveSelf(); }));
     },
     .shownPrice = "9.99 TEST", .isGranted = [](auto& b) { return b.Tokens() == 300 && b.RareTokens() == 30; }},
    {.name = "EventModeGold", .day = EventModeDay, .prepare = PlayEventMode<2, 0>,
     .buy = [](Shopper& s) { s.Pay(*OpenEventMode(s).Steps()[0]->m_ticket->claim); }, .shownPrice = "CLAIM",
     .isGranted = [](auto& b) { return b.Gain(GOLD) == 500; }},
    {.name = "EventModeChest", .day = EventModeDay, .prepare = PlayEventMode<2, 0>,
     .buy = [](Shopper& s) { s.Pay(*OpenEventMode(s).Steps()[1]->m_ticket->claim); }, .shownPrice = "CLAIM",
     .isGranted = [](auto& b) { return ChestFor(b, 0); }},
    {.name = "EventModeLives", .day = EventModeDay, .prepare = PlayEventMode<2, 3>,
     .buy = [](Shopper& s) {
         const EventModeUI& screen = OpenEventMode(s);
         s.Pay(*screen.Button_Retry);
         s.Press(*s.Await<PopupBuySomething>().main);
         EXPECT_TRUE(s.Until([&] { return screen.Button_Play->Active(); }));
         EXPECT_EQ(screen.Button_Retry->caption->Text(), "150");
     },
     .shownPrice = "100", .isGranted = [](auto& b) { return b.Gain(GEM) == -100 && b.after.events.modes[0].failed_count == 0; }},
};
// clang-format on

class EveryOffer : public testing::TestWithParam<OfferKind> {};

}  // namespace

TEST_P(EveryOffer, IsBoughtByTouchesForThePriceShown) {
    const OfferKind& kind = GetParam();
    Shopper shopper(kind.day, kind.prepare);
    Bought bought{Shopper::Stored(), {}};
    kind.buy(shopper);
    shopper.Finish();
    bought.after = Shopper::Stored();
    EXPECT_EQ(shopper.shownPrice, kind.shownPrice);
    EXPECT_TRUE(kind.isGranted(bought)) << Format("gold {0}, gems {1}, shards {2}, copies {3}", bought.Gain(GOLD),
                                                  bought.Gain(GEM), bought.Gain(SHARD), bought.Copies());
    Shopper::ExpectAgreement();
}
INSTANTIATE_TEST_SUITE_P(, EveryOffer, testing::ValuesIn(Kinds),
                         [](const auto& info) { return std::string(info.param.name); });
