#include "Script/ClientGameData/Spare/KXTeamOrderSave.h"

#include "Script/Data/FileMgr/Spare/KXKeyValueFile.h"
#include "engine/data/Bson.h"
#include "engine/reflect/Describe.h"

DESCRIBE(KXTeamOrderSave::SavedLineup)

namespace {

KXKeyValueFile::KeyPath KeyOf(KXTeamOrderSave::eSlot slot) {
    return {Format("Magic432/Magic691/Lineup/Slot{0}", static_cast<int>(slot))};
}

}  // namespace

bool KXTeamOrderSave::Save(eSlot slot, const SavedLineup& lineup) {
    return KXKeyValueFile::WriteBytes(ToBson(lineup), KeyOf(slot));
}

std::optional<KXTeamOrderSave::SavedLineup> KXTeamOrderSave::Load(eSlot slot) {
    const std::optional<Bytes> bytes = Exists(slot) ? KXKeyValueFile::ReadBytes(KeyOf(slot)) : std::nullopt;
    if (!bytes) return {};
    try {
        return FromBson<SavedLineup>(*bytes);
    } catch (const DataError& error) {
        LogWarning(Format("The saved line-up {0} can't be read: {1}", static_cast<int>(slot), error.what()));
        return {};
    }
}

bool KXTeamOrderSave::Exists(eSlot slot) { return KXKeyValueFile::ExistsKey(KeyOf(slot)); }
bool KXTeamOrderSave::Delete(eSlot slot) { return KXKeyValueFile::Delete(KeyOf(slot)); }
