#include "Script/UI/Controls/Control_Base.h"

#include "Script/Data/Objects/KXObjectPoolKXT.h"
#include "engine/ui/Widget.h"

Control_Base* Control_Base::Take(std::string_view poolKey, std::string_view path, SceneObject* parent) {
    KXObjectPoolKXT* pool = KXObjectPoolKXT::Instance();
    if (!pool) return nullptr;
    pool->SetResource(poolKey, path);
    const SceneObject* object = pool->GetObject(poolKey, parent);
    Control_Base* control = object ? object->Get<Control_Base>() : nullptr;
    if (!control) return nullptr;
    control->m_poolKey = poolKey;
    control->m_path = path;
    if (auto* widget = object->Get<Widget>()) widget->Stretch();  // a new one was measured under the pool
    return control;
}

Control_Base* Control_Base::Copy() { return m_poolKey.empty() ? nullptr : Take(m_poolKey, m_path, Object().Parent()); }

void Control_Base::ReturnPool() {
    if (m_poolKey.empty() || KXObjectPoolKXT::IsNull()) return Object().SetActive(false);
    KXObjectPoolKXT::Instance()->RemoveObject(m_poolKey, &Object(), true);
}

DESCRIBE(Control_Base)
