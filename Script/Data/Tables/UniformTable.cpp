#include "Script/Data/Tables/UniformTable.h"

#include "Script/Records/ServerTime.h"

void UniformTable::Read(KXTableFile& file) { m_Data = file.Rows<StaticData::sd_UniformInfo>(); }

UniformTable::Uniforms UniformTable::Get_UniformInfoList(bool isAll) {
    const DateTime now = ServerTime();
    Uniforms list;
    for (const auto& row : m_Data)
        if (isAll || (row.UniformActivate && row.UniformStartTime <= now && now <= row.UniformEndTime))
            list.push_back(&row);
    return list;
}

const StaticData::sd_UniformInfo* UniformTable::Get_UniformInfo(int idn) {
    const auto* uniform = FindRow(m_Data, &StaticData::sd_UniformInfo::UniformIDN, idn);
    return uniform && !uniform->UniformActivate ? FindRow(m_Data, &StaticData::sd_UniformInfo::UniformIDN, 1) : uniform;
}

void UniformTable::Set_UniformInfoList(std::vector<StaticData::sd_UniformInfo> list) {
    m_listReplaced.push_back(std::exchange(m_Data, std::move(list)));
}
