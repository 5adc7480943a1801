#include "engine/input/PointerEvents.h"

#include <algorithm>
#include <cmath>

#include "base/Guard.h"
#include "base/RunState.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/Screen.h"
#include "engine/input/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Interface.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

namespace {

/// The state of one finger's touch. `pressed`, `dragged` and `hovered` receive the callbacks for presses,
/// drags and hovering. `tapped` receives a tap if the finger lets go on it. Each may be null.
struct Gesture {
  PointerEvent event;
  Ref<SceneObject> pressed;
  Ref<SceneObject> tapped;
  Ref<SceneObject> dragged;
  Ref<SceneObject> hovered;
  /// The components whose OnDragBegin was called, but whose OnDragEnd was not called yet.
  std::vector<Ref<Component>> dragging;
};

struct PointerState {
  std::vector<Gesture> gestures;
  std::function<std::vector<WorldHit>(const Camera&, Vec2)> worldHits;
  Multicast<SceneObject&> tapping;
};

RunState<PointerState> Pointers;

struct Notice {
  Callback callback;
  std::string_view name;
  void (Component::*call)(PointerEvent&);
};

constexpr Notice Press{Callback::Press, "OnPress", &Component::OnPress};
constexpr Notice Release{Callback::Release, "OnRelease", &Component::OnRelease};
constexpr Notice Tap{Callback::Tap, "OnTap", &Component::OnTap};
constexpr Notice DragBegin{Callback::DragBegin, "OnDragBegin", &Component::OnDragBegin};
constexpr Notice DragMove{Callback::DragMove, "OnDragMove", &Component::OnDragMove};
constexpr Notice DragEnd{Callback::DragEnd, "OnDragEnd", &Component::OnDragEnd};
constexpr Notice Wheel{Callback::Scroll, "OnScroll", &Component::OnScroll};

constexpr uint32_t Only(Callback callback) { return static_cast<uint32_t>(callback); }
constexpr uint32_t AnyPress = Callback::Press | Callback::Release;
constexpr uint32_t AnyDrag = Callback::DragBegin | Callback::DragMove | Callback::DragEnd;

// --- Hit tests -----------------------------------------------------------------

struct Hit {
  Ref<SceneObject> object;
  Ref<Camera> camera;
};

std::vector<Ref<Component>> ComponentsWith(const SceneObject& object, uint32_t callbacks) {
  std::vector<Ref<Component>> found = object.GetAll<Component>();
  std::erase_if(found,
                [callbacks](const Ref<Component>& one) { return !(one->Type().callbacks & callbacks); });
  return found;
}

bool IsTaken(const Hit& hit, Vec2 pixel) {
  for (const Ref<Component>& component : ComponentsWith(*hit.object, Only(Callback::TouchPointValid))) {
    bool isTaken = true;
    if (component && component->IsActive() && hit.camera)
      Lifecycle::CallGuarded(*component, "IsTouchPointValid",
                             [&] { isTaken = component->IsTouchPointValid(pixel, *hit.camera); });
    if (!isTaken) return false;
  }
  return true;
}

/// Visits the interface objects under a pixel, topmost first, until the visitor returns false.
template <class Visitor>
void VisitInterfaceHits(Vec2 pixel, const Visitor& visit) {
  for (const Ref<Graphic>& graphic : Interface::HitsAt(pixel)) {
    if (!graphic) continue;
    const Ref<Canvas> canvas = graphic->Object().GetInParents<Canvas>();
    const Hit hit{graphic->Object(), canvas ? canvas->WorldCamera() : Camera::Interface()};
    if (IsTaken(hit, pixel) && !visit(hit)) return;
  }
}

Hit TopmostAt(Vec2 pixel) {
  Hit top;
  VisitInterfaceHits(pixel, [&top](const Hit& hit) {
    top = hit;
    return false;
  });
  const Ref<Camera> camera = Camera::Main();
  if (top.object || !camera) return top;
  for (const WorldHit& one : PointerEvents::WorldHitsAt(*camera, pixel))
    if (one.object && IsTaken({one.object, camera}, pixel)) return {one.object, camera};
  return {{}, camera};
}

// --- Receivers -------------------------------------------------------------------

bool IsInteractable(const SceneObject& object) {
  for (const Ref<Selectable>& selectable : object.GetAll<Selectable>())
    if (!selectable->Interactable()) return false;
  for (const Node* node = &object.GetNode(); node; node = node->ParentPointer()) {
    const Ref<CanvasGroup> group = node->Object().Get<CanvasGroup>();
    if (!group || !group->Enabled()) continue;
    if (!group->Interactable()) return false;
    if (group->IgnoreParents()) return true;
  }
  return true;
}

/// Whether the touched object lies in a list that is still gliding. The touch then stops the list and presses
/// nothing.
bool IsOnGlidingList(const Ref<SceneObject>& hit) {
  const Ref<ScrollView> view = hit ? hit->GetInParents<ScrollView>() : Ref<ScrollView>();
  return view && view->IsGliding();
}

bool CanTake(const Ref<SceneObject>& object, uint32_t callbacks) {
  if (!object || object->IsDestroyed() || !IsInteractable(*object)) return false;
  const std::vector<Ref<Component>> components = ComponentsWith(*object, callbacks);
  return std::any_of(components.begin(), components.end(),
                     [](const Ref<Component>& one) { return one->IsActive(); });
}

/// Returns the nearest object, from `hit` upwards, that has a component with one of these callbacks. Null if
/// there is none, if the object is not interactable, or if all these components are inactive.
Ref<SceneObject> ReceiverOf(const Ref<SceneObject>& hit, uint32_t callbacks) {
  if (!hit || hit->IsDestroyed()) return {};
  for (Node* node = &hit->GetNode(); node; node = node->ParentPointer()) {
    const Ref<SceneObject> object = node->Object();
    if (!ComponentsWith(*object, callbacks).empty())
      return CanTake(object, callbacks) ? object : Ref<SceneObject>();
  }
  return {};
}

/// Returns the object to drag: usually `nearest`. If `nearest` is a list that doesn't scroll in the direction
/// of the movement, returns the next parent that can be dragged in this direction, if there is one.
Ref<SceneObject> DraggedAlong(Vec2 movement, const Ref<SceneObject>& nearest) {
  const Axis axis = std::abs(movement.x) > std::abs(movement.y) ? Axis::Horizontal : Axis::Vertical;
  for (Ref<SceneObject> object = nearest; object;) {
    const Ref<ScrollView> view = object->Get<ScrollView>();
    if (!view || view->Scrolls(axis) || ComponentsWith(*object, AnyDrag).size() > 1) return object;
    Node* const above = object->GetNode().ParentPointer();
    object = above ? ReceiverOf(above->Object(), AnyDrag) : Ref<SceneObject>();
  }
  return nearest;
}

/// Calls the callback that `notice` names on all active components of the object. If one of them deactivates
/// the object, the others are still called.
void CallReceivers(const Ref<SceneObject>& object, const Notice& notice, Gesture& gesture) {
  if (!object || object->IsDestroyed()) return;
  std::vector<Ref<Component>> receivers = ComponentsWith(*object, Only(notice.callback));
  std::erase_if(receivers, [](const Ref<Component>& one) { return !one->IsActive(); });
  if (notice.callback == Callback::DragBegin || notice.callback == Callback::DragMove)
    for (const Ref<Component>& one : receivers)
      if (std::find(gesture.dragging.begin(), gesture.dragging.end(), one) == gesture.dragging.end())
        gesture.dragging.push_back(one);
  for (const Ref<Component>& one : receivers)
    if (one) Lifecycle::CallGuarded(*one, notice.name, [&] { (one.Get()->*notice.call)(gesture.event); });
}

bool IsAnyoneHovering() {
  const std::vector<ComponentType*>& types = ComponentType::All();
  return std::any_of(types.begin(), types.end(), [](const ComponentType* type) {
    return type->Has(Callback::Hover) && !type->active.empty();
  });
}

void TellHover(const Ref<SceneObject>& object, bool inside) {
  if (!object || object->IsDestroyed()) return;
  for (const Ref<Component>& one : ComponentsWith(*object, Only(Callback::Hover)))
    if (one && one->IsActive()) Lifecycle::CallGuarded(*one, "OnHover", [&] { one->OnHover(inside); });
}

void Hover(Gesture& gesture, const Ref<SceneObject>& hit) {
  const Ref<SceneObject> now = ReceiverOf(hit, Only(Callback::Hover));
  if (now == gesture.hovered) return;
  TellHover(std::exchange(gesture.hovered, now), false);
  TellHover(now, true);
}

// --- Gestures ------------------------------------------------------------------------

void Begin(const Touch& touch) {
  const Hit hit = TopmostAt(touch.position);
  Gesture& gesture = Pointers->gestures.emplace_back();
  PointerEvent& event = gesture.event;
  event.position = event.pressPosition = touch.position;
  event.finger = touch.id;
  event.camera = hit.camera ? hit.camera : Camera::Interface();
  event.target = hit.object;
  if (!IsOnGlidingList(hit.object)) {
    gesture.pressed = ReceiverOf(hit.object, AnyPress);
    gesture.tapped = ReceiverOf(hit.object, Only(Callback::Tap));
  }
  gesture.dragged = ReceiverOf(hit.object, AnyDrag);
  Hover(gesture, hit.object);
  CallReceivers(gesture.pressed, Press, gesture);
}

bool HasMoved(const PointerEvent& event) {
  return glm::distance(event.position, event.pressPosition) / Screen::PixelsPerUnit() >=
         PointerEvents::DragThreshold;
}

void Move(Gesture& gesture) {
  PointerEvent& event = gesture.event;
  if (IsAnyoneHovering()) Hover(gesture, TopmostAt(event.position).object);
  if (!event.dragging) {
    if (!HasMoved(event) || !CanTake(gesture.dragged, AnyDrag)) return;
    event.dragging = true;
    gesture.dragged = DraggedAlong(event.position - event.pressPosition, gesture.dragged);
    // If a drag begins on a button but scrolls the list around it, its end must not tap the button.
    if (gesture.tapped != gesture.dragged) gesture.tapped = nullptr;
    if (gesture.pressed != gesture.dragged)
      CallReceivers(std::exchange(gesture.pressed, nullptr), Release, gesture);
    CallReceivers(gesture.dragged, DragBegin, gesture);
  }
  if (gesture.dragged && IsInteractable(*gesture.dragged)) CallReceivers(gesture.dragged, DragMove, gesture);
}

/// Returns the object that is tapped when the finger lets go. This is the object under the finger, with one
/// exception: a pressed button is drawn smaller, so a finger at its edge may now lie beside it. If the finger
/// has not moved, the button is still tapped.
Ref<SceneObject> TappedBy(const Gesture& gesture) {
  const PointerEvent& event = gesture.event;
  const auto at = [](Vec2 pixel) { return ReceiverOf(TopmostAt(pixel).object, Only(Callback::Tap)); };
  const Ref<SceneObject> hit = at(event.position);
  const Ref<Rect> rect = gesture.tapped->GetRect();
  if (hit == gesture.tapped || !rect || !event.camera || HasMoved(event)) return hit;
  // The finger may lie just outside the shrunk button. So also check a point nearer to the middle of the
  // button: at this fraction of the way from the finger to the middle. If something else covers the button
  // there, the button is not tapped.
  constexpr float TowardsMiddle = 0.3f;
  const Vec2 middle(event.camera->WorldToScreen(rect->ToWorld(Vec3(rect->LocalArea().Center(), 0))));
  return at(glm::mix(event.position, middle, TowardsMiddle)) == gesture.tapped ? gesture.tapped : hit;
}

void CancelDrag(Component& component) {
  if (component.Type().Has(Callback::DragCancel))
    Lifecycle::CallGuarded(component, "OnDragCancel", [&component] { component.OnDragCancel(); });
}

void End(Gesture& gesture, bool isCancelled, const PointerEvents::TapFilter& mayTap) {
  // Find the tapped object before any callback runs, since callbacks may move objects.
  Ref<SceneObject> tapped;
  if (!isCancelled && gesture.tapped) tapped = TappedBy(gesture);
  CallReceivers(gesture.pressed, Release, gesture);
  if (tapped && tapped == gesture.tapped && IsInteractable(*tapped) && (!mayTap || mayTap(*tapped))) {
    if (!gesture.event.dragging) Pointers->tapping.RaiseGuarded("[PointerEvents.Tapping]", *tapped);
    CallReceivers(tapped, Tap, gesture);
  }
  const Ref<SceneObject> dragged = std::exchange(gesture.dragged, nullptr);
  const std::vector<Ref<Component>> dragging = std::exchange(gesture.dragging, {});
  if (isCancelled)
    for (const Ref<Component>& component : dragging) {
      if (component) CancelDrag(*component);
    }
  else if (gesture.event.dragging)
    CallReceivers(dragged, DragEnd, gesture);
  Hover(gesture, nullptr);
}

}  // namespace

