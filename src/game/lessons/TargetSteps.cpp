/*
 * Opens holes in the dark layer over a step's target, waits for a tap on it, and undoes both when
 * the step ends. Beginning a step finds the control, opens the hole, shows the dialog and then
 * listens for the tap. Each hole gets a follower, which asks the function from `PlaceOf` for the
 * target's current area and places hole, ring and pointer accordingly. The private fields of the
 * base record what was added or subscribed, and `OnEndTutor` relies on them to revert it.
 */
#include "game/lessons/TargetSteps.h"

#include <algorithm>
#include <utility>

#include "engine/core/Camera.h"
#include "engine/input/BoxCollider.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/MergeItem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/tools/TransformExtension.h"

namespace tansy {

RECORD_TYPE(UI_TutorAtomBaseData, UI_TutorTouchUIObjet)
DERIVED_MEMBERS_OF(UI_TutorTouchUIObjet, UI_TutorTargetStep, WindowName_, mControlFindType_, ControlName_,
                   ControlPath_, IsClickStoreItem, NotUseMaskLayer, CustomizeSize, MaskImageSize_,
                   FocusMergeSelectedItem, FocusMaskImage_, FocusMaskImageType_, FocusMaskImageSize_,
                   FocusMaskImageEnterAction_, FocusMaskImageOutAction_,
                   mEnableMaskObjectAlwaysFollowControl_)

namespace {

/// Returns the smallest screen rectangle, in pixels, that encloses `area`. `area` is in the coordinates of
/// the node.
Area Seen(const Camera& camera, const Node& node, Area area) {
  const Affine place = camera.PlaceOf(node);
  const Vec2 corners[] = {place({area.x, area.y}), place({area.x, area.Top()}), place({area.Right(), area.y}),
                          place({area.Right(), area.Top()})};
  // All four corners count, because the node can be rotated: an area of 2 by 1 turned by 90
  // degrees is 1 by 2 on the screen. Starting from a real corner instead of 0 keeps the screen's
  // origin out of the result.
  Vec2 low = corners[0], high = corners[0];
  for (const Vec2 corner : corners) {
    low = glm::min(low, corner);
    high = glm::max(high, corner);
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

/// Whether an open panel covers the target. The panel that contains the target doesn't count. If the target
/// is in the top bar, only panels on layers above `UIShowLayer::Popup` count. The bar is above the others.
bool IsCovered(const SceneObject& target) {
  const UISystem& panels = UISystem::Instance();
  const Ref<Osprey::UI::UIBase> top = panels.TopUI();
  if (!top || target.GetNode().IsChildOf(top->GetNode())) return false;
  // `request` is null if the panel's data is missing or of another type. The panel then counts as
  // above the bar and covers even a target in the bar.
  const auto* const request = dynamic_cast<const UIPanelDataBase*>(top->UIPanelData.get());
  const bool isBelowBar = request && request->UIShowLayer <= UIShowLayer::Popup;
  Ref<Osprey::UI::UIBase> bar;
  return !isBelowBar || !panels.TryGetUI("UI_TopResource", bar) ||
         !target.GetNode().IsChildOf(bar->GetNode());
}

}  // namespace

// --- All steps with a target --------------------------------------------------------------

Area UI_TutorTargetStep::AreaOf(const SceneObject& target) {
  if (const Ref<Rect> rect = target.GetRect()) return Seen(*Camera::Interface(), *rect, rect->LocalArea());
  // An object in town has no rectangle. Use its collider, which receives its taps.
  const Ref<BoxCollider> collider = target.Get<BoxCollider>();
  // Without a collider, the result is a point at the node's origin. `FollowTarget` recognizes the
  // zero size and lets touches through the whole hole instead.
  if (!collider) return Seen(*Camera::Main(), target.GetNode(), {});
  // The offset is the middle of the collider, so half the size leads to its lower left corner:
  // offset (0, 1) and size (2, 2) give (-1, 0).
  const Vec2 corner = collider->Offset() - collider->Size() * 0.5f;
  return Seen(*Camera::Main(), target.GetNode(),
              {corner.x, corner.y, collider->Size().x, collider->Size().y});
}

std::function<std::optional<Area>()> UI_TutorTargetStep::PlaceOf(Ref<SceneObject> target) {
  // The checks run again at each call, so a hole closes while its target is hidden and reopens
  // afterwards. For a hole that takes touches, the tutorial is aborted if this lasts five seconds
  // without a break.
  return [target]() -> std::optional<Area> {
    if (!target || !target->ActiveInScene() || IsCovered(*target)) return std::nullopt;
    return AreaOf(*target);
  };
}

Ref<SceneObject> UI_TutorTargetStep::MakePointer(const UI_TutorLayer& layer) const {
  if (templateShowObject_.empty()) return {};
  const Ref<SceneObject> pointer = AssetSystem::Instance().Instantiate(templateShowObject_, layer.GetNode());
  if (!pointer) return {};
  const Vec3 scale = pointer->GetNode().LocalScale();
  // Multiplying keeps the template's own scale: (2, 2, 1) flipped in x becomes (-2, 2, 1).
  pointer->GetNode().SetLocalScale(scale * Vec3(FlipTemplateShowX ? -1 : 1, FlipTemplateShowY ? -1 : 1, 1));
  return pointer;
}

void UI_TutorTargetStep::Open(UI_TutorLayer& layer, Opening opening, Pointer pointer, HoleLook look) {
  const Ref<SceneObject> hole = AssetSystem::Instance().Instantiate("TutorHole", layer.GetNode());
  if (!hole) return;
  // The hole must be drawn before the dark layer, which is then drawn everywhere except in the hole.
  hole->GetNode().SetFirst();
  // Without a sprite in `look`, the hole keeps the sprite of its template and gets the ring.
  if (const Ref<Image> image = hole->Get<Image>(); image && look.image) {
    image->SetSprite(look.image);
    image->SetType(look.type);
  } else {
    opening.ring = AssetSystem::Instance().Instantiate("TutorRing", layer.GetNode());
  }
  if (pointer == Pointer::With) opening.pointer = MakePointer(layer);
  UI_TutorShowObject::ShowPointer(opening.pointer);
  // This has to come before `Init`, because `opening` is moved from there and its ring and pointer
  // would be lost to `OnEndTutor`.
  holes_.push_back({hole, opening.ring, opening.pointer, std::move(look.out)});
  hole->Add<UI_TudorTouchZoneFollow>()->Init(&layer, std::move(opening));
  // `Init` has already placed the hole once, so the animation starts from the right position.
  if (look.enter) look.enter->Run(hole);
}

void UI_TutorTargetStep::ShowDialog(UI_TutorLayer& layer) const {
  if (DialogInfo) DialogInfo->ShowDialoa(layer);
}

void UI_TutorTargetStep::MakeTouchable(const Ref<SceneObject>& target) {
  // Objects in town have no rectangle and are tapped through their collider. A control with a
  // graphic needs no extra image either.
  if (!target->GetRect() || target->Get<Graphic>()) return;
  hitImages_.push_back(target->Add<Image>());
  hitImages_.back()->SetColor(Color::Clear);
}

void UI_TutorTargetStep::ListenForTap(const Ref<SceneObject>& target, std::function<void()> tapped) {
  // The delegate is kept in a field because `OnEndTutor` needs the same one to remove it from the
  // button.
  ear_ = {target.Get(), std::move(tapped)};
  button_ = target->Get<Button>();
  if (button_) return button_->Clicked.Add(ear_);
  relay_ = target->GetOrAdd<UI_TutorClick>();
  relay_->OnClick.Add(ear_);
}

void UI_TutorTargetStep::OnEndTutor(UI_TutorLayer& layer) {
  UI_TutorAtomBaseData::OnEndTutor(layer);
  layer.Filter()->SetEnable(false);
  // The button outlives the step. If the delegate stayed, a later tap would call the callback of a
  // step that has ended. The relay needs no such call, since it is destroyed.
  if (button_) button_->Clicked.Remove(ear_);
  if (relay_) relay_->DestroyComponent();
  for (const Ref<Image>& image : hitImages_)
    if (image) image->DestroyComponent();
  // `holes_` is already empty when the loop starts, so a repeated call can't destroy the same
  // holes twice.
  for (Hole& one : std::exchange(holes_, {})) {
    if (one.ring) one.ring->Destroy();
    UI_TutorShowObject::HidePointer(one.pointer, templateShowObjectAutoDestory_);
    if (!one.hole) continue;
    // The hole can outlive the step while its exit animation plays. Its follower must go first, or
    // it could still resize the hole, change the touch zone of the next step or abort the
    // tutorial.
    if (const Ref<UI_TudorTouchZoneFollow> follower = one.hole->Get<UI_TudorTouchZoneFollow>())
      follower->DestroyComponent();
    if (!one.out) {
      one.hole->Destroy();
      continue;
    }
    const Tween out = one.out->Run(one.hole);
    // The callback holds its own reference to the hole, because `one` is gone when the animation
    // stops.
    out.OnStopped(one.hole.Get(), [hole = one.hole] { hole->Destroy(); });
  }
}

// --- A control of a panel -----------------------------------------------------------------

Ref<SceneObject> UI_TutorTouchUIObjet::FindControl() const {
  Ref<Osprey::UI::UIBase> panel;
  if (!UISystem::Instance().TryGetUI(WindowName_, panel)) return {};
  if (mControlFindType_ == ControlFindType::ePath) {
    const Ref<Node> control = panel->GetNode().FindChild(ControlPath_);
    return control ? Ref<SceneObject>(control->Object()) : Ref<SceneObject>();
  }
  // Several rows of the panel may have a control with this name. Choose the first visible one.
  const std::vector<Ref<Node>> controls =
      TransformExtension::GetChildrenByName(panel->GetNode(), ControlName_, true);
  const auto seen =
      std::ranges::find_if(controls, [](const Ref<Node>& one) { return one->Object().ActiveInScene(); });
  if (seen != controls.end()) return (*seen)->Object();
  // If no match is visible yet, the first one is still returned. The hole then stays closed until
  // the control appears or the follower's patience runs out.
  return controls.empty() ? Ref<SceneObject>() : Ref<SceneObject>(controls.front()->Object());
}

void UI_TutorTouchUIObjet::OnBeginTutor(UI_TutorLayer& layer) {
  const Ref<SceneObject> control = FindControl();
  if (!control)
    return UI_TutorManager::GiveUp(
        "the panel " + WindowName_ + " isn't open, or has no \"" +
        (mControlFindType_ == ControlFindType::ePath ? ControlPath_ : ControlName_) + "\"");
  if (NotUseMaskLayer) layer.SetAlpha(0);
  *UI_TutorManager::IsTutorialClickStoreItem = IsClickStoreItem;
  MakeTouchable(control);
  // A size of (0, 0) makes the hole as large as the control. A custom size only changes what is
  // visible: taps still pass only within the control's own area, unless that area has no size.
  Open(layer, {.target = PlaceOf(control),
               .size = CustomizeSize ? MaskImageSize_ : Vec2(0, 0),
               .delay = mDelayTouchVaildTime_,
               .follows = mEnableMaskObjectAlwaysFollowControl_});
  const Ref<MergeController> board = *MergeController::CurrentController;
  // If there is no board or nothing is selected, the step goes on with one hole.
  if (FocusMergeSelectedItem && board && board->currentSelectItemData) {
    const Ref<MergeItem> view = board->currentSelectItemData->ItemGO;
    if (!view) return UI_TutorManager::GiveUp("the selected item can't be seen");
    OpenSecond(layer, {.target = PlaceOf(view->Object()), .size = FocusMaskImageSize_},
               {FocusMaskImage_, FocusMaskImageType_, FocusMaskImageEnterAction_, FocusMaskImageOutAction_});
  }
  ShowDialog(layer);
  // `GoOnFromHere` is called now, while this step is beginning; only the function that it returns
  // waits for the tap.
  ListenForTap(control, UI_TutorManager::GoOnFromHere());
}

void UI_TutorTouchUIObjet::OnEndTutor(UI_TutorLayer& layer) {
  UI_TutorTargetStep::OnEndTutor(layer);
  // The alpha is restored only if this step has changed it.
  if (NotUseMaskLayer) layer.SetAlpha(UI_TutorLayer::DarkAgain);
  *UI_TutorManager::IsTutorialClickStoreItem = false;
}

std::string UI_TutorTouchUIObjet::CheckMember() const {
  if (WindowName_.empty()) return "窗体名称非法 (WindowName is empty)";
  // Only the field that `FindControl` will use is checked, so with `ePath` an empty `ControlName_`
  // is no mistake.
  if (mControlFindType_ == ControlFindType::eName)
    return ControlName_.empty() ? "控件名称非法 (ControlName is empty)" : "";
  return ControlPath_.empty() ? "控件路径非法 (ControlPath is empty)" : "";
}

}  // namespace tansy
