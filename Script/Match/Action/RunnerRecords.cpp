/*
 * Resets a runner's base record, and stamps each recorded safe with the engine's tick while an
 * engine is living.
 */
#include "Script/Match/Action/RunnerRecords.h"

#include "Script/Match/Engine/KXGameEngineKXT.h"

void BaseInfo::Initialize() {
    m_eSafeBase = eBASE::BASE_NONE;
    m_eMainSafe = eBASE::BASE_HOME;
    m_iDeviationTic = 0;
}

void BaseInfo::m_eSafe(eBASE base) {
    m_eSafeBase = base;
    if (const KXGameEngineKXT* engine = KXGameEngineKXT::Living()) m_lSafeOfEngineTic = engine->m_lFixedUpdateCount;
}
