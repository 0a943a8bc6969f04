#pragma once
// The sample sheets of the player card and the shared controls.

namespace engine {
class ScrollView;
}

// A scrolling grid of small cards, made from the card table from its start again and again.
engine::ScrollView& OpenCardCollection(int count);
