#pragma once
// Flies copies of bought items, one after the other, from their places to a point of the screen. Open it, add the
// items, call SetGrid and then PlayeEffect; it closes itself.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Money/MoveItem.h"

namespace engine {
class Grid;
}

class MoveItemController : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/MoveEffect", .UIType = eUIType::Modeless};
    NAMED_ENUM(ePosition, Free = 0, PlayerNickName)

    SceneObject* GetTarget(ePosition position) const;
    // Positions are world positions. An item for which no slot is left does not fly.
    void AddEffectByTarget(const SceneObject& item, Vec3 start, SceneObject* target,
                           const MoveItem::Movement& movement);
    // With the grid that the items stood in, those that wait close ranks as the others leave. None: they stay put.
    void SetGrid(const Grid* grid);
    void PlayeEffect(Callback<> onFinish);  // `onFinish` also runs when the screen is closed early

    void LeaveGrid(MoveItem& slot);  // called by a slot as its flight begins

    void OnCreate() override;
    void Hide() override;

    Ref<Grid> m_ItemGrid;
    Ref<SceneObject> m_TrsDummyTargetPosition;  // the parent of the named points
    FIELDS_AFTER(BaseUI, m_ItemGrid, m_TrsDummyTargetPosition)

private:
    void AddEffect(const SceneObject& item, Vec3 start, MoveItem::Destination destination,
                   const MoveItem::Movement& movement);
    Routine<> PlayAll();

    std::vector<Ref<MoveItem>> mArrMoveItem;
    Callback<> m_onFinish;

public:
    // Not called by the game itself.
    void AddEffectByPosition(const SceneObject& item, Vec3 start, Vec3 end, const MoveItem::Movement& movement);
};
