#pragma once
// A card's special skill: icon, name and description.
#include "Script/Game.h"
#include "engine/ui/Control.h"

struct SkillData;
namespace engine {
class Label;
class TextureWidget;
}  // namespace engine
namespace StaticData {
struct sd_PlayerCard;
}

class PlayerCardInfo_SkillInfo : public Control {
public:
    Ref<TextureWidget> tex_skillicon;
    Ref<Label> label_toast_skillname, label_toast_skillinfo;  // a small card has no room for the second
    FIELDS_AFTER(Control, tex_skillicon, label_toast_skillname, label_toast_skillinfo)

    void Set(const StaticData::sd_PlayerCard& card);  // on an editor's board, with the text for his position
    void Set(int skillID);
    void SetSkillInfoText(std::string_view text);  // an empty one keeps the description

private:
    void ChangeSkillInfo(int cardUID);

    const SkillData* skilldata_1 = nullptr;
};
