// Texts of names, numbers and times; chests and rewards; clips with events; objects and files for reuse.
#include <numbers>

#include "Script/Data/FileMgr/Spare/KXFileUtil.h"
#include "Script/Data/FileMgr/Spare/KXHash.h"
#include "Script/Data/FileMgr/Spare/KXKeyValueFile.h"
#include "Script/Data/FileMgr/Spare/KXPath.h"
#include "Script/Data/Objects/KXObjectPoolKXT.h"
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/Records/Shop.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Names.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Data/Texts/Spare/KXCommunityBanWords.h"
#include "Script/Data/Texts/Spare/KXDynamicText.h"
#include "Script/Framework/KXEvent.h"
#include "Script/Framework/Single.h"
#include "Script/Framework/Spare/EnumComparer.h"
#include "Script/Framework/Spare/KXPair.h"
#include "Script/Framework/Spare/ObjectCopy.h"
#include "Script/Framework/Spare/ObjectFormatter.h"
#include "Script/Framework/Spare/Observable.h"
#include "Script/Framework/Spare/Util.h"
#include "Script/Framework/Spare/VectorEx.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Presentation/LegecyAnimationEvent.h"
#include "Script/Match/Presentation/Spare/HairBoneController.h"
#include "Script/Records/Account.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/Rewards.h"
#include "tests/TemporaryFolder.h"
#include "tests/Test.h"

TEST(Texts, TimesLeft) {
    struct Case {
        double seconds;
        const char *two, *three;
    };
    for (const Case& c : std::initializer_list<Case>{{-5, "0m, 0s", "0s"},
                                                     {0.4, "00m 00s", "00s"},
                                                     {60, "01m 00s", "60s"},
                                                     {90, "01m 30s", "01m 30s"},
                                                     {3600, "60m 00s", "60m 00s"},
                                                     {86400, "24h 00m", "24h 00m 00s"},
                                                     {93784, "01d 02h", "01d 02h 03m"},
                                                     {360000, "04d 04h", "04d 04h 00m"}}) {
        EXPECT_EQ(KXUtil::GetTimeSpanTwo(TimeSpan::Seconds(c.seconds)), c.two);
        EXPECT_EQ(KXUtil::GetTimeSpanThree(TimeSpan::Seconds(c.seconds)), c.three);
    }
}

TEST(Texts, NumbersAndSeasons) {
    EXPECT_EQ(KXUtil::GetThousandCommaText(1234567), "1,234,567");
    EXPECT_EQ(KXUtil::GetThousandCommaText(-5), "0");
    EXPECT_EQ(KXUtil::GetIntToPercent(12345, 1000, 1), "12.3");
    EXPECT_EQ(KXUtil::ToRoman(1994) + KXUtil::ToRoman(0) + KXUtil::ToRoman(4000), "MCMXCIV");
    std::string all;
    for (int i : {1, 2, 3, 4, 11, 12, 13, 21, 111, 112, 122}) all += KXUtil::ToOrdinal(i) + " ";
    EXPECT_EQ(all, "1st 2nd 3rd 4th 11th 12th 13th 21st 111th 112th 122nd ");
    const DateTime time = DateTime::Of(2024, 3, 5, 14, 7, 9);
    EXPECT_EQ(KXUtil::TimeToString(time) + KXUtil::GetSeasonIdn(time) + KXUtil::SeasonNameToString(time),
              "03/05/2024 14:07:09202403Mar.2024");
    EXPECT_EQ(KXUtil::GetOffsetSeasonIdn(202401, -1), 202312);
    EXPECT_EQ(KXUtil::ConvertToUtcTime("0"), DateTime::Of(1970, 1, 1));
}

