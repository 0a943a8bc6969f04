#pragma once
// Where an actor or a ball stands for all match logic; the body only follows.
#include "Script/Game.h"

struct KXTransform {
    Vec3 m_vPos, m_vBeforePos;
    Vec3 m_vBaseLeadPos;  // where a runner stands with his usual lead
    Quat m_qRot;
    eEnterOrder m_eOrderID = eEnterOrder::NONE;

    void Initialize() {  // the lead position stays
        m_vPos = m_vBeforePos = {};
        m_qRot = {};
        m_eOrderID = eEnterOrder::NONE;
    }
    void CopyTo(const KXTransform& source) {  // from the source into this one
        Vec3 baseLeadPos = m_vBaseLeadPos;
        *this = source;
        m_vBaseLeadPos = baseLeadPos;
    }
    KXTransform DeepCopy() const {
        KXTransform copy;
        copy.CopyTo(*this);
        return copy;
    }
};