void PointerEvents::ProcessTouch(const Touch& touch, const TapFilter& mayTap) {
  if (touch.phase == TouchPhase::Began) {
    Begin(touch);
    return;
  }
  std::vector<Gesture>& gestures = Pointers->gestures;
  const auto place = std::find_if(gestures.begin(), gestures.end(),
                                  [&touch](const Gesture& one) { return one.event.finger == touch.id; });
  if (place == gestures.end()) return;
  place->event.position = touch.position;
  place->event.delta = touch.delta;
  if (touch.delta != Vec2(0, 0)) Move(*place);
  if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) return;
  End(*place, touch.phase == TouchPhase::Cancelled, mayTap);
  gestures.erase(place);
}

bool PointerEvents::IsDragging(int finger) {
  return std::ranges::any_of(Pointers->gestures, [finger](const Gesture& one) {
    return one.event.finger == finger && !one.dragging.empty();
  });
}

Multicast<SceneObject&>& PointerEvents::Tapping() { return Pointers->tapping; }

Ref<SceneObject> PointerEvents::HitAt(Vec2 pixel) { return TopmostAt(pixel).object; }

void PointerEvents::Scroll(Vec2 pixel, Vec2 movement) {
  const Hit hit = TopmostAt(pixel);
  Gesture gesture;
  gesture.event.position = gesture.event.pressPosition = pixel;
  gesture.event.scroll = movement;
  gesture.event.camera = hit.camera ? hit.camera : Camera::Interface();
  gesture.event.target = hit.object;
  CallReceivers(ReceiverOf(hit.object, Only(Callback::Scroll)), Wheel, gesture);
}

