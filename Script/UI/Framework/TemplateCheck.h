#pragma once
// Finds the mistakes in templates and scenes, for the content compiler. Beyond what the engine finds while it reads and
// builds them: sprites, icons and text keys that don't exist, handles of screens that nothing binds, and screen classes
// whose path leads to no template of theirs.
#include <string>
#include <vector>

// Of the running game's content. Each begins with its file and line.
std::vector<std::string> TemplateMistakes();
