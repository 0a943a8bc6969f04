#pragma once
// What the two emoji screens share: the equipped emojis beside all others. An owned one is lifted and then takes the
// slot that is tapped. The choice goes to the server when the screen closes; the account keeps it once that has agreed.
#include "Script/UI/Framework/BaseUI.h"

class EmojiCard;

class EmojiScreen : public BaseUI {
public:
    void Set();
    void OnCancelReplace();

    void OutFocus(bool isHide) override;

    std::vector<Ref<EmojiCard>> m_lstEquipEmojiCard;
    Ref<SceneObject> m_collection, m_replaceObj;  // the second shows in place of the first while a card is lifted
    Ref<EmojiCard> m_lifted;
    FIELDS(m_lstEquipEmojiCard, m_collection, m_replaceObj, m_lifted)
    METHODS(OnCancelReplace)

protected:
    static bool IsOwned(int id);
    // Sorts the emojis that are not equipped, gives each a card and has it filled.
    virtual void ShowCollection(std::vector<int> ids) = 0;
    virtual void OnEmojiCardClick(EmojiCard& card);
    virtual void OnEquipped() {}
    void Fill(EmojiCard& card, int id);
    void Send() const;

private:
    void Redraw();
    void OnReplace(EmojiCard& card);
    void EquipEmoji(const EmojiCard& target);

    std::vector<int32_t> m_lstEquip;  // the chosen emojis by slot
};
