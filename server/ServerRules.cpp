#include "server/ServerRules.h"

#include "engine/data/Mapping.h"
#include "engine/reflect/Describe.h"

DESCRIBE(Server::ServerRules)
DESCRIBE(Server::RuleRow)
DESCRIBE(Server::DailyCardRow)
DESCRIBE(Server::AdvertAmountRow)
DESCRIBE(Server::PiggyBankRow)
DESCRIBE(Server::DatedPackageRow)
DESCRIBE(Server::CharacterPackageRow)
DESCRIBE(Server::EventPackageRow)
DESCRIBE(Server::GiftRow)

namespace Server {
namespace {

ServerRules ReadRules(const std::vector<RuleRow>& rows) {
    const TypeInfo& type = TypeOf<ServerRules>();
    JsonValue values = JsonValue::Map();
    for (const RuleRow& row : rows) {
        if (!type.FieldNamed(row.Name)) throw DataError("ServerRules/Rules.tsv: there is no rule " + row.Name);
        values.Set(row.Name, JsonValue::Parse(row.Value));
    }
    for (const Field& field : type.fields)
        if (!values.Has(field.name)) throw DataError("ServerRules/Rules.tsv lacks the rule " + field.name);
    ServerRules rules;
    FromValue(type, &rules, values);
    return rules;
}

}  // namespace

void ServerRulesTable::Read(KXTableFile& file) {
    rules = ReadRules(file.Sheet<RuleRow>("Rules"));
    settings = file.Sheet<RuleRow>("Settings");
    dailyCards = file.Sheet<DailyCardRow>("DailyCards");
    shardItems = file.Sheet<PacketData::pd_ShopRefreshData>("ShardItems");
    advertAmounts = file.Sheet<AdvertAmountRow>("AdvertAmounts");
    piggyBanks = file.Sheet<PiggyBankRow>("PiggyBanks");
    datedPackages = file.Sheet<DatedPackageRow>("DatedPackages");
    characterPackages = file.Sheet<CharacterPackageRow>("CharacterPackages");
    eventPackages = file.Sheet<EventPackageRow>("EventPackages");
    gifts = file.Sheet<GiftRow>("Gifts");
}

}  // namespace Server
