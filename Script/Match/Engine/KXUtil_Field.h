#pragma once
// Walks over the players and bases of the running match. A mask holds 1 << position for each position to pass over.
#include <functional>

#include "Script/Framework/KXUtil.h"

class KXActionDefender;
class KXActionHitter;

namespace KXUtil {

int GetPassList(std::span<const int> positions);
void ForEachToDefender(const std::function<void(KXActionDefender*)>& visit, int passMask = 0);
void ForEachToRunner(const std::function<void(KXActionHitter*)>& visit);
void ForEachToBase321OfRunner(const std::function<bool(eBASE, KXActionHitter*)>& visit);  // home first; false stops
eDirectionNine GetDirectionNineToPos(Vec4 rect, Vec2 pos);                                // left, bottom, right, top

}  // namespace KXUtil
