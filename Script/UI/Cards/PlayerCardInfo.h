#pragma once
// One player card in detail, and the place where an owned card is levelled up.
//
//   KXUIManager::Instance()->OpenUI<PlayerCardInfo>()->Set(row, 0);
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Records/Enums.h"
#include "Script/UI/Framework/BaseUI.h"

class Control_PlayerCard;
class MenuButton;
class MoneyController;
class PlayerCardInfo_PitchInfo;
class PlayerCardInfo_RecordnPitching;
class PlayerCardInfo_SkillInfo;
class PlayerCardInfo_StatInfo;
class PlayerLvInfoUI;
class TimerUI;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class PlayerCardInfo : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Player/Player_Info", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    using Card = ClientGameData::PlayersBaseInfo::Card;

    // AddShard: shards must first be saved into the card. LevelUP_Free: enough of them are saved.
    NAMED_ENUM(Upgrade_State, LevelUp = 0, MaxLevel, AddShard, LevelUP_Free)
    enum NotEnough_State { None = 0, Gold = 1, Shard = 2, Cards = 4 };  // a set of bits; Gold: the price's currency
    struct UpgradeOffer {
        Upgrade_State UpgradeState = Upgrade_State::MaxLevel;
        int64_t mUpgardePrice = 0;  // on the button; 0: none
        int NotEnoughState = None;
        bool operator==(const UpgradeOffer&) const = default;
    };
    // `held` is the account's amount of the step's currency. Without a step the card is at its highest level.
    static UpgradeOffer OfferOf(const StaticData::sd_CardUpgrade* step, int copies, int64_t savedShards, int64_t held);

    void Set(const StaticData::sd_PlayerCard& row, int targetLevel);  // 0: the grade's base level
    void Set(const Card& owned, PacketData::eLineupType lineUp);      // from a line-up it offers the level-up

    void OnClick_LevelUp();
    void OnClick_BoostInfo() { go_boostInfo->SetActive(!go_boostInfo->ActiveSelf()); }
    void OnClick_Back() { Hide(); }

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<Sprite> m_ground, sprite_grade, sprite_lvupGoodsType;
    Ref<Label> label_level, label_backnumber, label_textgrade, label_position, label_name, label_playerstory, label_hw;
    Ref<Label> label_battype, label_armtype, label_pitchform, label_throw, label_globalSkillInfo, label_lvupGoodsCount;
    Ref<SceneObject> PlayerCardPos, go_HitterETC, go_PitcherETC, go_boostInfo, m_price, go_levelupeffect,
        go_addShardupEffect;
    Ref<TimerUI> go_boost;
    Ref<MenuButton> button_lvupback;
    Ref<PlayerCardInfo_StatInfo> m_stats;
    Ref<PlayerCardInfo_SkillInfo> m_skill;
    Ref<PlayerCardInfo_RecordnPitching> m_record;
    std::vector<Ref<PlayerCardInfo_PitchInfo>> m_arrPlayerCardInfo_PitchInfo;
    FIELDS(m_ground, sprite_grade, sprite_lvupGoodsType, label_level, label_backnumber, label_textgrade, label_position,
           label_name, label_playerstory, label_hw, label_battype, label_armtype, label_pitchform, label_throw,
           label_globalSkillInfo, label_lvupGoodsCount, PlayerCardPos, go_HitterETC, go_PitcherETC, go_boostInfo,
           m_price, go_levelupeffect, go_addShardupEffect, go_boost, button_lvupback, m_stats, m_skill, m_record,
           m_arrPlayerCardInfo_PitchInfo)
    METHODS(OnClick_LevelUp, OnClick_BoostInfo, OnClick_Back)

protected:
    // The ranked mode's screen has popups and a level bar of its own.
    virtual void OfferShop(eGoodsType lacking);            // closes this screen when the player goes there
    virtual void Check_UseShard(Callback<bool> onAnswer);  // asks whether to save the shards
    virtual PlayerLvInfoUI* OpenLevelBar() const;

    UpgradeOffer m_offer;

private:
    void BaseSet(const StaticData::sd_PlayerCard& row, int level, int64_t playerSeq);
    void ShowFacts(const StaticData::sd_PlayerCard& row, int level);
    void ShowPitches(const StaticData::sd_PlayerCard& row);
    void ShowOwnedCard();
    void ShowBoost();
    void SetGlobalSkillInfo();
    void OnRefresh();
    bool Shows(int64_t playerSeq) const { return mPlayerInfo && mPlayerInfo->m_pd_PlayerData->player_seq == playerSeq; }

    // PlayerCardInfo_LevelUp.cpp
    const StaticData::sd_CardUpgrade* NextStep() const;
    void Set_UpgradeMoney();  // the offer of the next step, with its price and button
    bool Check_Upgarde();     // false: something is missing, and it has told what
    void SendLevelUp();
    void OnStatsRaised();
    void Invoke_Reservation(bool skipAnimation);  // shows and stores the account's new level and experience
    void SaveShards(bool confirmed);
    void Play_AddShardEffect(int64_t before, int64_t added);
    void OnShardsLanded();
    void StopShardFlight();

    int nextLV = 0, nextEXP = 0;  // of the account after the last level-up; level 0: none
    bool isPlayanim = false;      // a level-up or a saving of shards is under way
    Card mPlayerInfo;             // none for a card that isn't owned
    PacketData::eLineupType mCurLineup = PacketData::eLineupType::None;
    Ref<Control_PlayerCard> mControlPlayerCard;
    Ref<MoneyController> mPlayingMoneyEffectController;
};
