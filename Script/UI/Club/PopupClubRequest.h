#pragma once
// A popup with three uses: the message of an application to a club, the cards that were donated while the player was
// away, and the offer to end the wait for the next card request with gems.
#include "Script/UI/Framework/BaseUI.h"

class Control_PlayerCard;
namespace StaticData {
struct sd_PlayerCard;
}
namespace engine {
class InputField;
class Label;
}  // namespace engine

class PopupClubRequest : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Club/Popup_Request", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    NAMED_ENUM(eType, Join = 0, RecvieCard, ResetRequest)  // the template has a look for each
    enum class eEvent { Send = 0, Cancel, Confirm };
    struct ReturnInfo {
        eEvent m_Event = eEvent::Cancel;
        Vec3 m_EffectWorldPos;  // of the card
        std::string m_Msg;      // of an application
    };

    Ref<InputField> m_InputMessage;
    Ref<SceneObject> m_ParentCard;
    Ref<Label> m_LabelTime, m_LabelResetPrice;
    FIELDS(m_InputMessage, m_ParentCard, m_LabelTime, m_LabelResetPrice)
    METHODS(OnClick_Send, OnClick_Cancel, OnClick_Confirm)

    // Each answers when the popup has closed; the back key is Cancel.
    Answer<ReturnInfo> ShowJoin();
    Answer<ReturnInfo> ShowRecvieCard(const StaticData::sd_PlayerCard& card, int count);
    Answer<ReturnInfo> ShowResetRequest();  // cancels itself when the wait is over

    void OnClick_Send() { Close(eEvent::Send); }
    void OnClick_Cancel() { Close(eEvent::Cancel); }
    void OnClick_Confirm() { Close(eEvent::Confirm); }
    void OutFocus(bool isHide) override;

private:
    Answer<ReturnInfo> ShowBase(eType type);
    Routine<> CountDown();
    void Close(eEvent event);

    eType m_Type = eType::Join;
    eEvent mReturnEvent = eEvent::Cancel;
    Answer<ReturnInfo> m_answer;
    Ref<Control_PlayerCard> mControlPlayerCard;
};
