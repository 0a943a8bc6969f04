#include "Script/Data/FileMgr/KXFileKXT.h"

#include <fstream>

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Framework/Single.h"
#include "engine/scene/Assets.h"

std::string KXFileKXT::PathForDocumentsFile(std::string_view strFileName) {
    return (Folder(eFolder::Persistent) / std::filesystem::path(strFileName).filename()).string();
}
bool KXFileKXT::WriteToBytes(std::span<const std::byte> pWriteBuff, std::string_view strFileName, bool bNewWrite) {
    std::ofstream file(PathForDocumentsFile(strFileName),
                       std::ios::binary | (bNewWrite ? std::ios::trunc : std::ios::app));
    file.write(reinterpret_cast<const char*>(pWriteBuff.data()), static_cast<std::streamsize>(pWriteBuff.size()));
    file.close();
    if (!file) LogError(PathForDocumentsFile(strFileName) + " can't be written");
    return static_cast<bool>(file);
}
bool KXFileKXT::Write(std::string_view strWriteBuff, std::string_view strFileName, bool bNewWrite) {
    return WriteToBytes(AsBytes(std::string(strWriteBuff) + "\n"), strFileName, bNewWrite);
}
std::string KXFileKXT::Read(std::string_view strFileName) {
    const auto pText = Single::ResourceData()->GetTextAsset(strFileName);
    return pText ? pText->text : "";
}

template class MonoSingleton<KXFileKXT>;
