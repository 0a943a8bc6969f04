#pragma once
// The best three of a finished season on a podium, each as a toy in his uniform. Arrows step through the seasons.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Leagues/RankerView.h"

class Control_3DUniform;
class Mono_SpeechBubble;
namespace engine {
class Label;
}

class League_HallOfFame : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Pvp/HOF_Base", .UIType = eUIType::MainUI, .IsCheckBackKey = true};

    // One place of the podium.
    struct RankStageUI {
        Ref<RankerView> Go_UserInfo;
        Ref<SceneObject> Parent_Model;
        Ref<Control_3DUniform> mControl3DUniform_Model;
        using Unlisted_ = void;  // the model comes from its pool
        FIELDS(Go_UserInfo, Parent_Model)

        void Set_UserInfo(const RankerView::Entry* entry) const;  // none: nobody
        void Set_Uniform(int uniformID, int cardID);
        void ReturnPool();
    };

    // Fetches what the model lacks of a season's first three and their line-ups. False: a request has failed.
    static Routine<bool> LoadPodium(int season);

    void Set(int season);
    int ShownSeason() const { return SeasonIdn; }

    void OnClick_PrevSeason();
    void OnClick_NextSeason();
    void OnClick_TopRanker_1ST() { Show_TopRankerProfile(1); }
    void OnClick_TopRanker_2ND() { Show_TopRankerProfile(2); }
    void OnClick_TopRanker_3TH() { Show_TopRankerProfile(3); }
    void OnClick_RankingHistory();
    void OnClick_SpeechBubble();

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    std::vector<RankStageUI> List_TopRankStageUI;  // by rank
    Ref<Label> Label_Date;
    Ref<Mono_SpeechBubble> SpeechBubble;
    Ref<SceneObject> Go_PrevArrow, Go_NextArrow;
    bool isTest = false;  // made-up players stand on the podium, for work on the template
    FIELDS(List_TopRankStageUI, Label_Date, SpeechBubble, Go_PrevArrow, Go_NextArrow, isTest)
    METHODS(OnClick_PrevSeason, OnClick_NextSeason, OnClick_TopRanker_1ST, OnClick_TopRanker_2ND, OnClick_TopRanker_3TH,
            OnClick_RankingHistory, OnClick_SpeechBubble)

private:
    void FillPodium();
    void FillPodiumForTest();
    void Fetch(Routine<> routine);
    Routine<> Get_History(int season);
    Routine<> OpenRanking();
    void Show_TopRankerProfile(int rank);

    int SeasonIdn = 0;
    RoutineHandle m_fetching;
};
