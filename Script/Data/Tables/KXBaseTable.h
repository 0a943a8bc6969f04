#pragma once
// Base of the design tables. A table with a file of its own says what it takes from it; all else is done here:
//
//   class MentalInfoTable : public KXFileTable<MentalInfoTable> {
//       MentalInfoTable() : KXFileTable("Mental") {}
//       void Read(KXTableFile& file) { m_Data = file.Rows<StaticData::sd_MentalInfo>(); }
//       TableRows<std::vector<StaticData::sd_MentalInfo>> m_Data;
//   };
//
// A file is read once for all running games of one content, and its rows never change: games hold the same ones. What a
// server answer replaces is the game's own. Rows stay where they are as long as the game runs.
#include "Script/Game.h"

#include "engine/data/Json.h"

class KXJson;
namespace KFS {
class KFSReader;
}

class KXBaseTable {
public:
    explicit KXBaseTable(std::string_view fileName = {}) : m_strFileName(fileName) {}
    virtual ~KXBaseTable() = default;

    virtual void Initialize() = 0;         // empties the table before a load
    virtual bool IsLoadTable() const = 0;  // whether it holds its data

    // The loaders answer true (loaded), false (tried and failed) or nothing (the table doesn't load that way). Json and
    // bytes are probed with none first.
    virtual std::optional<bool> LoadJsonTable(const KXJson*, std::string_view) { return {}; }
    virtual Bytes GetBytesTable() { return {}; }
    virtual std::optional<bool> LoadBytesTable(const Bytes*) { return {}; }
    virtual std::optional<bool> LoadKFSTable() { return {}; }  // throws when the file is missing or damaged

    std::optional<bool> LoadJson(std::string_view fileName);
    std::optional<bool> LoadBytes(std::string_view fileName);
    std::optional<bool> LoadKFS(std::string_view = {});  // reads the table again

    // Reads the file ahead on any thread, so that LoadKFSTable finds it read. None: the table has no file.
    using Preparation = void (*)(const Content& content);
    virtual Preparation GetPreparation() const { return nullptr; }

    std::string m_strFileName;

protected:
    KXBaseTable(const KXBaseTable&) = default;
    KXBaseTable& operator=(const KXBaseTable&) = default;

public:
    // Not called by the game itself. What is missing reads as nothing.
    template<class T> static T GetToJson(const JsonValue& node, std::string_view key) {  // text, number or flag
        if constexpr (std::is_same_v<T, std::string>) return node[key].Text();
        else return static_cast<T>(node[key].Number());
    }
    static Vec4 GetVectorToJson(const JsonValue& node);  // a list of up to four numbers
};

// Rows that all running games of one content share. Reads like the container.
template<class C> class TableRows {
public:
    TableRows() : m_pRows(Nothing()) {}
    TableRows(C rows) : m_pRows(std::make_shared<const C>(std::move(rows))) {}
    const C& operator*() const { return *m_pRows; }
    const C* operator->() const { return m_pRows.get(); }
    auto begin() const { return m_pRows->begin(); }
    auto end() const { return m_pRows->end(); }

private:
    static const std::shared_ptr<const C>& Nothing() {
        static const auto pNothing = std::make_shared<const C>();
        return pNothing;
    }
    std::shared_ptr<const C> m_pRows;
};
template<class R> using RowList = TableRows<std::vector<R>>;
template<class K, class R> using RowMap = TableRows<OrderedMap<K, R>>;

// The first row, in file order, whose field holds the value; or none.
template<class R, class F, class V> const R* FindRow(const RowList<R>& rows, F R::*field, const V& value) {
    for (const R& row : rows)
        if (row.*field == value) return &row;
    return nullptr;
}

// An open table file. A sheet that the table doesn't ask for fails the load, and so do missing columns.
class KXTableFile {
public:
    KXTableFile(const Content& content, std::string_view name);
    ~KXTableFile();

    template<class R> std::vector<R> Rows() {  // of all sheets, one after the other
        std::vector<R> rows;
        for (size_t i = 0; i < m_listSheets.size(); ++i) Append(i, rows);
        return rows;
    }
    template<class R> std::vector<R> Sheet(std::string_view sheet) {  // of one; none when the file hasn't got it
        std::vector<R> rows;
        for (size_t i = 0; i < m_listSheets.size(); ++i)
            if (m_listSheets[i].strName == sheet) Append(i, rows);
        return rows;
    }
    template<class R> std::vector<R> Sheet(size_t sheetIndex) {  // by its place in the file
        std::vector<R> rows;
        if (sheetIndex < m_listSheets.size()) Append(sheetIndex, rows);
        return rows;
    }
    void Drop(std::initializer_list<std::string_view> sheets);  // known, but not read by the game
    size_t SheetCount() const { return m_listSheets.size(); }
    const std::string& SheetName(size_t sheetIndex) const { return m_listSheets[sheetIndex].strName; }
    void CheckSheets() const;

private:
    struct SheetInfo {
        std::string strName;
        size_t iRows;
        bool bAsked;
    };
    template<class R> void Append(size_t sheetIndex, std::vector<R>& rows) {
        size_t first = rows.size();
        rows.resize(first + m_listSheets[sheetIndex].iRows);
        std::vector<void*> targets;
        targets.reserve(rows.size() - first);
        for (size_t i = first; i < rows.size(); ++i) targets.push_back(&rows[i]);
        Fill(sheetIndex, TypeOf<R>(), targets);
    }
    void Fill(size_t sheetIndex, const TypeInfo& type, std::span<void* const> rows);
    [[noreturn]] void Fail(std::string_view why) const;

    std::string m_strName;
    std::unique_ptr<KFS::KFSReader> m_pReader;
    std::vector<SheetInfo> m_listSheets;
};

// Rows by a key. A repeated key fails the load.
template<class K, class R> OrderedMap<K, R> RowsByKey(std::vector<R> rows, K R::*key) {
    OrderedMap<K, R> map;
    for (R& row : rows) {
        K value = row.*key;
        if (!map.Add(value, std::move(row))) throw std::runtime_error(Format("The key {0} stands twice", value));
    }
    return map;
}

template<class T> class KXFileTable : public KXBaseTable {
public:
    using KXBaseTable::KXBaseTable;

    void Initialize() override { Self() = T(); }
    bool IsLoadTable() const override { return m_bLoaded; }
    std::optional<bool> LoadKFSTable() override {
        Self() = *Shared(Runtime::Current().GetContent());
        return true;
    }
    Preparation GetPreparation() const override {
        return [](const Content& content) { Shared(content); };
    }

    // For TableOf. A file that can't be read is reported once and leaves the table empty.
    void CheckLoadTable() {
        if (m_bLoaded || m_bFailed) return;
        try {
            LoadKFSTable();
        } catch (const std::exception& e) {
            m_bFailed = true;
            LogError(e.what());
        }
    }

private:
    T& Self() { return static_cast<T&>(*this); }
    static std::shared_ptr<const T> Shared(const Content& content) {
        return content.Share<T>("Table", [&content] {
            auto table = std::make_shared<T>();
            KXTableFile file(content, table->m_strFileName);
            table->Read(file);
            file.CheckSheets();
            table->m_bLoaded = true;
            return table;
        });
    }
    bool m_bLoaded = false, m_bFailed = false;
};