TEST(Texts, WhatPlayersType) {
    TestGame game;
    auto& words = TableOf<NotAllowWordTable>();
    TempClass word;
    word.Name = "bad";
    words.m_Data = std::vector{word};
    EXPECT_TRUE(KXUtil::CheckNickName("Ren\u00e9가나かな漢字7"));
    for (const char* name : {"a b", "a\tb", "a_b", "a-b", "\u3131", "a\U0001F600", "b가ad", "BAD"})
        EXPECT_FALSE(KXUtil::CheckNickName(name)) << name;
    const std::pair<const char*, const char*> Masked[] = {{"BaD", "***"},       {"b.a.d!", "*.*.*!"},
                                                          {"xbadx", "x***x"},   {"bad bad", "*** ***"},
                                                          {"123 !?", "123 !?"}, {"가 good", "가 good"}};
    for (auto [text, masked] : Masked) EXPECT_EQ(KXCommunityBanWords::convert_(text), masked);
    EXPECT_FALSE(KXUtil::IsSpecial("a b"));
    EXPECT_TRUE(KXUtil::IsSpecial("ab!"));
    EXPECT_FALSE(KXUtil::IsSpecial("हिन्दी"));  // vowel signs are no letters
    EXPECT_TRUE(KXUtil::IsSpecial("हिन्दी!"));
    for (const char* mail : {"a.b+c@mail.example.org"}) EXPECT_TRUE(KXUtil::IsEmailAdress(mail));
    for (const char* mail : {"a@b", "a..b@c.de", "@c.de", "a@-c.de", "a@c.de\n", "a b@c.de"})
        EXPECT_FALSE(KXUtil::IsEmailAdress(mail)) << mail;
    std::string name;
    bool passes = false;
    KXUtil::GetNickName(" True |Ann", name, passes);
    EXPECT_TRUE(passes && name == "Ann");
    KXUtil::GetNickName("Ann", name, passes);
    EXPECT_TRUE(!passes && name == "Ann");
}

TEST(Rewards, ChestsOfPackages) {
    StaticData::sd_ShopInfoPackageData package;
    using Chests = Extensions::Chests;
    package.ProvideItem1_Type = pe_ItemType::Chest;
    package.Dic_ProvideItem1 = {{"Rare_Chest", 2}, {"Epic_Chest", 1}};
    EXPECT_EQ(Extensions::GetList_ProvideChestItem(package),
              (Chests{eChestType::Rare_Chest, eChestType::Rare_Chest, eChestType::Epic_Chest}));
    EXPECT_EQ(Extensions::GetRepresentProvideItem(package, 1), "Epic_Chest");
    package.ProvideItem1_Type = pe_ItemType::Player;
    package.Dic_ProvideItem1 = {{"Rare", 1}, {"Epic", 1}};
    EXPECT_EQ(Extensions::GetList_ProvideChestItem(package), Chests{eChestType::Epic_Chest});
    package.Dic_ProvideItem1 = {};
    EXPECT_EQ(Extensions::GetList_ProvideChestItem(package), Chests{eChestType::Legendary_Chest});
    EXPECT_EQ(KXUtil::Get_CloseBoxSpriteName(eChestType::Package) +
                  KXUtil::Get_BoxSpriteName(eChestType::EventRare_Chest),
              "Box_close_04icon_item_07");
}

TEST(Clips, FollowEachOtherWithTheirEvents) {
    const TemporaryFolder folder;
    WriteFile(folder.path / "Clips.tsv", "name\tframes\twrap\tpose\tevents\n"
                                         "Open\t15\tDefault\tStand\t6:Event:one; 12:Event:two\n"
                                         "Long\t120\tDefault\tStand\t30:Event_SkipStart:4; 90:Event_SkipEnd\n");
    TestGame game(1, std::make_shared<const Content>(std::vector{folder.path}));
    SceneObject* object = Create("Card");
    object->Add<ClipPlayer>()->defaultClip = "Open";
    auto* events = object->Add<LegecyAnimationEvent>();
    std::string log;
    events->OnEvent = {nullptr, "note", [&](const std::string& text) { log += text + " "; }};
    auto Done = [&](const char* what) { return Callback<>(nullptr, what, [&log, what] { log += what; }); };
    auto Told = [&] { return std::exchange(log, {}); };

    events->Play(Done("A "));
    events->PlayQueued("Open", Done("B "));
    game.Steps(40);
    EXPECT_EQ(Told(), "one two A one two B ");
    EXPECT_TRUE(events->CurAnimationInfo.IsClear());

    events->Play(Done("C "));
    game.Steps(9);
    events->Play(Done("D "), true);  // the replaced one fires what it has left, but never ends
    events->Stop();
    game.Step();
    EXPECT_EQ(Told(), "one two D one two ");

    events->Play("Long", Done("E "));
    events->SetSkip();
    game.Steps(31 + 16 + 31 + 5);  // the middle half runs four times as fast
    EXPECT_EQ(Told(), "E ");
    EXPECT_EQ(events->m_Skip, LegecyAnimationEvent::eSkip::End);
}

