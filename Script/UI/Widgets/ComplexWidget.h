#pragma once
// A line of text with players' names in it, each with its marks: the notices of a club.
#include "engine/ui/Control.h"

#include <span>

class PlayerNickName;
class WidgetLayoutGroup;
namespace engine {
class Label;
}

class ComplexWidget : public engine::Control {
public:
    struct ComplexString {
        ComplexString(std::string name, bool goldenPass, int worldRank, bool own)
            : name(std::move(name)), goldenPass(goldenPass), worldRank(worldRank), own(own) {}
        ComplexString(std::string_view flaggedName, bool own);  // "True|Ida", or the bare name

        std::string name;
        bool goldenPass = false;
        int worldRank = 0;
        bool own = false;
    };

    Ref<engine::Label> textPiece;  // the hidden patterns of the pieces
    Ref<PlayerNickName> namePiece;
    Ref<WidgetLayoutGroup> line;
    FIELDS_AFTER(engine::Control, textPiece, namePiece, line)

    // {0}, {1}, ... in the text stand for the entries.
    void Set_Noti(std::string_view text, std::span<const ComplexString> entries);

private:
    template<class T> T& AddPiece(const T& pattern);
};
