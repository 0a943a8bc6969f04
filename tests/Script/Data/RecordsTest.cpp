#include "tests/Test.h"

#include "Script/Game.h"
#include "Script/Match/Action/DefenderRecords.h"
#include "Script/Match/Action/RunnerRecords.h"
#include "Script/Match/Engine/Rules/CatchInfo.h"
#include "Script/Match/Peer/PacketDataExtensions.h"
#include "Script/Records/Message.h"
#include "Script/Records/Play.h"
#include "engine/data/Bson.h"
#include "engine/data/Json.h"

namespace {

// Gives every plain value another one than it has, lists and maps one entry, and follows records inside.
enum class Members { All, Sent };
void Fill(const ValueType& type, void* value, Members which, int depth);

void FillFields(const TypeInfo& type, void* record, Members which, int depth = 0) {
    for (const Field& field : type.fields)
        if (which == Members::All || field.column) Fill(*field.type, field.At(record), which, depth);
}

void Fill(const ValueType& type, void* value, Members which, int depth) {
    switch (type.kind) {
    case Kind::Bool: *static_cast<bool*>(value) = !*static_cast<bool*>(value); break;
    case Kind::Int8:
    case Kind::UInt8: *static_cast<uint8_t*>(value) += 1; break;
    case Kind::Int16:
    case Kind::UInt16: *static_cast<uint16_t*>(value) += 2; break;
    case Kind::Int32:
    case Kind::UInt32: *static_cast<uint32_t*>(value) += 3; break;
    case Kind::Int64:
    case Kind::UInt64: *static_cast<uint64_t*>(value) += 1ull << 40; break;
    case Kind::Date:
    case Kind::Span: {  // whole seconds: messages cut dates to milliseconds
        auto* ticks = static_cast<int64_t*>(value);
        *ticks += (TimeSpan::PerSecond << 20) - *ticks % TimeSpan::PerSecond;
        break;
    }
    case Kind::Float:
    case Kind::Vec2:
    case Kind::Vec3:
    case Kind::Vec4:
    case Kind::Quat:
    case Kind::Color:
        for (size_t i = 0; i < type.size / sizeof(float); ++i)
            static_cast<float*>(value)[i] += static_cast<float>(i) + 0.5f;
        break;
    case Kind::Double: *static_cast<double*>(value) += 0.25; break;
    case Kind::Text: *static_cast<std::string*>(value) += "text"; break;
    case Kind::Enum: {
        auto* number = static_cast<int32_t*>(value);
        int32_t before = *number;
        for (const EnumRow& row : type.rows())
            if (row.value != before) *number = static_cast<int32_t>(row.value);
        break;
    }
    case Kind::List:
    case Kind::Map:
    case Kind::Optional: {
        if (type.item()->kind == Kind::Shared && depth >= 3) break;  // a list holds no missing record
        std::string text = "key";
        int64_t number = 7;
        const void* key = type.kind != Kind::Map           ? nullptr
                          : type.key()->kind == Kind::Text ? static_cast<void*>(&text)
                                                           : &number;
        Fill(*type.item(), type.append(value, key), which, depth);
        break;
    }
    case Kind::Record: FillFields(type.record(), value, which, depth); break;
    case Kind::Shared:
        if (type.record && type.record().make && depth < 3) {
            auto inner = type.record().make();
            FillFields(type.record(), inner.get(), which, depth + 1);
            ASSERT_TRUE(type.point(value, inner));
        }
        break;
    default: break;
    }
}

}  // namespace

