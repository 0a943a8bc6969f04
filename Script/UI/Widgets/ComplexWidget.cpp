#include "Script/UI/Widgets/ComplexWidget.h"

#include "Script/UI/Widgets/PlayerNickName.h"
#include "Script/UI/Widgets/WidgetLayoutGroup.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"

namespace {

struct Placeholder {
    size_t begin, end, entry;
};

std::optional<Placeholder> FirstPlaceholder(std::string_view text) {
    for (size_t open = text.find('{'); open != text.npos; open = text.find('{', open + 1)) {
        const size_t close = text.find_first_not_of("0123456789", open + 1);
        if (close == text.npos || text[close] != '}') continue;
        if (const auto entry = ReadInt(text.substr(open + 1, close - open - 1)))
            return Placeholder{open, close + 1, static_cast<size_t>(*entry)};
    }
    return std::nullopt;
}

}  // namespace

ComplexWidget::ComplexString::ComplexString(std::string_view flaggedName, bool own) : name(flaggedName), own(own) {
    const size_t bar = flaggedName.find('|');
    if (bar == flaggedName.npos) return;
    goldenPass = Lower(flaggedName.substr(0, bar)) == "true";
    name = flaggedName.substr(bar + 1);
}

template<class T> T& ComplexWidget::AddPiece(const T& pattern) {
    SceneObject* piece = Instantiate(pattern.Object(), &line->Object());
    piece->SetActive(true);
    return *piece->Get<T>();
}

void ComplexWidget::Set_Noti(std::string_view text, std::span<const ComplexString> entries) {
    for (SceneObject* old : std::vector(line->Object().Children())) {
        old->SetActive(false);
        Destroy(old);
    }
    line->Object().SetActive(!text.empty());
    while (!text.empty()) {
        const auto placeholder = FirstPlaceholder(text);
        const std::string_view words = text.substr(0, placeholder ? placeholder->begin : text.npos);
        if (!words.empty()) AddPiece(*textPiece).SetText(words);
        if (!placeholder) break;
        if (placeholder->entry < entries.size()) {
            const ComplexString& who = entries[placeholder->entry];
            AddPiece(*namePiece).Set(who.goldenPass, who.name, who.worldRank, who.own);
        }
        text.remove_prefix(placeholder->end);
    }
    line->m_repositionNow = true;
}

DESCRIBE(ComplexWidget)
