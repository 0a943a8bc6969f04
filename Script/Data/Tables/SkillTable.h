#pragma once
// Every skill that a card can carry: when it applies, what it adds, and the object that does what numbers can't.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Play.h"

class SkillTable : public KXFileTable<SkillTable> {
public:
    using Skills = OrderedMap<int, SkillData>;  // by SkillID

    SkillTable() : KXFileTable("PlayerSkill") {}
    void Read(KXTableFile& file);
    std::optional<bool> LoadKFSTable() override;

    const SkillData* Get_SkillData(int key) {  // or none
        return m_Data->Find(key);
    }
    const Skills& GetTableDictionary() { return *m_Data; }
    static void SetSpecialData(SkillData& data);  // numbers from its texts
    static void SetSkill(SkillData& data);        // its object; none for most conditions

    // What makes the objects. The match, which has their classes, sets it before main begins.
    using Maker = std::shared_ptr<KXSkill> (*)(eSkillCondition condition);
    static bool SetMaker(Maker maker);

    TableRows<Skills> m_Data;  // the game's own: the objects keep what happens in its match
};
