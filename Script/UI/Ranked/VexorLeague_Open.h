#pragma once
// The notice before a beta season: who may take part, and when it starts. It closes by itself at the start.
#include "Script/UI/Framework/BaseUI.h"

namespace engine {
class Label;
}

class VexorLeague_Open : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/VexorLeague/VexorLeague_OpenPopup", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void OnClickClose() { Hide(); }
    void Focus(bool isNew) override;

    Ref<Label> m_MessageLabel;
    FIELDS(m_MessageLabel)
    METHODS(OnClickClose)

private:
    Routine<> CountDown();
};
