// The reward sequence's reveal of one goods card or player card.
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/Account.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Kit/Ratio.h"
#include "Script/UI/Rewards/ChestLook.h"
#include "Script/UI/Rewards/GoodsCard.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

namespace {

constexpr int RevealWidth = 340;
constexpr float GoodsTurnSeconds = 0.5f, GoodsRestSeconds = 0.7f, GoodsCountSeconds = 0.5f;
constexpr float CardRestSeconds = 0.5f, CardCountSeconds = 1;

struct GradeShow {
    eSoundID sound;
    std::string_view hour;
};
GradeShow ShowOf(eCardGrade grade) {
    switch (grade) {
    case eCardGrade::Rare: return {eSoundID::Soundeffect_buy_rare_card_01, "Day"};
    case eCardGrade::Epic: return {eSoundID::Soundeffect_buy_epic_card_01, "Dusk"};
    case eCardGrade::Legendary: return {eSoundID::Soundeffect_buy_legendary_card_01, "Sunset"};
    default: return {eSoundID::Soundeffect_buy_common_card_01, "Morning"};
    }
}

Routine<> PlayToEnd(Ref<KeyMotion> motion, std::string_view clip) {
    motion->Play(clip);
    while (motion && motion->Playing()) co_await NextFrame();
}

}  // namespace

void Reward_Boxes_Temp::Base_CardComeOut() {
    box.anim_Box->Play("BoxOpen", "BoxOpen_Idle");
    Set_RemainUI(mListGoodsCard.size() + list_control_PlayerCards.size());
}

void Reward_Boxes_Temp::SetActiveCardBackEffect(bool active) const {
    effects.go_step2_card_back_effect->SetActive(active);
    effects.go_step2_card_front_effect->SetActive(active);
}

void Reward_Boxes_Temp::ClearStages() const {
    SetActiveCardBackEffect(false);
    for (SceneObject* effect :
         {effects.go_confetti, effects.m_legendEffect_Open, effects.m_legendEffect_Start, effects.m_legendEffect_End})
        effect->SetActive(false);
    for (KeyMotion* stage : {goodsStage.m_goodsAni, cardStage.m_cardAni, cardStage.go_OverShard}) {
        stage->Stop();
        stage->Object().SetActive(false);
    }
}

// ---- goods

Routine<> Reward_Boxes_Temp::Step_GoodsCardComeOut() {
    for (const auto& goods : CurrentResult().add_goods) {
        mStep = eStep::GoodsCardComeOut;
        mCurStepCoroutine = Start(CardComeOut(goods));
        const bool hasEnded = co_await WaitTab();
        m_amounts[goods->goods_idn] += goods->goods_value;
        if (!hasEnded) {
            goodsStage.m_goodsAni->Play("CardComeOutGoodsEnd");
            goodsStage.label_money->SetText(Format("{0:n0}", m_amounts[goods->goods_idn]));
            co_await WaitTab();
        }
        mListGoodsCard.back()->Object().SetActive(false);
        ClearStages();
    }
}

Routine<> Reward_Boxes_Temp::CardComeOut(std::shared_ptr<PacketData::pd_Goods> goods) {
    const eGoodsType type = goods->goods_idn;
    const int64_t start = m_amounts[type];
    goodsStage.m_goodsAni->Object().SetActive(true);
    GoodsCard& card = *mListGoodsCard.emplace_back(Control_Base::Get<GoodsCard>(goodsStage.tf_goodscardparent));
    card.SetWidth(RevealWidth);
    card.Set(*goods);
    Base_CardComeOut();
    goodsStage.label_goodsname->SetText(card.label_goodsname->Text());
    goodsStage.label_money->SetText(Format("{0:n0}", start));
    goodsStage.sprite_moneyicon->sprite = KXUtil::Get_MoneySpriteName(type);
    goodsStage.m_goodsAni->Play("CardComeOutGoods");
    PlayRewardSound(type == eGoodsType::GOLD ? eSoundID::Soundeffect_get_card_gold_01
                                             : eSoundID::Soundeffect_get_card_gems_01,
                    *this);

    co_await Seconds(GoodsTurnSeconds);
    effects.go_step2_card_back_effect->SetActive(true);
    co_await Seconds(GoodsRestSeconds);
    for (float part = 0;; co_await NextFrame()) {
        part = Clamp01(part + Time().Delta() / GoodsCountSeconds);
        const int64_t counted = std::llround(static_cast<double>(goods->goods_value) * part);
        goodsStage.label_money->SetText(Format("{0:n0}", start + counted));
        if (counted == goods->goods_value) co_return;
    }
}

// ---- player cards

Routine<> Reward_Boxes_Temp::Step_PlayerCardComeOut() {
    for (const auto& reward : CurrentResult().add_players) {
        const bool isLegendary = RewardCounts::RowOf(*reward).CardGrade == eCardGrade::Legendary;
        mStep = isLegendary ? eStep::PlayerLegendCardComeOut : eStep::PlayerCardComeOut;
        const RewardCounts::CardProgress progress =
            isReplaceChest() ? RewardCounts::PreviewCard(*reward) : RewardCounts::AdvanceShownCard(*reward);
        mCurStepCoroutine = Start(CardComeOut(reward, progress));
        if (!co_await WaitTab()) {
            if (cardStage.m_cardAni->LastClip() != "CardComeOutEnd") TurnCardOver(*reward);
            if (reward->over_reward) Play_OverShardAni("Reward_Boxes_Shard_End", *reward->over_reward);
            ShowCardCount(static_cast<float>(progress.after), progress.wanted);
            co_await WaitTab();
        }
        list_control_PlayerCards.back()->Object().SetActive(false);
        ClearStages();
    }
}

