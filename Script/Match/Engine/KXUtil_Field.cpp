#include "Script/Match/Engine/KXUtil_Field.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"

int KXUtil::GetPassList(std::span<const int> iShiftNum) {
    uint32_t uMask = 0;
    for (int i : iShiftNum) uMask += 1u << (i & 31);
    return static_cast<int>(uMask);
}

void KXUtil::ForEachToDefender(const std::function<void(KXActionDefender*)>& pLambda, int iPassPos) {
    for (int i = static_cast<int>(eDefensePosition::PITCHER); i <= static_cast<int>(eDefensePosition::FIELDER_RIGHT);
         ++i) {
        if (iPassPos & 1 << i) continue;
        if (KXActionDefender* pAction = Single::Engine()->GetActionToDefender(static_cast<eDefensePosition>(i)))
            pLambda(pAction);
    }
}

void KXUtil::ForEachToRunner(const std::function<void(KXActionHitter*)>& pLambda) {
    for (eEnterOrder eRunner : Single::GameState()->GetRunnerInfo())  // a copy: what is called may change the list
        if (KXActionHitter* pAction = Single::Engine()->GetActionToAttacker(eRunner)) pLambda(pAction);
}

void KXUtil::ForEachToBase321OfRunner(const std::function<bool(eBASE, KXActionHitter*)>& pLambda) {
    for (eBASE eBaseID : {eBASE::BASE_HOME, eBASE::BASE_3, eBASE::BASE_2, eBASE::BASE_1}) {
        eEnterOrder eRunner = Single::GameState()->GetPlayerToMainSafeBase(eBaseID);
        if (eRunner == eEnterOrder::NONE) continue;
        KXActionHitter* pAction = Single::Engine()->GetActionToAttacker(eRunner);
        if (pAction && !pLambda(eBaseID, pAction)) return;
    }
}

eDirectionNine KXUtil::GetDirectionNineToPos(Vec4 vRect, Vec2 vPos) {
    float fWidth = (vRect.z - vRect.x) / 3, fHeight = (vRect.w - vRect.y) / 3;
    int iColumn = vPos.x < vRect.x + fWidth ? 0 : vPos.x < vRect.x + 2 * fWidth ? 1 : 2;
    int iRow = vPos.y < vRect.y + fHeight ? 2 : vPos.y < vRect.y + 2 * fHeight ? 1 : 0;
    return static_cast<eDirectionNine>(static_cast<int>(eDirectionNine::Top_Left) + iRow * 3 + iColumn);
}