TEST(Objects, AreUsedAgain) {
    TestGame game;
    KXObjectPoolKXT* pool = Single::ObjectPool();
    pool->SetResource("Ball", "Match/KXBallPrefab");
    EXPECT_FALSE(pool->IsExist("Ball"));
    SceneObject *first = pool->GetObject("Ball"), *second = pool->GetObject("Ball");
    ASSERT_TRUE(first && second && first != second);
    pool->RemoveObject("Ball", first, true);
    pool->RemoveObject("Ball", first, true);
    EXPECT_FALSE(first->ActiveSelf());
    EXPECT_EQ(pool->GetObject("Ball"), first);
    EXPECT_NE(pool->GetObject("Ball"), first);
    EXPECT_EQ(pool->GetObject("No such thing"), nullptr);
    EXPECT_FALSE(pool->IsExist("No such thing"));
}

TEST(Objects, NamesAreDrawnOneAFrame) {
    TestGame game;
    KXDynamicText* text = Single::GameData()->DynamicText();
    ASSERT_TRUE(text);
    std::vector<std::shared_ptr<Texture>> textures;
    for (const char* name : {"AVERY", "가나다 SOMEBODY WITH A VERY LONG NAME INDEED"})
        text->DrawTextToTexture(
            name, nullptr, {nullptr, "take", [&](SceneObject*, std::shared_ptr<Texture> p) { textures.push_back(p); }},
            {1, 0, 0, 2});
    EXPECT_EQ(Single::Global()->m_iDynamicTextCount, 2);
    game.Step();
    EXPECT_EQ(textures.size(), 1u);
    game.Step();
    EXPECT_EQ(Single::Global()->m_iDynamicTextCount, 0);
    ASSERT_EQ(textures.size(), 2u);
    for (const auto& texture : textures) {
        EXPECT_EQ(texture->rgba.size(), 512u * 64 * 4);
        EXPECT_TRUE(
            std::any_of(texture->rgba.begin(), texture->rgba.end(), [](std::byte b) { return b != std::byte{0}; }));
    }
}

TEST(Options, FollowTheNationUntilChosen) {
    TestGame game;
    GameData& data = GameData::Instance();
    auto LogIn = [&](const char* nation) {
        data.m_Platform.Nation = [nation] { return nation; };
        data.Clear();
        data.Init();
        data.InitAdvertisePolicy();
        data.SetRegion();
    };
    LogIn("US");
    EXPECT_TRUE(data.m_MPH() && data.m_SFX());
    LogIn("KR");
    EXPECT_FALSE(data.m_MPH());
    data.m_MPH(true);
    data.m_SFX(false);
    LogIn("KR");
    EXPECT_TRUE(data.m_MPH() && !data.m_SFX());
    data.SetAdvertisePolicy(true, false);
    EXPECT_TRUE(data.m_BoxAlert() && !data.m_NightAlert());
    data.m_Platform.Nation = [] { return "US"; };
    data.SetAdvertisePolicy(false, false);  // elsewhere there is one question alone
    EXPECT_TRUE(!data.m_BoxAlert() && data.m_NightAlert());
}

