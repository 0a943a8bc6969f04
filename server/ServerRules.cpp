#include "server/ServerRules.h"

#include "engine/data/Mapping.h"
#include "engine/reflect/Describe.h"

DESCRIBE(Server::ServerRules)
DESCRIBE(Server::WorldRules)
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

template<class T> T ReadRules(KXTableFile& file, const char* sheet) {
    const TypeInfo& type = TypeOf<T>();
    JsonValue values = JsonValue::Map();
    for (const RuleRow& row : file.Sheet<RuleRow>(sheet)) {
        if (!type.FieldNamed(row.Name))
            throw DataError(Format("ServerRules/{0}.tsv: there is no rule {1}", sheet, row.Name));
        values.Set(row.Name, JsonValue::Parse(row.Value));
    }
    for (const Field& field : type.fields)
        if (!values.Has(field.name))
            throw DataError(Format("ServerRules/{0}.tsv lacks the rule {1}", sheet, field.name));
    T rules;
    FromValue(type, &rules, values);
    return rules;
}

}  // namespace

void ServerRulesTable::Read(KXTableFile& file) {
    rules = ReadRules<ServerRules>(file, "Rules");
    world = ReadRules<WorldRules>(file, "WorldRules");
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

const WorldRules& TheWorldRules() { return RuleSheets().world; }

}  // namespace Server
