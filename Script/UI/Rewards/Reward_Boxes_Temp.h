#pragma once
// The reward sequence. Each chest arrives, opens at a tap, shows its goods and its cards one by one and then all of
// them together. The rewards are in the models before it starts, so closing it loses nothing; only the cards of a
// replace chest are swapped and taken here (ChestSwaps). KXUtil::Play_PurchaseItem opens it.
//
// Reward_Boxes_Temp.cpp runs the steps, _Reveal.cpp shows one card, _Overview.cpp all cards.
#include <map>

#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Rewards/RewardCounts.h"

class ChestSwaps;
class Control_PlayerCard;
class Control_SelectPlayerCard;
class GoodsCard;
class KeyMotion;
class Reward_Box_Navi;
namespace engine {
class Grid;
class Label;
class ProgressBar;
class Sprite;
class Widget;
}  // namespace engine

class Reward_Boxes_Temp : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Reward_Boxes/Reward_Boxes_Temp", .UIType = eUIType::Modeless, .HoldsBackKey = true};
    NAMED_ENUM(eStep, None = 0, Init, WaitBoxComeIn, BoxComeIn, BoxOpen, GoodsCardComeOut, PlayerCardComeOut,
               PlayerLegendCardComeOut, ArrangeGetCard, ArrangeGetCard_Replace, ReplacePlayerCard, ConfirmReplaceCard)

    // Results without a chest type are left out. The routines end when the screen has closed.
    void Show(KXUtil::Results results, eTicker ticker);
    Routine<> IShow(KXUtil::Results results, eTicker ticker);
    Routine<> IShow(std::shared_ptr<const PacketData::pd_ClubLeagueReward> reward);

    eStep Step() const;
    bool IsRevealing() const { return mCurStepCoroutine.Running(); }

    void OnClick_Tab();
    void OnClick_Skip();  // takes a replace chest's cards as they are

    void Focus(bool isNew) override;
    void Hide() override;
    void OnFrame() override;

    struct BoxStage {
        Ref<KeyMotion> anim_Box;
        Ref<Sprite> sprite_Box, sprite_BoxTop, sprite_BoxBottom, sprite_BoxOpen;
        Ref<Label> label_boxname;
        Ref<KeyMotion> anim_Remain;  // the cards that are still in the chest
        Ref<Sprite> sprite_cardgrade;
        Ref<Label> label_remaincount;
        Ref<SceneObject> remainLegendFX;
        FIELDS(anim_Box, sprite_Box, sprite_BoxTop, sprite_BoxBottom, sprite_BoxOpen, label_boxname, anim_Remain,
               sprite_cardgrade, label_remaincount, remainLegendFX)
    };
    struct GoodsStage {
        Ref<KeyMotion> m_goodsAni;
        Ref<SceneObject> tf_goodscardparent;
        Ref<Sprite> sprite_moneyicon;
        Ref<Label> label_goodsname, label_money;
        FIELDS(m_goodsAni, tf_goodscardparent, sprite_moneyicon, label_goodsname, label_money)
    };
    struct CardStage {
        Ref<KeyMotion> m_cardAni, go_OverShard;
        Ref<SceneObject> tf_playercardparent, go_step2_enablelvup, go_maxlevel;
        Ref<Sprite> sprite_playerCardBack;
        Ref<Label> label_playername, label_lv, label_cardgrade, label_slider;
        Ref<ProgressBar> slider_exp;
        Ref<GoodsCard> m_overShardGoods;
        FIELDS(m_cardAni, go_OverShard, tf_playercardparent, go_step2_enablelvup, go_maxlevel, sprite_playerCardBack,
               label_playername, label_lv, label_cardgrade, label_slider, slider_exp, m_overShardGoods)
    };
    struct Effects {
        Ref<SceneObject> go_step2_card_back_effect, go_step2_card_front_effect, go_confetti;
        Ref<SceneObject> m_legendEffect_Open, m_legendEffect_Start, m_legendEffect_End;
        FIELDS(go_step2_card_back_effect, go_step2_card_front_effect, go_confetti, m_legendEffect_Open,
               m_legendEffect_Start, m_legendEffect_End)
    };
    struct Overview {
        Ref<Grid> grid_total;
        Ref<SceneObject> Label_OverShard, Go_ButtonSkip;
        Ref<ChestSwaps> Go_RewardRepalce;
        FIELDS(grid_total, Label_OverShard, Go_ButtonSkip, Go_RewardRepalce)
    };
    float NoTouchTime = 0;  // seconds in which the newly made screen ignores taps
    Ref<Sprite> ground;
    Ref<Widget> go_BoxList;
    Ref<SceneObject> parentNaviBox, hint;
    BoxStage box;
    GoodsStage goodsStage;
    CardStage cardStage;
    Effects effects;
    Overview overview;
    FIELDS_AFTER(BaseUI, NoTouchTime, ground, go_BoxList, parentNaviBox, hint, box, goodsStage, cardStage, effects,
                 overview)
    METHODS(OnClick_Tab, OnClick_Skip)

