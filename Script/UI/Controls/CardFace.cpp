#include "Script/UI/Controls/CardFace.h"

#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

SceneObject& CardFace::Mark(eCardMark mark) {
    const auto [entry, isNew] = m_made.try_emplace(mark);
    if (!isNew) return *entry->second;
    SceneObject& made = *Instantiate(Load<Template>(Format("{0}/{1}", marks, mark)), &Object());
    made.SetActive(false);
    if (const auto above = std::next(entry); above != m_made.end()) made.SetSibling(above->second->Sibling());
    for (Widget* widget : made.AllDown<Widget>(true)) widget->depth = m_photo->depth;
    entry->second = &made;
    return made;
}

SceneObject* CardFace::Shown(eCardMark mark) const {
    const auto made = m_made.find(mark);
    return made != m_made.end() && made->second->ActiveSelf() ? made->second.Get() : nullptr;
}

SceneObject* CardFace::Show(eCardMark mark, bool shown) {
    if (shown || m_made.contains(mark)) Mark(mark).SetActive(shown);
    return Shown(mark);
}

void CardFace::HideMarks() {
    for (const auto& [mark, object] : m_made) object->SetActive(false);
}

DESCRIBE(CardFace)
