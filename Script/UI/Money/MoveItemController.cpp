#include "Script/UI/Money/MoveItemController.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Records/Account.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Rewards/GoodsCard.h"
#include "engine/scene/Template.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Spring.h"
#include "engine/ui/Touches.h"

void MoveItemController::OnCreate() {
    BaseUI::OnCreate();
    for (MoveItem* slot : Object().AllDown<MoveItem>(true)) mArrMoveItem.emplace_back(slot);
}

SceneObject* MoveItemController::GetTarget(ePosition position) const {
    return m_TrsDummyTargetPosition->Below(NameOf(position));
}

void MoveItemController::AddEffectByTarget(const SceneObject& item, Vec3 start, SceneObject* target,
                                           const MoveItem::Movement& movement) {
    AddEffect(item, start, {target, {}}, movement);
}

void MoveItemController::AddEffectByPosition(const SceneObject& item, Vec3 start, Vec3 end,
                                             const MoveItem::Movement& movement) {
    AddEffect(item, start, {nullptr, end}, movement);
}

void MoveItemController::AddEffect(const SceneObject& item, Vec3 start, MoveItem::Destination destination,
                                   const MoveItem::Movement& movement) {
    const auto free =
        std::find_if(mArrMoveItem.begin(), mArrMoveItem.end(), [](const MoveItem* slot) { return !slot->IsInUse(); });
    if (free == mArrMoveItem.end()) return Log("MoveItem 을 더 이상 추가 할 수 없습니다.");
    MoveItem& slot = **free;
    SceneObject& copy = *Instantiate(item, &slot.Object());
    for (Widget* widget : copy.GetAll<Widget>()) widget->stretch = {};  // it keeps the size that it had
    for (TouchBox* touches : copy.AllDown<TouchBox>(true)) touches->SetEnabled(false);
    copy.place.SetLocalPosition({});
    copy.SetActive(true);
    Extensions::SetGlobalScale(&copy, item.place.Scale());
    slot.Place().SetPosition(start);
    slot.Set(copy, std::move(destination), movement);
}

void MoveItemController::SetGrid(const Grid* grid) {
    m_ItemGrid->SetEnabled(grid != nullptr);
    if (!grid) return;
    m_ItemGrid->Place().SetPosition(grid->Place().Position());
    m_ItemGrid->arrangement = grid->arrangement;
    m_ItemGrid->cellWidth = grid->cellWidth;
    m_ItemGrid->cellHeight = grid->cellHeight;
    m_ItemGrid->maxPerLine = grid->maxPerLine;
    m_ItemGrid->pivot = grid->pivot;
    m_ItemGrid->Reposition();
}

void MoveItemController::PlayeEffect(Callback<> onFinish) {
    m_onFinish = std::move(onFinish);
    Start(PlayAll());
}

Routine<> MoveItemController::PlayAll() {
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_get_item_01, &Object());
    std::vector<RoutineHandle> flights;
    for (MoveItem* slot : mArrMoveItem)
        if (slot->IsInUse()) flights.push_back(Start(slot->Play(this)));
    for (const RoutineHandle& flight : flights) co_await flight;
    Hide();
}

void MoveItemController::LeaveGrid(MoveItem& slot) {
    slot.Object().SetParent(&Object());
    if (auto* spring = slot.Object().Get<Spring>()) spring->SetEnabled(false);
    m_ItemGrid->smooth = true;
    m_ItemGrid->repositionNow = m_ItemGrid->Enabled();
}

void MoveItemController::Hide() {
    const Callback<> onFinish = std::exchange(m_onFinish, {});
    for (MoveItem* slot : mArrMoveItem) {
        slot->Release();
        Extensions::Init(&slot->Object(), &m_ItemGrid->Object());  // back into the grid
    }
    m_ItemGrid->smooth = false;
    BaseUI::Hide();
    onFinish();
}

DESCRIBE(MoveItemController)
SCREEN(MoveItemController, [](MoveItemController& flights) {
    PacketData::pd_Goods gems;
    gems.goods_idn = eGoodsType::GEM;
    gems.goods_value = 500;
    GoodsCard& card = *Control_Base::Get<GoodsCard>(&flights.Object());
    card.Set(gems);
    flights.AddEffectByTarget(card.Object(), {0.5f, 0, 0},
                              flights.GetTarget(MoveItemController::ePosition::PlayerNickName), {.m_MoveSpeed = 0.3f});
    card.ReturnPool();
    flights.PlayeEffect({});
})
