#pragma once
// The folders that the game knows.
#include "Script/Game.h"

struct KXPath {
    static std::string GetPathToAssets() { return Folder(eFolder::Content).string(); }
    static std::string GetPathToStreamingAssets() { return GetPathToAssets(); }
    static std::string GetPathToJson() { return GetPathToStreamingAssets() + "/JSons"; }
    static std::string GetPathToJson(std::string_view fileName) {
        return GetPathToJson() + "/" + std::string(fileName);
    }
    static std::string GetPathToPersistentDataPath() { return Folder(eFolder::Persistent).string(); }
};
