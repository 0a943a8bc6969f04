#pragma once
// Files that the game's developers write and read.
#include "Script/Framework/MonoSingleton.h"

class KXFileKXT : public MonoSingleton<KXFileKXT> {
public:
    // In the documents folder. `overwrites` empties the file first, else they append. False when it can't be written.
    bool Write(std::string_view text, std::string_view fileName, bool overwrites);  // with a line end
    bool WriteToBytes(std::span<const std::byte> bytes, std::string_view fileName, bool overwrites);
    static std::string PathForDocumentsFile(std::string_view fileName);

    // Not called by the game itself.
    std::string Read(std::string_view fileName);  // a text of the loaded resources; empty when there is none
};

extern template class MonoSingleton<KXFileKXT>;
