#pragma once
// The digests that the game's bytes resources are expected to have.
#include "Script/Game.h"

struct CheckSumData {
    CheckSumData();
    static CheckSumData& Instance();

    void Init();
    static bool& CheckEnable();  // the login answer can turn the check off for the rest of the run
    // Of the text without white space at its ends and with plain line ends; empty for no bytes.
    static std::string CalculateSHA256Checksum(const Bytes& data);
    static bool VerifyChecksum(std::string_view fileName);  // true too when there is nothing to compare

    bool bEnable = true;
    OrderedMap<std::string, std::string> FileChecksums;
};
