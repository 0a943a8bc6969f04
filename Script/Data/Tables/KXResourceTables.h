#pragma once
// Where each resource stands, and which ones a match wants at hand.
#include "Script/Data/Tables/KXBaseTable.h"

class KXResourceTable : public KXFileTable<KXResourceTable> {
public:
    KXResourceTable() : KXFileTable("Fix/ClientResources") {}
    void Read(KXTableFile& file);
    const std::string& GetResoucesPath(std::string_view name);  // of a bare file name; empty when unknown
    bool IsContain(std::string_view path) const;
    RowMap<std::string, std::string> m_Data;  // by file name in lower case
};

class KXPreLoadResourceTable : public KXFileTable<KXPreLoadResourceTable> {
public:
    KXPreLoadResourceTable() : KXFileTable("Fix/ClientPreLoadResourceTable") {}
    void Read(KXTableFile& file);
    const std::vector<std::string>& Data() { return *m_Data; }
    RowList<std::string> m_Data;  // in lower case
};
