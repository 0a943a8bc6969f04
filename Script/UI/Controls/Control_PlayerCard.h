#pragma once
// One player card, as every screen outside the match shows it. It has a face side and an info side.
//
//   auto* card = Control_Base::Get<Control_PlayerCard>(grid);
//   card->SetWidth(Control_PlayerCard::SmallWidth);
//   card->Set_Normal(owned, Call<&CardMenu::OnClickCard>(this));
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/UI/Controls/Control_Base.h"

class CardFace;
class Card_BanInfo;
class KXPlayerInfo;
namespace engine {
class ScrollView;
}

class Control_PlayerCard : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Control_PlayerCard", Path = "UI/Prefab/Control/Control_PlayerCard";
    static constexpr int FullWidth = 300, SmallWidth = 104;
    static constexpr float HeightPerWidth = 1.4f;
    using Card = ClientGameData::PlayersBaseInfo::Card;
    using ClickAction = Callback<Control_PlayerCard&>;
    FIELDS_AFTER(Control_Base)
    METHODS(OnClick_PlayerCard)

    // Call it before filling the card, which comes out of its pool at FullWidth. Below 200 it takes its small form.
    void SetWidth(int width);

    // ---- filling. Each form resets the marks and shows the face side.
    // Without a card it is an empty slot.
    void Set_Normal(Card owned, ClickAction onClick = {}, int fixLevel = 0, bool banned = false);
    void Set_Normal(int64_t playerSeq, bool showShards);
    void Set_Normal(const StaticData::sd_PlayerCard& row, ClickAction onClick = {}, bool showName = true);
    void Set_Normal(const KXPlayerInfo& player, bool isNew);
    void Set_CardMenuCollection(const StaticData::sd_PlayerCard& row, ClickAction onClick);
    // enableChargeUI: marks a pitcher who has to rest.
    void Set_VexorLeague(Card owned, ClickAction onClick, bool enableChargeUI);
    void Set_StartingPitcher(Card owned, int fixLevel);
    void Set_Loading(const KXPlayerInfo& player) { Set_Normal(player, false); }
    void Set_Buy(const StaticData::sd_PlayerCard& row, int count, ClickAction onClick = {});  // the count as "x3"

    // ---- the info side
    void SetActive_Info(bool active, bool isVexor = false);  // turns the card to that side, or back
    void Set_Info(bool isStat);                              // fills it, and shows the stats or else the skill
    void Set_CardInfoType(bool isStat);                      // only changes between the two

    // ---- level and marks
    void Set_LevelInfo(bool active, bool showProgress, bool showCount);
    void Set_BoostInfo(bool show, int level);
    void Set_LegendEffect(bool shown);
    void Show_SliderCardCount(int exp);
    void ShowShards(int64_t saved);            // on the bar, when its next level is paid in shards
    void Show_Max();                           // if the card is at its highest level
    void SetLock(bool locked, bool showInfo);  // showInfo: tells what unlocks it
    float PlayUnlock();                        // answers the seconds until the lock is open: half of the animation
    void SetDisable(bool disabled);
    bool Update_NewPlayer(bool active);  // answers whether the mark shows
    void Update_NotiLevelUp(bool active, int extraCards = 0);
    void Update_InUuse(bool active, bool isNameType);
    bool IsEnableLevelUp(int extraCards = 0) const { return mPlayerInfo && mPlayerInfo->IsEnableLevelUp(extraCards); }
    Card_BanInfo& m_PlayerBan();
    SceneObject& m_ShardChange();  // screens show and hide it
    CardFace& Face();              // in the form of its present width

    // ---- touch and selection; Control_PlayerCard_Motion.cpp
    void SetOnClickCard(ClickAction onClick);  // without one it takes no touches
    void Set_Click(bool enabled) { mEnableOnClick = enabled; }
    void OnClick_PlayerCard();
    void Set_UIScrollView(ScrollView* view);  // none: the one that it stands in
    void Set_SelectObject(SceneObject& frame, std::optional<int> depth = {});
    void Clear_SelectObject(bool showLevelUp, bool resetDepth);
    void SetDepth(int depth);

    // ---- place and motion; Control_PlayerCard_Motion.cpp
    void SetScale(Vec3 scale) { Place().SetLocalScale(scale); }
    void MoveCard_AfterAttachParent(SceneObject* parent, Vec3 localPosition, Vec3 scale, float start, Callback<> after);
    void MoveCard_AfterAttachParent(const SceneObject& target, std::optional<Vec3> scale, Callback<> after);
    void PlayAnim_ReplaceIdle();
    void PlayAnim_ReplaceScale();
    void PlayAnim_Stop();

    void ReturnPool() override;

    Card mPlayerInfo;                                            // none for a card that isn't owned
    const StaticData::sd_PlayerCard* m_sd_PlayerCard = nullptr;  // none for an empty slot
    eGroupPosition m_GroupPosition = eGroupPosition::None;
    int mFixLevel = 0;  // 0: its own level
    bool mEnableOnClick = true;

private:
    void Fill(Card owned, const StaticData::sd_PlayerCard* row, ClickAction onClick, int fixLevel);
    void ShowCommon();
    int ShownLevel() const;
    void ShowBar(int64_t count, int wanted, bool ready);
    void ShowBoost();
    bool IsLegendary() const { return m_sd_PlayerCard && m_sd_PlayerCard->CardGrade == eCardGrade::Legendary; }
    void DetachFrame();
    void Animate(Routine<> animation);
    Routine<> CO_MoveCard(Vec3 target, float part, Callback<> after);
    Routine<> Wobble(float pulseSeconds);
    Routine<> OpenLock();

    std::array<Ref<CardFace>, 2> m_faces;  // full and small, made at first use
    int m_width = FullWidth, m_depth = 0;
    ClickAction m_onClick;
    Ref<SceneObject> m_frame, m_frameHome;  // the selection frame, and its parent from before
    RoutineHandle m_animation, m_unlocking;

public:
    // Not called by the game itself.
    bool IsDisable() const;
    void Set_ButtonScale(float hover, float pressed);
    Bounds GetBound() const;  // in the world
};
