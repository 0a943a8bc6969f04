#pragma once
// Files that the game's developers write and read, and the folders that the game knows.
#include "Script/Framework/MonoSingleton.h"

class KXFileKXT : public MonoSingleton<KXFileKXT> {
public:
    // In the documents folder. bNewWrite empties the file first, else they append. False when it can't be written.
    bool Write(std::string_view strWriteBuff, std::string_view strFileName, bool bNewWrite);  // with a line end
    bool WriteToBytes(std::span<const std::byte> pWriteBuff, std::string_view strFileName, bool bNewWrite);
    std::string Read(std::string_view strFileName);  // a text of the loaded resources; empty when there is none
    static std::string PathForDocumentsFile(std::string_view strFileName);
};

struct KXPath {
    static std::string GetPathToAssets() { return Folder(eFolder::Content).string(); }
    static std::string GetPathToStreamingAssets() { return GetPathToAssets(); }
    static std::string GetPathToJson() { return GetPathToStreamingAssets() + "/JSons"; }
    static std::string GetPathToJson(std::string_view strFileName) {
        return GetPathToJson() + "/" + std::string(strFileName);
    }

    // Not called by the game itself.
    static std::string GetPathToPersistentDataPath() { return Folder(eFolder::Persistent).string(); }
};

extern template class MonoSingleton<KXFileKXT>;
