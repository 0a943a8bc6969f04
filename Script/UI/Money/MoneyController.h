#pragma once
// The screens that fly a flock of icons to a display. Several may be open at once; each closes itself after its last
// landing and is then opened again for another flock. A flock changes no amount: it only calls back.
//
//   SO_MoveEffect flight = settings;
//   flight.v3_Position = button->place.Position();
//   KXUIManager::Instance()->OpenUI<MoneyEffectController>()->StartEffect(flight, *icon, share, onEnd, onPiece);
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Money/SO_MoveEffect.h"

class MoneyEffect;

class MoneyController : public BaseUI {
public:
    using EndAction = Callback<MoneyController&>;
    using PieceAction = Callback<float>;
    static constexpr int LandingsPerSound = 10;  // of displays that count up with a flock

    Ref<MoneyEffect> piece;  // the pattern of the icons
    int mostPieces = 40;     // a larger flock is cut to this
    FIELDS_AFTER(BaseUI, piece, mostPieces)

    // Of N icons, the first N - 1 to land run `onPiece` with `addCount`, and the last runs `onEnd`. Only `onEnd`
    // may stop the flock or start another on this screen.
    void StartEffect(const SO_MoveEffect& settings, SceneObject& target, float addCount, EndAction onEnd = {},
                     PieceAction onPiece = {});
    void StartEffect(const SO_MoveEffectByCount& settings, SceneObject& target, float addCount, EndAction onEnd = {},
                     PieceAction onPiece = {}) {
        StartEffect(settings.AtCount(), target, addCount, std::move(onEnd), std::move(onPiece));
    }
    void StopEffect();       // closes at once and runs neither action
    void CallbackRelease();  // drops both actions without running them; the icons fly on
    bool isPlaying() const { return m_playing; }

    void Hide() override;  // a flock that is closed in flight still runs its end action
    void OnFrame() override;

private:
    void LaunchBatch(int limit);
    void OnEffectEnd();
    float GetSpeedRatio(float flightTime) const;

    std::vector<Ref<MoneyEffect>> m_arrEffect;  // made as flocks need them
    SO_MoveEffect m_flock;
    EndAction m_actionEndEffect_1;
    PieceAction m_actionEndPointEffect_1;
    float m_AddCount = 0, m_fAccumTime = 0;  // what each icon brings; seconds to the next batch
    int m_iIndex = 0, m_removeCount = 0;     // icons launched, and landed
    bool m_playing = false;
};

class MoneyEffectController : public MoneyController {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/MoneyEffect", .UIType = eUIType::Modeless, .IsOverlap = true, .depthGroup = 2};
    FIELDS_AFTER(MoneyController)
};

class CardEffectController : public MoneyController {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/CardEffect", .UIType = eUIType::Modeless, .IsOverlap = true};
    FIELDS_AFTER(MoneyController)
};

class ScoreBallEffectController : public MoneyController {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/ScoreBallEffect", .UIType = eUIType::Modeless, .IsOverlap = true, .depthGroup = 2};
    FIELDS_AFTER(MoneyController)
};
