#pragma once
// The registry of the design tables: one of each class. TableOf<ClubLogoTable>() reads one; KXTableData.cpp lists them.
#include <typeindex>

#include "Script/Data/Tables/KXBaseData.h"
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Framework/Single.h"

class KXTableData : public KXBaseData {
public:
    KXTableData();
    ~KXTableData() override;

    template<class T> T* GetTable() const {  // none for a class that isn't registered; loads nothing
        static const size_t iPlace = PlaceOf(typeid(T));
        return iPlace < m_dicTables.size() ? static_cast<T*>(m_dicTables[iPlace].get()) : nullptr;
    }
    KXBaseTable* GetTable(std::string_view fileName) const;
    const auto& Tables() const { return m_dicTables; }

    void OnInitialize() override;
    void OnFinalize() override;
    KXLoadList GetLoadList(eSceneType scene) override;
    void Load(KXLoadData& data, const KXLoadStartCall& start, const KXLoadDoneCall& done) override;
    std::vector<KXBaseTable::Preparation> GetPreparations() const;  // of the tables that are read ahead

private:
    // In the order of loading; past the end for one that isn't registered.
    static size_t PlaceOf(std::type_index table);

    std::vector<std::unique_ptr<KXBaseTable>> m_dicTables;

public:
    // Not called by the game itself.
    bool LoadTables();  // all at once, for whoever shows no loading screen; false when one failed
};

// Loads a KXFileTable at its first use. Only while a game runs, and in the game's own thread.
template<class T> T& TableOf() {
    T* table = Single::TableData()->GetTable<T>();
    if (!table) throw std::logic_error(FullName(typeid(T)) + " is missing from the list in KXTableData.cpp");
    if constexpr (requires { table->CheckLoadTable(); }) table->CheckLoadTable();
    return *table;
}
