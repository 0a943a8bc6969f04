#pragma once
// Walks over the players and bases of the running match. A mask holds 1 << position for each position to pass over.
#include <functional>

#include "Script/Framework/KXUtil.h"

class KXActionDefender;
class KXActionHitter;

namespace KXUtil {

int GetPassList(std::span<const int> iShiftNum);
void ForEachToDefender(const std::function<void(KXActionDefender*)>& pLambda, int iPassPos = 0);
void ForEachToRunner(const std::function<void(KXActionHitter*)>& pLambda);
void ForEachToBase321OfRunner(const std::function<bool(eBASE, KXActionHitter*)>& pLambda);  // false stops
eDirectionNine GetDirectionNineToPos(Vec4 vRect, Vec2 vPos);                                // left, bottom, right, top

}  // namespace KXUtil
