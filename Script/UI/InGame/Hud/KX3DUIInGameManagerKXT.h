#pragma once
// The part of a match's screens that stands in the park: a board over centre field with the name of the park's owner.
#include "Script/UI/InGame/IngameUI.h"

class KXUIFollowTarget;
class PlayerNickName;

class KX3DUIInGameManagerKXT : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Small/OwnerBoard",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override { return m_hasOwner; }
    void OnCreate() override;
    void OnLate() override;
    void OpenSample() override;
    void SetNickName();  // from the stored name

    Ref<KXUIFollowTarget> Go_NickName;
    Ref<PlayerNickName> nickName;
    FIELDS(Go_NickName, nickName)

private:
    bool m_hasOwner = false;
};
