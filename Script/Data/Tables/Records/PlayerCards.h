#pragma once

// Rows of the tables of player cards, levels and leagues.

#include "Script/Data/KFS/KFSList.h"
#include "Script/Game.h"
#include "Script/Records/ePlayerSkill.h"

namespace engine {
class Sprite;
}

namespace StaticData {

// One player card, that is one baseball player that an account can own and field.
struct sd_PlayerCard : Record {
    int32_t CardUID{};
    std::string PlayerName;  // key of the player's localized name
    eGroupPosition GroupPosition{};
    eCardGrade CardGrade{};
    // At card level 1.
    float Power{}, Contact{}, RunSpeed{}, Throwing{}, Defend{}, Control{}, Stamina{}, Velocity{}, Movement{}, Spin{};
    float Mpt{};          // pitch limit
    Vec2 RelayRatioType;  // columns of l_DEF_ForceRelayRatio, from 1: for a ball in front of him (x), a deep one (y)
    eMental Mental{};
    int32_t Skill1{}, Skill2{}, Skill3{};
    int32_t ControlType{}, ControlType2{};  // rows of the two sheets of ControlTypeTable
    ePitchType PitchSlot1{};                // the card's pitches are slots 1 to 5 in order
    ePitchType PitchSlot2{}, PitchSlot3{}, PitchSlot4{}, PitchSlot5{};
    eOpenConditionPitchType Pitch5Condition{};  // Player: the fifth is thrown only beside the card Pitch5Value
    int32_t Pitch5Value{};
    int32_t BackNumber{};        // shirt number
    int32_t Height{}, Weight{};  // cm, kg
    int32_t BodyType{};          // an eBodyType; also the key in KXBodyTypeTable
    int32_t BodyScale{};         // percent
    int32_t Skin{};
    ePitchForm FormPitch{};
    eDirection ThrowingHand{};
    float SwingTic{};              // nothing reads it
    int32_t SwingType{};           // row of l_SwingAngle, from 1: how steeply he lifts the ball
    float ForcedHitProbability{};  // the better he meets the ball, the more it raises the chance of a safe hit
    int32_t PowerType{};           // row of l_PowerType, from 1: how hard he hits
    eDirectionBatting BattingHand{};
    std::string PhotoName;  // sprite name of the card photo in the player-card atlas
    eFashionType FashionType{};
    int32_t UnlockLeague{};     // first league at which the card is unlocked
    std::string Story;          // key of the localized story text
    std::string NameTextureUV;  // holds at least four whole numbers
    Vec2 EyeUv;                 // texture offset of the model's eyes; nothing reads it
    Vec4 NameUV;
    eCLUB Club{};
    eFaceType FaceType{};
    eEyeType EyeType{};
    eMouthType MouthType{};
    eSkinColor SkinColor{};
    eHairType HairType{};
    eBOOL EyePatch{};
    eHairColor HairColor{};
    eGlassesType GlassesType{};
    eGlassesColor GlassesColor{};
    eFaceHairType FaceHairType{};
    eFaceHairColor FaceHairColor{};
    eGloveType GloveType{};
    eGloveColor GloveColor{};
    eBatType BatType{};
    eBatColor BatColor{};
    eGloveHitterType GloveHitterType{};
    eGuardHitterType GuardHitterType{};
    eGuardHitterColor GuardHitterColor{};
    int32_t PitchSlot1Stat{}, PitchSlot2Stat{}, PitchSlot3Stat{}, PitchSlot4Stat{}, PitchSlot5Stat{}, PitchSlot6Stat{};
    bool Visible = true;
    FIELDS(CardUID, PlayerName, GroupPosition, CardGrade, Power, Contact, RunSpeed, Throwing, Defend, Control, Stamina,
           Velocity, Movement, Spin, Mpt, RelayRatioType, Mental, Skill1, Skill2, Skill3, ControlType, ControlType2,
           PitchSlot1, PitchSlot2, PitchSlot3, PitchSlot4, PitchSlot5, Pitch5Condition, Pitch5Value, BackNumber, Height,
           Weight, BodyType, BodyScale, Skin, FormPitch, ThrowingHand, SwingTic, SwingType, ForcedHitProbability,
           PowerType, BattingHand, PhotoName, FashionType, UnlockLeague, Story, NameTextureUV, EyeUv)
    MORE_FIELDS(NameUV, Club, FaceType, EyeType, MouthType, SkinColor, HairType, EyePatch, HairColor, GlassesType,
                GlassesColor, FaceHairType, FaceHairColor, GloveType, GloveColor, BatType, BatColor, GloveHitterType,
                GuardHitterType, GuardHitterColor, PitchSlot1Stat, PitchSlot2Stat, PitchSlot3Stat, PitchSlot4Stat,
                PitchSlot5Stat, PitchSlot6Stat, Visible)

