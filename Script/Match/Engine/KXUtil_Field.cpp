#include "Script/Match/Engine/KXUtil_Field.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"

int KXUtil::GetPassList(std::span<const int> positions) {
    uint32_t mask = 0;
    for (int i : positions) mask += 1u << (i & 31);
    return static_cast<int>(mask);
}

void KXUtil::ForEachToDefender(const std::function<void(KXActionDefender*)>& visit, int passMask) {
    for (int i = static_cast<int>(eDefensePosition::PITCHER); i <= static_cast<int>(eDefensePosition::FIELDER_RIGHT);
         ++i) {
        if (passMask & 1 << i) continue;
        if (KXActionDefender* action = Single::Engine()->GetActionToDefender(static_cast<eDefensePosition>(i)))
            visit(action);
    }
}

void KXUtil::ForEachToRunner(const std::function<void(KXActionHitter*)>& visit) {
    for (eEnterOrder runnerID : Single::GameState()->GetRunnerInfo())  // a copy: what is called may change the list
        if (KXActionHitter* action = Single::Engine()->GetActionToAttacker(runnerID)) visit(action);
}

void KXUtil::ForEachToBase321OfRunner(const std::function<bool(eBASE, KXActionHitter*)>& visit) {
    for (eBASE baseID : {eBASE::BASE_HOME, eBASE::BASE_3, eBASE::BASE_2, eBASE::BASE_1}) {
        eEnterOrder runnerID = Single::GameState()->GetPlayerToMainSafeBase(baseID);
        if (runnerID == eEnterOrder::NONE) continue;
        KXActionHitter* action = Single::Engine()->GetActionToAttacker(runnerID);
        if (action && !visit(baseID, action)) return;
    }
}

eDirectionNine KXUtil::GetDirectionNineToPos(Vec4 rect, Vec2 pos) {
    float width = (rect.z - rect.x) / 3, height = (rect.w - rect.y) / 3;
    int column = pos.x < rect.x + width ? 0 : pos.x < rect.x + 2 * width ? 1 : 2;
    int row = pos.y < rect.y + height ? 2 : pos.y < rect.y + 2 * height ? 1 : 0;
    return static_cast<eDirectionNine>(static_cast<int>(eDirectionNine::Top_Left) + row * 3 + column);
}
