#pragma once
#include <string_view>

class TrackTicket;

// Writes a chain step's value ("x4") on its ticket's stub, or "FREE" for an empty one. The ticket is a UI/Events/Step.
void ShowValueOnStub(TrackTicket& ticket, std::string_view value);
