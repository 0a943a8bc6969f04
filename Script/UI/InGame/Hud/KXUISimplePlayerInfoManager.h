#pragma once
// The name tags of pitcher and batter, that of the user's side on the left.
#include "Script/UI/InGame/IngameUI.h"

class KXUISimplePlayerInfo;

class KXUISimplePlayerInfoManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panel - SimplePlayerInfo",
                                            .UIType = eUIType::Modeless};
    void OnEnable() override;
    void OnFrame() override;
    void OpenSample() override;
    void SetInformation();

    Ref<KXUISimplePlayerInfo> userInfo, opponentInfo;
    FIELDS(userInfo, opponentInfo)

private:
    void NotePitch() const;

    float m_untilRefresh = 0;  // seconds
    int m_shownVisit = 0;      // of the step in which the tags were filled
};
