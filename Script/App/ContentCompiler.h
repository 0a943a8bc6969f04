#pragma once
#include <filesystem>

// Checks the game's content and writes its compiled tables. Tells each mistake with file, row and column; returns the
// program's exit code.
int CompileContent(const std::filesystem::path& content, const std::filesystem::path& output);
