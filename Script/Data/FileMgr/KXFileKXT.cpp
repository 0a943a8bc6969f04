#include "Script/Data/FileMgr/KXFileKXT.h"

#include <fstream>

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Framework/Single.h"
#include "engine/scene/Assets.h"

std::string KXFileKXT::PathForDocumentsFile(std::string_view fileName) {
    return (Folder(eFolder::Persistent) / std::filesystem::path(fileName).filename()).string();
}
bool KXFileKXT::WriteToBytes(std::span<const std::byte> bytes, std::string_view fileName, bool overwrites) {
    std::ofstream file(PathForDocumentsFile(fileName),
                       std::ios::binary | (overwrites ? std::ios::trunc : std::ios::app));
    file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    file.close();
    if (!file) LogError(PathForDocumentsFile(fileName) + " can't be written");
    return static_cast<bool>(file);
}
bool KXFileKXT::Write(std::string_view text, std::string_view fileName, bool overwrites) {
    return WriteToBytes(AsBytes(std::string(text) + "\n"), fileName, overwrites);
}
std::string KXFileKXT::Read(std::string_view fileName) {
    const auto text = Single::ResourceData()->GetTextAsset(fileName);
    return text ? text->text : "";
}

template class MonoSingleton<KXFileKXT>;
