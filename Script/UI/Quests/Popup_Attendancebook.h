#pragma once
// The attendance books: a reward for each of seven days, one book for new players and one for those who come back.
#include "Script/Records/Enums.h"
#include "Script/UI/Framework/BaseUI.h"

class ListBox;
namespace StaticData {
struct sd_AttendanceRewardInfo;
}
namespace engine {
class Label;
}

class Popup_Attendancebook : public BaseUI {
public:
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<ListBox> shelf;
    FIELDS(shelf)

protected:
    using Track = PacketData::eAttendanceRewardActiveType;
    void Set_ItemList(std::vector<const StaticData::sd_AttendanceRewardInfo*> rows, Track track);

private:
    void OnActiveReward(Track track);
};

class Popup_Attendancebook_New : public Popup_Attendancebook {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/Popup_Attendancebook_new", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void Focus(bool isNew) override;
    FIELDS_AFTER(Popup_Attendancebook)
};

class Popup_Attendancebook_Welcome : public Popup_Attendancebook {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/Popup_Attendancebook_welcome", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void Focus(bool isNew) override;
    void OnFrame() override;

    Ref<Label> Label_RefreshBoxTime;  // until the next day opens
    FIELDS_AFTER(Popup_Attendancebook, Label_RefreshBoxTime)
};
