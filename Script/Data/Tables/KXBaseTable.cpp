#include "Script/Data/Tables/KXBaseTable.h"

#include "Script/Data/KFS/KFSReader.h"
#include "Script/Data/Tables/KXJson.h"

// ---- the forms of a table

std::optional<bool> KXBaseTable::LoadJson(std::string_view fileName) {
    if (!LoadJsonTable(nullptr, {})) return {};
    KXJson document(fileName);
    if (!document.CheckJson()) return false;
    Initialize();
    return LoadJsonTable(&document, fileName);
}

std::optional<bool> KXBaseTable::LoadBytes(std::string_view fileName) {
    if (!LoadBytesTable(nullptr)) return {};
    KXBytes asset(fileName);
    if (!asset.CheckBytes()) return {};
    Initialize();
    const Bytes bytes = asset.GetBytes();
    return LoadBytesTable(&bytes);
}

std::optional<bool> KXBaseTable::LoadKFS(std::string_view) {
    Initialize();
    return LoadKFSTable();
}

Vec4 KXBaseTable::GetVectorToJson(const JsonValue& node) {
    const auto at = [&](int index) { return static_cast<float>(node[index].Number()); };
    return {at(0), at(1), at(2), at(3)};
}

// ---- table files

KXTableFile::KXTableFile(const Content& content, std::string_view name) : m_strName(name) {
    const std::string path = "KFS/" + m_strName + ".kfs";
    auto bytes = content.Read(path);
    if (!bytes) throw std::runtime_error("[KFS] Load Failed " + path + " in Resources");
    try {
        m_pReader = std::make_unique<KFS::KFSReader>(m_strName, std::move(*bytes));
    } catch (const std::exception& e) {
        Fail(e.what());
    }
    for (const KFS::KFSTable& sheet : m_pReader->Tables)
        m_listSheets.push_back({sheet.Name, static_cast<size_t>(sheet.RowCount), false});
}
KXTableFile::~KXTableFile() = default;

void KXTableFile::Fill(size_t sheetIndex, const TypeInfo& type, std::span<void* const> rows) {
    m_listSheets[sheetIndex].bAsked = true;
    try {
        KFS::KFSSerializer(m_pReader->Tables[sheetIndex], type, true).Deserialize(rows);
    } catch (const std::exception& e) {
        Fail(e.what());
    }
}

void KXTableFile::Drop(std::initializer_list<std::string_view> sheets) {
    for (SheetInfo& sheet : m_listSheets)
        if (std::find(sheets.begin(), sheets.end(), sheet.strName) != sheets.end()) sheet.bAsked = true;
}

void KXTableFile::CheckSheets() const {
    for (const SheetInfo& sheet : m_listSheets)
        if (!sheet.bAsked) Fail("Can't find type : " + sheet.strName);
}

void KXTableFile::Fail(std::string_view why) const {
    throw std::runtime_error("[KFS] " + std::string(why) + " in " + m_strName);
}