Routine<> Reward_Boxes_Temp::CardComeOut(std::shared_ptr<Reward> reward, RewardCounts::CardProgress progress) {
    const eCardGrade grade = RewardCounts::RowOf(*reward).CardGrade;
    SetCardStage(*reward, progress);
    Base_CardComeOut();
    PlayRewardSound(ShowOf(grade).sound, *this);
    if (grade == eCardGrade::Legendary) {
        SetSky("Night");
        effects.m_legendEffect_Open->SetActive(true);
        co_await PlayToEnd(cardStage.m_cardAni, "CardComeOutLegend");
        effects.m_legendEffect_Open->SetActive(false);
        effects.m_legendEffect_Start->SetActive(true);
        co_await PlayToEnd(cardStage.m_cardAni, "CardComeOutTurn");
        effects.m_legendEffect_Start->SetActive(false);
    } else {
        co_await PlayToEnd(cardStage.m_cardAni, "CardComeOut");
    }
    TurnCardOver(*reward);
    co_await Seconds(CardRestSeconds);
    if (grade == eCardGrade::Legendary) {
        PlayRewardSound(ShowOf(grade).sound, *this);
        effects.m_legendEffect_End->SetActive(true);
    }

    for (float part = 0; progress.wanted > 0 && progress.before != progress.after && part < 1;) {
        part = Clamp01(part + Time().Delta() / CardCountSeconds);
        ShowCardCount(static_cast<float>(progress.before) + static_cast<float>(progress.after - progress.before) * part,
                      progress.wanted);
        if (part < 1) co_await NextFrame();
    }
    if (!reward->over_reward) co_return;
    Play_OverShardAni("Reward_Boxes_Shard", *reward->over_reward);
    while (cardStage.go_OverShard->Playing()) co_await NextFrame();
    Play_OverShardAni("Reward_Boxes_Shard_End", *reward->over_reward);
}

void Reward_Boxes_Temp::SetCardStage(const Reward& reward, const RewardCounts::CardProgress& progress) {
    const StaticData::sd_PlayerCard& row = RewardCounts::RowOf(reward);
    cardStage.m_cardAni->Object().SetActive(true);
    Control_PlayerCard& card =
        *list_control_PlayerCards.emplace_back(Control_Base::Get<Control_PlayerCard>(cardStage.tf_playercardparent));
    card.SetWidth(RevealWidth);
    FillCard(card, reward);
    cardStage.sprite_playerCardBack->sprite = KXUtil::Get_CardBackSpriteName(row.CardGrade);
    cardStage.label_cardgrade->SetText(Upper(KFSLocalization::GetCardGrade(row.CardGrade, false)));
    cardStage.label_playername->SetText(KFSLocalization::GetPlayerName(row.PlayerName));
    cardStage.label_lv->SetText(
        Upper(Format("{0} {1}", Extensions::Get(eString::Common_Player_Level), progress.level)));
    ShowCardCount(static_cast<float>(progress.before), progress.wanted);
    cardStage.go_step2_enablelvup->SetActive(false);
}

// Shows a gained card with its count and marks. It takes no taps until it is given a handler.
void Reward_Boxes_Temp::FillCard(Control_PlayerCard& card, const Reward& reward) const {
    card.Set_Buy(RewardCounts::RowOf(reward), reward.player_exp + reward.over_exp);
    card.mPlayerInfo = ClientGameData::Model<ClientGameData::PlayersBaseInfo>().GetPlayerDataByIdn(reward.player_idn);
    card.Set_LevelInfo(true, false, false);
    if (reward.over_reward) card.m_ShardChange().SetActive(true);
    card.Set_Click(mTicker == eTicker::Enable || isReplaceChest());
    if (mTicker != eTicker::Disable && !card.Update_NewPlayer(true)) card.Update_NotiLevelUp(!isReplaceChest());
}

void Reward_Boxes_Temp::TurnCardOver(const Reward& reward) {
    const eCardGrade grade = RewardCounts::RowOf(reward).CardGrade;
    cardStage.m_cardAni->Play("CardComeOutEnd");
    SetSky(ShowOf(grade).hour);
    SetActiveCardBackEffect(true);
    effects.go_confetti->SetActive(grade >= eCardGrade::Epic);
}

void Reward_Boxes_Temp::ShowCardCount(float count, int wanted) const {
    cardStage.slider_exp->Object().SetActive(wanted > 0);
    cardStage.go_maxlevel->SetActive(wanted <= 0);
    cardStage.slider_exp->SetValue(Ratio(count, wanted));
    cardStage.label_slider->SetText(Format("{0:n0}/{1:n0}", ToInt(count), wanted));
    cardStage.go_step2_enablelvup->SetActive(cardStage.slider_exp->Value() >= 1);
}

void Reward_Boxes_Temp::Play_OverShardAni(std::string_view clip, const PacketData::pd_Goods& shards) {
    SceneObject& stage = cardStage.go_OverShard->Object();
    if (!stage.ActiveSelf()) PlayRewardSound(eSoundID::Soundeffect_effect_shard_up_01, *this);
    stage.SetActive(true);
    cardStage.m_overShardGoods->Set(shards);
    cardStage.go_OverShard->Play(clip);
}