void PointerEvents::SetWorldHits(std::function<std::vector<WorldHit>(const Camera&, Vec2)> provider) {
  Pointers->worldHits = std::move(provider);
}

std::vector<WorldHit> PointerEvents::WorldHitsAt(const Camera& camera, Vec2 pixel) {
  std::vector<WorldHit> hits = BoxCollider::HitsAt(camera, pixel);
  if (Pointers->worldHits)
    RunGuarded("[PointerEvents.WorldHits]", [&] {
      const std::vector<WorldHit> others = Pointers->worldHits(camera, pixel);
      hits.insert(hits.end(), others.begin(), others.end());
    });
  std::stable_sort(hits.begin(), hits.end(),
                   [](const WorldHit& a, const WorldHit& b) { return a.depth < b.depth; });
  return hits;
}

void PointerEvents::CancelDrags(Component& component) {
  if (!Pointers.Exists()) return;
  const SceneObject& object = component.Object();
  const bool isGone = !object.ActiveInScene() || object.IsDestroyed();
  for (Gesture& gesture : Pointers->gestures) {
    const bool wasDragged = std::erase(gesture.dragging, Ref<Component>(component)) > 0;
    // Forget an inactive object: it may be reused for another purpose before the gesture ends.
    for (Ref<SceneObject>* role : {&gesture.pressed, &gesture.tapped, &gesture.dragged, &gesture.hovered})
      if (isGone && *role == &object) *role = nullptr;
    if (wasDragged) CancelDrag(component);
  }
}

void PointerEvents::CancelDrags(const SceneObject& branch) {
  if (!Pointers.Exists()) return;
  for (const Gesture& gesture : Pointers->gestures) {
    if (!gesture.dragged ||
        !(gesture.dragged == &branch || gesture.dragged->GetNode().IsChildOf(branch.GetNode())))
      continue;
    for (const Ref<Component>& component : std::vector(gesture.dragging))
      if (component) CancelDrags(*component);
  }
}

std::optional<Vec2> PointerEvent::PointOn(const Rect& rect) const {
  const Ref<Camera> seenBy = camera ? camera : Camera::Interface();
  Vec2 point;
  return seenBy && rect.ScreenToLocal(position, *seenBy, point) ? std::optional(point) : std::nullopt;
}

std::vector<Ref<SceneObject>> Pointer::HitAll(Vec2 pixel) {
  std::vector<Ref<SceneObject>> hits;
  VisitInterfaceHits(pixel, [&hits](const Hit& hit) {
    hits.push_back(hit.object);
    return true;
  });
  return hits;
}

}  // namespace tansy
