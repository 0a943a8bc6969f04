#pragma once
// The player's equipped emoji, and the two bubbles in which his own and the opponent's appear. It is a panel of the
// match, and a part of each result screen. An emoji travels as the number of its slot.
#include "Script/UI/InGame/IngameUI.h"

class EmojiCard;
class TalkBox;
class TalkBubble;

class KXUIInGame_PvPEmoji : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - PVPEmoji",
                                            .UIType = eUIType::Modeless};
    void OnClickEmoji(int slot);
    void SetEmoji(bool isMine, int index);

    void OpenSample() override;
    void OnEnable() override;
    void OnFrame() override;

    Ref<TalkBox> box;
    std::vector<Ref<SceneObject>> m_emojiSlot;
    Ref<TalkBubble> m_leftEmojiPos, m_rightEmojiPos;
    FIELDS(box, m_emojiSlot, m_leftEmojiPos, m_rightEmojiPos)
    METHODS(OnClickEmoji)

private:
    void FillSlots();

    int m_shownOwn = 0, m_shownOpponents = 0;  // how many each side had sent when the panel last looked
};