    eDirection BattingDirection() const;
    void Set_Photo(Sprite* sprite) const;  // his bust, as high as the sprite, on a transparent ground
    const std::string& GetStrToYearName() const { return PlayerName; }
};

// One level step of a card grade.
struct sd_CardUpgrade : Record {
    eCardGrade CardGrade{};
    int16_t CardLv{};
    int32_t UpgCondition{};  // number of cards (card experience) needed to upgrade from this level
    eGoodsType ItemType{};   // currency of the upgrade price
    int32_t UpgPrice{};      // upgrade price in that currency
    int32_t UpgExp{};        // experience that the account gets for it
    FIELDS(CardGrade, CardLv, UpgCondition, ItemType, UpgPrice, UpgExp)
};

// The progression of one card stat over the card levels.
struct sd_CardStat : Record {
    std::vector<int32_t> stats_Lv;  // the stat's value at levels 1 to 14
    FIELDS(stats_Lv)
};
LIST_COLUMNS(sd_CardStat, stats_Lv, .Count = 14)

// One account level with the experience that it takes and the stat bonuses that it gives.
struct sd_UserLevel : Record {
    int32_t PlayerLv{};
    int32_t NeedExp{};  // experience needed to reach this level
    int32_t AddContact{}, AddPower{}, AddRunspeed{}, AddDefend{}, AddThrow{}, AddStamina{}, AddControl{}, AddVelocity{},
        AddMovement{}, AddSpin{};
    FIELDS(PlayerLv, NeedExp, AddContact, AddPower, AddRunspeed, AddDefend, AddThrow, AddStamina, AddControl,
           AddVelocity, AddMovement, AddSpin)
};

// One reward for reaching a user level.
struct sd_UserLevelReward : Record {
    int32_t RewardIDN{};     // names the reward when it is claimed and in the player's list of rewards taken
    int32_t RewardUserLv{};  // the user level that grants the reward
    pe_ItemType ItemType{};  // kind of reward
    std::string RewardType;  // what is given
    int32_t RewardCount{};   // amount of the reward
    FIELDS(RewardIDN, RewardUserLv, ItemType, RewardType, RewardCount)
};

// One of the leagues that an account reaches by its trophies.
struct sd_LeagueInfo : Record {
    int32_t LeagueUIDN{}, LeagueIDN{};
    std::string League;
    int32_t CutLine{};  // fewest trophies (elo points) of the league
    int32_t Max{};
    FIELDS(LeagueUIDN, LeagueIDN, League, CutLine)
    MORE_FIELDS(Max)

    int32_t Min() const { return CutLine; }
    std::string ResourceName() const;
    std::string SpriteName() const;
    bool IsUpperLeague() const { return LeagueIDN > 10; }
    bool IsFirstUpperLeague() const { return LeagueIDN == 11; }
    bool IsWorldLeague() const { return LeagueIDN == 20; }
    bool IsRankLeague() const { return LeagueIDN > 16; }
    bool IsMaterLeague() const { return LeagueIDN == 17; }  // the master league
    bool Hidden() const { return LeagueUIDN != LeagueIDN; }
};

// One player skill with its unique-skill member, its texts, its condition, its buffs and its icons.
struct sd_PlayerSkill : Record {
    int32_t SkillID{};
    PacketData::ePlayerSkill UniqueSkillID{};
    int32_t SkillEquip{};
    std::string Name, Description, Condition;
    int32_t BuffTeam{};
    std::string BuffPlayer, StatUp, Specials, Effect, Icon, iconEffect, Expaln;
    FIELDS(SkillID, UniqueSkillID, SkillEquip, Name, Description, Condition, BuffTeam, BuffPlayer, StatUp, Specials,
           Effect, Icon, iconEffect)
    MORE_FIELDS(Expaln)
};

// An event that may change a player's mental state, with its chance in percent. Nothing reads these rows.
struct sd_MentalInfo : Record {
    int32_t Number{};
    bool IsPitcher{};
    std::string MentalCase;
    int32_t MentalChange{};
    float MentalPercent{};
    std::string AddCondition1;
    float PercentAdd1{};
    std::string AddCondition2;
    float PercentAdd2{};
    std::string AddCondition3;
    float PercentAdd3{};
    FIELDS(Number, IsPitcher, MentalCase, MentalChange, MentalPercent, AddCondition1, PercentAdd1, AddCondition2,
           PercentAdd2, AddCondition3, PercentAdd3)
};

// How many shards exchanging an elite card of one grade gives.
struct sd_ExchangeEliteShard : Record {
    eCardGrade CardGrade{};
    int32_t ExchangeShard{};
    FIELDS(CardGrade, ExchangeShard)
};

// A level-boosting schedule of one player.
struct sd_PlayerLevelBoosting : Record {
    int32_t PlayerIDN{};
    DateTime StartAt;
    int32_t BoostingDay{};
    FIELDS(PlayerIDN, StartAt, BoostingDay)
};

// One entry of a list of nicknames.
struct sd_Nickname : Record {
    std::string Name;
    FIELDS(Name)
};

}  // namespace StaticData
