/*
 * Checks the bytes that messages become, from the inside out: bodies in BSON, the cipher around
 * them, and the frames that carry both. Expected bytes are written out where the layout must not
 * change; elsewhere a value is written, read back and compared. Malformed input has to end in an
 * exception, not in a half-read message.
 */
#include "Script/Network/Encryptor.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Network/Spare/Random.h"
#include "Script/Network/TcpFrame.h"
#include "Script/Records/Account.h"
#include "engine/data/Bson.h"
#include "tests/Test.h"

using namespace Network;

namespace {
Bytes BodyOf(std::string_view json) { return ValueToBson(JsonValue::Parse(json)); }
}  // namespace

TEST(Frames, HaveTheirLayoutOnTheWire) {
    // The bytes of this index all differ, so the expected header shows their order: lowest first,
    // filled up to eight bytes.
    const TcpPacketGroupInfo club{ETcpGroup::Club, 0x0102030405};
    const std::string clubHeader("\2\5\4\3\2\1\0\0\0", 9);
    const std::pair<TcpPacketContainer, std::string> cases[] = {
        {TcpPacketContainer(std::make_shared<TcpAck>(), 7), "\4"},
        {TcpPacketContainer(std::make_shared<TcpGroupC2S>(), 7, club), "\5" + clubHeader},
        {TcpPacketContainer(std::make_shared<TcpGroupC2C>(), 7, club), "\6" + clubHeader}};
    for (const auto& [container, header] : cases) {
        const Bytes body = PacketUtil::WritePacket(container.Packet, BodyForm::Plain);
        // One byte holds the length here, so the bodies of these messages have to stay below 256
        // bytes.
        const std::string length{static_cast<char>(body.size()), 0, 0, 0};
        const Bytes frame = TcpFrame::Write(container, BodyForm::Plain);
        EXPECT_EQ(AsText(frame), header + length + std::string(AsText(body)));
        // Size gives 0 while the length field is incomplete. With its fourth byte it gives the
        // size of the whole frame, before any of the body has come.
        EXPECT_EQ(TcpFrame::Size(std::span(frame).first(header.size() + 3)), 0u);
        EXPECT_EQ(TcpFrame::Size(std::span(frame).first(header.size() + 4)), frame.size());
        EXPECT_EQ(TcpFrame::Read(frame, BodyForm::Plain).GroupInfo, container.GroupInfo);
        const Bytes enciphered = TcpFrame::Write(container, BodyForm::Enciphered);
        // The cipher puts two bytes of its own on each body.
        EXPECT_EQ(enciphered.size(), frame.size() + 2);
        EXPECT_EQ(TcpFrame::Read(enciphered, BodyForm::Enciphered).Packet.C2S_ID, 7);
    }
    EXPECT_THROW(TcpFrame::Size(AsBytes("\7")), DataError);
    EXPECT_THROW(TcpFrame::Size(AsBytes("\4\xff\xff\xff\xff")), DataError);
}

TEST(Bodies, AreRefusedWhole) {
    // A fault anywhere, even a null inside a list, refuses the whole message.
    for (const char* json :
         {R"({"C2S_ID":1})", R"({"Packet":{"$type":"Tcp.Nobody"}})", R"({"Packet":{"$type":"ServerInfo"}})",
          R"({"Packet":{"$type":"Tcp.Session.Game.WeeklyShopGetAck","weekly_shop_infos":[null]}})",
          R"({"Packet":{"$type":"Tcp.Session.Common.Disconnect","type":"Never"}})"})
        EXPECT_THROW(PacketUtil::ReadPacket(BodyOf(json), BodyForm::Plain), DataError) << json;

    JsonValue flood;
    // The list is well-formed but has too many entries to be accepted.
    flood.Set("list", std::vector<JsonValue>(300'000));
    EXPECT_THROW(BsonToValue(ValueToBson(flood)), DataError);

    Tcp::Session::Game::WeeklyShopGetAck holed;
    // The empty entry that reading refuses is refused in writing too.
    holed.weekly_shop_infos.emplace_back();
    EXPECT_THROW(ToBson(holed), DataError);
}

TEST(Bodies, TellEmptyFromAbsentAndFlagsFromNumbers) {
    using namespace Tcp::Session::Game;
    EmojiSet noEmojis;
    // Creates the list without filling it: present and empty, which must come out as [] and not be
    // left out like an unset field.
    noEmojis.equip_emoji.emplace();
    PurchaseIAPItem report;
    report.store_id = "";
    Tcp::PVP::C2C_HardCatch draws;
    // Flags have to stay true and false, not turn into 1 and 0, and the numeric key becomes text.
    draws.dicHardCatch.Set(5, {true, false});
    const std::pair<const Record*, std::string_view> cases[] = {
        {&noEmojis, R"({"equip_emoji":[]})"},
        {&report, R"({"store_id":""})"},
        {&draws, R"({"dicHardCatch":{"5":[true,false]}})"},
    };
    for (const auto& [message, json] : cases) {
        EXPECT_EQ(BsonToValue(ToBson(*message)).Json(), json);
        EXPECT_EQ(PacketUtil::ToJson(*message), json);
    }
}

TEST(Cipher, RestoresBodiesOfEveryLength) {
    // Fixed values make the output repeatable, so it can be compared byte by byte.
    const Encryptor known(0x0807060504030201, 0x1234, 5);
    EXPECT_EQ(AsText(known.Encrypt(Bytes(9))), "\x35\x10\x0c\x0d\x0e\x0f\x10\x11\x12\x13\x0c");
    // With the two added bytes, 253, 254 and 255 become 255, 256 and 257, on both sides of what a
    // single byte can count.
    for (size_t size : {0, 1, 253, 254, 255}) {
        const Bytes plain(size, std::byte{0xa5});
        Bytes enciphered = Encryptor().Encrypt(plain);
        // Separate default objects understand each other, so they start from the same key.
        EXPECT_EQ(Encryptor().Decrypt(enciphered), plain);
        EXPECT_TRUE(Encryptor().DecryptHeader(enciphered));
    }
    // One byte is less than the two that even an empty body has once enciphered.
    EXPECT_THROW(Encryptor().Decrypt(Bytes(1)), std::invalid_argument);

    Encryptor stepped = known;
    // After a step of the key, a header made with the earlier key is no longer accepted.
    stepped.NextKey();
    Bytes stale = known.Encrypt({});
    EXPECT_FALSE(stepped.DecryptHeader(stale));

    Network::Random dice(42);
    std::set<int64_t> seen;
    // The upper bound of the int64_t range is included, so 2 has to turn up as well.
    for (int i = 0; i < 100; ++i) seen.insert(dice.NextRange(int64_t{-1}, int64_t{2}));
    EXPECT_EQ(seen, (std::set<int64_t>{-1, 0, 1, 2}));
}
