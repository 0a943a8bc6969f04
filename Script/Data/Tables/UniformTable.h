#pragma once
// The uniforms that an account can own and wear.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Appearance.h"

class UniformTable : public KXFileTable<UniformTable> {
public:
    using Uniforms = std::vector<const StaticData::sd_UniformInfo*>;

    UniformTable() : KXFileTable("ProfileUniform") {}
    void Read(KXTableFile& file);
    Uniforms Get_UniformInfoList(bool isAll);                                // all, or those on offer now
    const StaticData::sd_UniformInfo* Get_UniformInfo(int idn);              // uniform 1 in place of an inactive one
    void Set_UniformInfoList(std::vector<StaticData::sd_UniformInfo> list);  // from a server answer
    static std::string GetBigSpriteName(const StaticData::sd_UniformInfo& info) { return "b" + info.spriteName; }

    RowList<StaticData::sd_UniformInfo> m_Data;

private:
    std::vector<RowList<StaticData::sd_UniformInfo>> m_listReplaced;  // screens may still show their rows
};