TEST(Files, KeysAreFiles) {
    const TemporaryFolder folder;
    Runtime runtime(Content::None(), 1, folder.path);
    Runtime::Use use(runtime);
    EXPECT_EQ(KXPath::GetPathToPersistentDataPath(), folder.path);
    using File = KXKeyValueFile;
    EXPECT_TRUE(File::WriteString("nine", {"Lineup/~~?", "Slot1"}));  // its base 64 holds a slash
    EXPECT_EQ(File::ReadString({"Lineup", "~~?\\\\Slot1"}), "nine");
    EXPECT_TRUE(File::AppendString(" men", {"Lineup/~~?/Slot1"}));
    EXPECT_EQ(File::ReadString({"Lineup/~~?/Slot1"}), "nine men");
    EXPECT_TRUE(File::WriteString("ends in a slash", {"???"}));
    EXPECT_EQ(File::ReadString({"???"}), "ends in a slash");
    EXPECT_TRUE(File::ExistsKey({"???"}) && File::Delete({"???"}) && File::UsableKey({"???"}));
    EXPECT_FALSE(File::AppendString("x", {"Lineup/Slot2"}));
    EXPECT_EQ(File::WriteBytesSafe({}, {"Lineup/~~?/Slot1"}), std::nullopt);
    EXPECT_FALSE(File::WriteString("x", {}));
    EXPECT_FALSE(File::ExistsKey({"Lineup", "*", "Slot1"}));
    EXPECT_FALSE(File::Delete({""}));
    EXPECT_TRUE(File::Delete({"Lineup", "*", "Slot1"}));
    EXPECT_TRUE(File::UsableKey({"Lineup"}));
    EXPECT_EQ(KXHash::GetMD5ToBuff(AsBytes("abc")), "900150983CD24FB0D6963F7D28E17F72");
    const KXObfuscation cover(true, AsBytes("key"));
    EXPECT_EQ(cover.DecBytes(cover.EncBytes(AsBytes("a line-up"))), AsBytes("a line-up"));
}

TEST(Tools, AMatchEventHoldsOneHandlerOfAName) {
    struct Listener : Tracked {
        void OnValue(int value) { sum += value; }
        void OnAny() { ++sum; }
        int sum = 0;
    } first, second;
    KXEvent<int> event;
    EXPECT_TRUE(event.Add(Call<&Listener::OnValue>(&first)));
    EXPECT_FALSE(event.Add(Call<&Listener::OnValue>(&second)));
    EXPECT_TRUE(event.Add(Call<&Listener::OnValue>(&second), true));
    EXPECT_TRUE(event.Add(Call<&Listener::OnAny>(&second)));
    event.CallBack(5);
    EXPECT_EQ(first.sum, 5);
    EXPECT_EQ(second.sum, 6);
    event.Del(Call<&Listener::OnAny>(&second));
    event.CallBack(1);
    EXPECT_EQ(second.sum, 7);
}

TEST(Tools, SmallOnes) {
    EXPECT_EQ(Macro::MAKELONG(-1, 1), 131071);
    EXPECT_EQ(Macro::HIWORD(-65536), -1);
    EXPECT_EQ(KXTime_HMS(90061).m_Hour, 25);
    EXPECT_EQ(Vector3Ex::RotateY({1, 0, 0}, std::numbers::pi_v<float> / 2), (Vec3{0, 0, -1}));
    EXPECT_TRUE(Vector2Ex::IsIntersect({0, 0}, {1, 1}, {1, 1}, {2, 0}));
    EXPECT_TRUE(Vector2Ex::IsIntersect({0, 0}, {2, 0}, {1, 0}, {3, 0}));
    EXPECT_FALSE(Vector2Ex::IsIntersect({0, 0}, {2, 0}, {0, 1}, {2, 1}));
    EXPECT_EQ(EnumComparer<eChestType>::GetHashCode(eChestType::None), -1);
    std::string heard;
    Observable<int> score(3);
    const Observable<int>::Observer Hear{nullptr, "Hear", [&](int value) { heard += std::to_string(value); }};
    score.AddObserver(Hear, true);
    score.target = 4;
    score.Propagate();
    score.DelObserver(Hear);
    score.Propagate();
    EXPECT_EQ(heard, "34");
    PacketData::pd_ClubLeagueGroup club;
    club.club_name = "Owls";
    club.win_count = 1200;
    EXPECT_EQ(
        ObjectFormatter::FormatWith("{{{club_name}}} {win_count:n0} {club_name} {place}", &club, {{"place", "1st"}}),
        "{Owls} 1,200 Owls 1st");
    auto shared = std::make_shared<PacketData::pd_GetItemResult>();
    shared->add_goods = {std::make_shared<PacketData::pd_Goods>()};
    shared->result_goods = shared->add_goods;
    const auto copy = ObjectCopy::DeepClone(shared);
    EXPECT_EQ(copy->add_goods[0], copy->result_goods[0]);
    EXPECT_NE(copy->add_goods[0], shared->add_goods[0]);
}