// Every record that tables, messages and models share is described whole: a copy, a message with it in BSON and its
// JSON bring back all that it held.
TEST(Records, SurviveCopiesMessagesAndTexts) {
    TestGame game;
    std::vector<std::string> errors;
    ListenLog({nullptr, "errors", [&](const LogLine& line) {
                   if (line.level != Level::Plain) errors.push_back(line.text);
               }});
    int records = 0, columns = 0;
    for (const TypeInfo* type : AllTypes()) {
        if (!type->make) continue;
        SCOPED_TRACE(type->name);
        ++records;
        auto record = type->make(), copy = type->make(), untouched = type->make();
        ASSERT_EQ(TypeOf(*record), type);
        FillFields(*type, record.get(), Members::All);
        DeepCopyInto(*type, copy.get(), record.get());
        EXPECT_TRUE(SameFields(*type, record.get(), copy.get()));
        for (const Field& field : type->fields) {
            columns += field.column;
            EXPECT_EQ(type->FieldNamed(field.name), &field) << "stands twice: " << field.name;
        }
        if (!type->fields.empty()) EXPECT_FALSE(SameFields(*type, record.get(), untouched.get()));

        record = type->make();
        FillFields(*type, record.get(), Members::Sent);
        Network::TcpPacket sent;
        sent.Packet = record;
        const auto received = FromBson<Network::TcpPacket>(ToBson(sent));
        ASSERT_TRUE(received.Packet);
        ASSERT_EQ(TypeOf(*received.Packet), type);
        EXPECT_TRUE(SameFields(*type, record.get(), received.Packet.get()));
        copy = type->make();
        EXPECT_TRUE(FromJson(*type, copy.get(), ToJson(*type, record.get(), JsonForm::Record)));
        EXPECT_TRUE(SameFields(*type, record.get(), copy.get()));
    }
    EXPECT_EQ(errors, std::vector<std::string>());
    EXPECT_GT(records, 600);
    EXPECT_GT(columns, 2500);
}

TEST(Records, CutOrMutatedMessagesAreReadOrRefused) {
    Random dice(1);
    int messages = 0;
    for (const TypeInfo* type : AllTypes()) {
        if (!type->name.starts_with("Tcp.") || !type->make) continue;
        ++messages;
        Network::TcpPacket sent;
        sent.Packet = type->make();
        FillFields(*type, sent.Packet.get(), Members::Sent);
        const Bytes body = ToBson(sent);
        const auto anywhere = [&] { return static_cast<size_t>(dice.Below(static_cast<int>(body.size()))); };
        EXPECT_THROW(FromBson<Network::TcpPacket>(std::span(body).first(anywhere())), DataError);
        for (int i = 0; i < 10; ++i) {
            Bytes mutated = body;
            mutated[anywhere()] = static_cast<std::byte>(dice.Bits());
            try {
                FromBson<Network::TcpPacket>(mutated);
            } catch (const DataError&) {  // any other exception fails the test
            }
        }
    }
    EXPECT_GT(messages, 400);
}

TEST(Records, PlayStructuresCarryEveryFieldOfTheirRecords) {
    using namespace PacketData;
    TestGame game;
    const auto filled = []<class R>(R record) {
        FillFields(TypeOf<R>(), &record, Members::Sent);
        return record;
    };
    const auto survives = [](const auto& record) {
        return SameFields(record, *PacketDataExtensions::ToPacketData(PacketDataExtensions::ToData(record)));
    };
    EXPECT_TRUE(survives(filled(pd_CatchBallInfo())));

    auto throwing = filled(pd_ThrowActionInfo());
    EXPECT_EQ(PacketDataExtensions::ToData(throwing).m_eAim, eThrowAim::None);  // no member has that name
    throwing.m_eAim = "Relay";
    EXPECT_TRUE(survives(throwing));

    auto run = filled(pd_RunParam());
    run.eAimRun = "AdvanceToSafe", run.eRunType = "Fast", run.eStopType = "SlidingFeet";
    EXPECT_TRUE(survives(run));

    auto decision = filled(pd_CheckAIResultToCatchedAction());
    decision.eAimToThrow = "Tag", decision.eThrowMotion = "Idle_StandOfWithBall";
    EXPECT_TRUE(survives(decision));
}