private:
    using Result = RewardCounts::Result;
    using Reward = RewardCounts::Reward;

    // ---- the steps
    Routine<> Set_Coroutine();
    void TakeStartAmounts();
    void Step_Init();
    Routine<> Step_WaitBoxComeIn();
    void Step_BoxComeIn();
    Routine<> Step_BoxOpen();
    Routine<bool> WaitTab();  // false: the tap has cut a reveal short
    void PlayLandingSound();
    void Set_RemainUI(size_t cardsShown);
    void SetSky(std::string_view hour) const;
    void RetunPool();
    Result& CurrentResult() const { return *ListGetItemResult[mIndexResult]; }
    bool isReplaceChest() const;
    void UpdateGoods(const Result& result);

    // ---- one card
    Routine<> Step_GoodsCardComeOut();
    Routine<> Step_PlayerCardComeOut();
    Routine<> CardComeOut(std::shared_ptr<PacketData::pd_Goods> goods);
    Routine<> CardComeOut(std::shared_ptr<Reward> reward, RewardCounts::CardProgress progress);
    void Base_CardComeOut();
    void SetCardStage(const Reward& reward, const RewardCounts::CardProgress& progress);
    void TurnCardOver(const Reward& reward);
    void ShowCardCount(float count, int wanted) const;
    void Play_OverShardAni(std::string_view clip, const PacketData::pd_Goods& shards);
    void SetActiveCardBackEffect(bool active) const;
    void ClearStages() const;
    void FillCard(Control_PlayerCard& card, const Reward& reward) const;

    // ---- all cards
    Routine<> Step_ArrangeGetCard();
    int SizeGrid() const;  // answers the width of the cards
    void Set_OverRewardCard(int cardWidth);
    void OnClickPlayerCard(Control_PlayerCard& card);
    void OnReplaceChosen(Control_PlayerCard& card);
    void OnLevelUpChosen(Control_PlayerCard& card);
    void OnInfoChosen(Control_PlayerCard& card);
    Routine<> LetBackKeyClose(Ref<BaseUI> above);

    // ---- the cards of a replace chest
    void ShowSwappedCard(size_t slot);
    void OnSwapsTaken(std::shared_ptr<Result> taken);

    KXUtil::Results ListGetItemResult;
    size_t mIndexResult = 0;
    eTicker mTicker = eTicker::Enable;
    eStep mStep = eStep::None;
    RoutineHandle mCurStepCoroutine;  // the reveal of one card
    bool isTab = false;               // lets WaitTab go on
    bool isMaxShard = false, m_playsMusic = false;
    std::map<eGoodsType, int64_t> m_amounts;  // what the player holds at this point of the sequence

    std::vector<Ref<Reward_Box_Navi>> listRewardBoxNavi;
    std::vector<Ref<GoodsCard>> mListGoodsCard;
    std::vector<Ref<Control_PlayerCard>> list_control_PlayerCards;  // in the order of the result's cards
    Ref<GoodsCard> mOverGoodsCard;
    Ref<Control_SelectPlayerCard> mSelectPlayerCard;
};
