#include "game/lessons/UI_TutorLayer.h"

#include "engine/assets/Texts.h"
#include "engine/core/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/lessons/UI_TutorManager.h"

namespace tansy {

COMPONENT(UI_TutorLayer)
COMPONENT(UI_TutorShowObject)
COMPONENT(UI_TudorTouchZoneFollow)
MEMBERS_OF(UI_TutorLayer, MaskLayer_, DialogObj, NameText, DialogText)
MEMBERS_OF(UI_TutorShowObject, EnterAction_, OutAction_)

namespace {

constexpr const char* GuidesName = "Obj/Role/Name/C1";
/// Seconds after which a tutorial is aborted if the player can't see its target. They would be stuck, because
/// all other touches are blocked.
constexpr float Patience = 5;
/// How much wider and higher the glowing ring is than the hole that it surrounds, in interface units.
constexpr float AroundHole = 18;

void Place(const Ref<SceneObject>& object, Vec2 middle, Vec2 size) {
  const Ref<Rect> rect = object ? object->GetRect() : Ref<Rect>();
  if (!rect) return;
  rect->SetAnchoredPos(middle);
  if (size != Vec2(0, 0)) rect->SetSize(size);
}

}  // namespace

// --- The dark layer and the guide ---------------------------------------------------------

void UI_TutorLayer::OnCreate() {
  if (MaskLayer_) UI_RayIgnore_ = MaskLayer_->GetOrAdd<UI_RayIgnore>();
  HideDialog();
}

void UI_TutorLayer::HideDialog() {
  if (DialogObj) DialogObj->SetActive(false);
}

void UI_TutorLayer::SetDialogByKey(const std::string& key, float height) {
  SetDialogByContent(Texts::Get(key), height);
}

void UI_TutorLayer::SetDialogByContent(const Wording& text, float height) {
  if (!DialogObj) return;
  DialogObj->SetActive(true);
  if (NameText) NameText->SetText(Texts::Get(GuidesName));
  Node& place = DialogObj->GetNode();
  place.SetLocalPosition({place.LocalPosition().x, height, 0});
  DialogText->SetText(text);
  if (const Ref<CanvasGroup> guide = DialogObj->Get<CanvasGroup>()) {
    Tween::StopAll(guide);
    guide->SetAlpha(0);
    Tween::Alpha(guide, 1, 0.2f);
  }
}

void UI_TutorLayer::Clear() {
  for (const Ref<Node>& child : GetNode().Children())
    if (!MaskLayer_ || child != &MaskLayer_->GetNode()) child->Object().Destroy();
  if (UI_RayIgnore_) UI_RayIgnore_->SetEnable(false);
  HideDialog();
}

// --- Pointers -----------------------------------------------------------------------------

void UI_TutorShowObject::ShowPointer(const Ref<SceneObject>& pointer) {
  if (!pointer) return;
  for (const Ref<UI_TutorShowObject>& part : pointer->AllInChildren<UI_TutorShowObject>())
    part->RunEnterAction();
}

void UI_TutorShowObject::HidePointer(const Ref<SceneObject>& pointer, bool destroys) {
  if (!pointer) return;
  if (destroys) return pointer->Destroy();
  for (const Ref<UI_TutorShowObject>& part : pointer->AllInChildren<UI_TutorShowObject>())
    part->RunOutAction();
}

void UI_TutorShowObject::RunEnterAction() {
  if (EnterAction_) EnterTween_ = EnterAction_->Run(Object());
}

void UI_TutorShowObject::RunOutAction() {
  EnterTween_.Stop();
  if (OutAction_) OutAction_->Run(Object());
}

// --- Holes --------------------------------------------------------------------------------

void UI_TudorTouchZoneFollow::Init(Ref<UI_TutorLayer> layer, Opening opening) {
  mUI_TutorLayer_ = layer;
  opening_ = std::move(opening);
  FollowTarget(0);
}

void UI_TudorTouchZoneFollow::FollowTarget(float seconds) {
  if (!mUI_TutorLayer_ || !opening_.target) return;
  std::optional<Area> seen = opening_.target();
  if (seen && !opening_.follows) {
    firstArea_ = firstArea_.value_or(*seen);
    // The hole doesn't follow its target. If the target has left the hole, treat it as missing.
    seen = firstArea_->Contains(seen->Center()) ? firstArea_ : std::nullopt;
  }
  for (const Ref<SceneObject>& mark : {opening_.ring, opening_.pointer})
    if (mark && mark->ActiveSelf() != seen.has_value()) mark->SetActive(seen.has_value());
  if (!seen) {
    if (const Ref<Rect> hole = Object().GetRect()) hole->SetSize({0, 0});
    // If the missing target doesn't have to be tapped, the player can finish the step without seeing it, so
    // don't abort the tutorial.
    if (!opening_.takesTouches) return;
    mUI_TutorLayer_->Filter()->SetEnable(false);
    missingSeconds_ += seconds;
    if (missingSeconds_ >= Patience) UI_TutorManager::GiveUp("its target can't be seen");
    return;
  }
  missingSeconds_ = 0;
  const Ref<Camera> camera = Camera::Interface();
  const Node& layer = mUI_TutorLayer_->GetNode();
  const auto toLayer = [&](Vec2 pixel) { return Vec2(layer.ToLocal(camera->ScreenToWorld(pixel))); };
  const Vec2 low = toLayer({seen->x, seen->y}), high = toLayer({seen->Right(), seen->Top()});
  const Vec2 target = high - low;
  const Vec2 from = low - opening_.grownLow * target;
  const Vec2 to = high + opening_.grownHigh * target;
  const Vec2 size = opening_.size == Vec2(0, 0) ? to - from : opening_.size;
  Place(Object(), (from + to) * 0.5f, size);
  Place(opening_.ring, (from + to) * 0.5f, size + AroundHole);
  Place(opening_.pointer, (low + high) * 0.5f, {0, 0});

  opening_.delay -= seconds;
  if (!opening_.takesTouches || opening_.delay > 0) return;
  Area zone = *seen;
  // An object in town without a collider has no size. In this case, let touches pass through the whole hole.
  if (target == Vec2(0, 0)) {
    const auto toPixel = [&](Vec2 point) {
      return Vec2(camera->WorldToScreen(layer.ToWorld(Vec3(point, 0))));
    };
    const Vec2 corner = toPixel(low - size * 0.5f), other = toPixel(low + size * 0.5f);
    zone = {corner.x, corner.y, other.x - corner.x, other.y - corner.y};
  }
  mUI_TutorLayer_->Filter()->SetNotIgnoreScreenZone(zone.x, zone.Right(), zone.Top(), zone.y);
}

}  // namespace tansy
