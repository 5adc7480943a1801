/*
 * Plays the states of an AnimatorData on the object and the nodes below it. Each layer has a
 * current state and, during a cross-fade, a next one. `Update` moves the time of all layers on,
 * then `ShowPose` combines their poses and applies them to the nodes. When nothing is left to
 * move, `Animate` returns false and the engine stops calling it, so methods that start something
 * must wake the component again.
 */
#include "engine/effects/Animator.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Drawable.h"

namespace tansy {

// The running layers, the parts and the parameters are not among the members, so a clone starts
// afresh from `start_`.
COMPONENT(Animator)
MEMBERS_OF(Animator, data_, start_, speed_, framesPerSecond_)

namespace {

constexpr float ParameterFade = 0.1f;

/// Returns the opacity of the object's CanvasGroup, or else of its Drawable; 1 if it has neither.
float AlphaOf(const SceneObject& object) {
  if (const Ref<CanvasGroup> group = object.Get<CanvasGroup>()) return group->Alpha();
  const Ref<Drawable> drawable = object.Get<Drawable>();
  return drawable ? drawable->Alpha() : 1;
}

// Chooses the target in the same order as `AlphaOf`, so that the opacity is written where it was
// read.
void SetAlphaOf(const SceneObject& object, float alpha) {
  if (const Ref<CanvasGroup> group = object.Get<CanvasGroup>())
    group->SetAlpha(alpha);
  else if (const Ref<Drawable> drawable = object.Get<Drawable>())
    drawable->SetAlpha(alpha);
}

}  // namespace

int32_t Animator::Hash(std::string_view name) {
  uint32_t hash = 2166136261u;
  // This is 32-bit FNV-1a. The cast to uint8_t makes the result independent of whether char is
  // signed.
  for (const char letter : name) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619u;
  return static_cast<int32_t>(hash);
}

// --- States ------------------------------------------------------------------------

void Animator::OnCreate() {
  if (start_.empty() && data_ && !data_->states.Empty()) start_ = data_->states.EntryAt(0).first;
  // Layers exist already if `Play` was called earlier; that state is kept.
  if (layers_.empty() && !start_.empty()) Play(start_);
}

void Animator::OnEditorValidate() {
  if (data_ && !start_.empty() && !data_->states.Has(start_))
    Log::Warning("[Animator] " + Object().Path() + ": its data has no state \"" + start_ +
                 "\"; nothing moves");
}

// Adds empty layers up to the index, so layer 2 on an empty list also creates 0 and 1. Negative
// numbers mean layer 0. Growing may move the layers, which invalidates references to them.
Animator::Layer& Animator::LayerAt(int layer) {
  const auto index = static_cast<size_t>(std::max(layer, 0));
  if (index >= layers_.size()) layers_.resize(index + 1);
  return layers_[index];
}

Animator::Running Animator::MakeRunning(const std::string& name, double normalizedTime) const {
  const AnimatorData::State* const state = data_ ? data_->states.Find(name) : nullptr;
  // A missing state or one without a length runs for 1 second, so divisions by the length are
  // always possible.
  const float length = state && state->length > 0 ? state->length : 1;
  return {{name, Hash(name), length, normalizedTime}, state};
}

void Animator::Play(const std::string& state, int layer, float normalizedTime) {
  // The first state played becomes the one to return to if no start was set.
  if (start_.empty()) start_ = state;
  // Replaces the whole layer, which also ends a running cross-fade.
  LayerAt(layer) = {.current = MakeRunning(state, normalizedTime)};
  ShowPose();
  WakeAnew();
}

void Animator::Play(int32_t hash, int layer, float normalizedTime) {
  // The name is copied, because `Play` replaces the layer it may come from. States of the data
  // take precedence over running ones; an unknown hash does nothing.
  std::string name;
  for (const Layer& one : layers_)
    for (const Running* running : {&one.current, &one.next})
      if (running->info.hash == hash) name = running->info.name;
  if (data_)
    for (const auto& [state, content] : data_->states)
      if (Hash(state) == hash) name = state;
  if (!name.empty()) Play(name, layer, normalizedTime);
}

void Animator::CrossFade(const std::string& state, float seconds, int layer) {
  Layer& at = LayerAt(layer);
  if (at.current.info.name.empty() || seconds <= 0) return Play(state, layer);
  // If a fade is interrupted, the state that was fading in becomes the current one, and the older
  // one is dropped.
  if (!at.next.info.name.empty()) at.current = std::move(at.next);
  at.next = MakeRunning(state, 0);
  at.fade = seconds;
  at.faded = 0;
  WakeAnew();
}

Animator::StateInfo Animator::CurrentState(int layer) const {
  const auto index = static_cast<size_t>(std::max(layer, 0));
  return index < layers_.size() ? layers_[index].current.info : StateInfo();
}

Animator::StateInfo Animator::NextState(int layer) const {
  const auto index = static_cast<size_t>(std::max(layer, 0));
  return index < layers_.size() ? layers_[index].next.info : StateInfo();
}

void Animator::SetSpeed(float speed) {
  // The speed is infinite or NaN if the caller has divided by 0. Hold the pose then.
  speed_ = std::isfinite(speed) ? speed : 0;
  // At speed 0 the component drops out of the engine's list, so a new speed has to enter it again.
  Wake();
}

bool Animator::GetBool(std::string_view name) const {
  return std::find(parametersOn_.begin(), parametersOn_.end(), name) != parametersOn_.end();
}

void Animator::SetBool(const std::string& name, bool value) {
  // Also keeps each name in the list at most once.
  if (GetBool(name) == value) return;
  const std::string before = HomeState();
  if (value)
    parametersOn_.push_back(name);
  else
    std::erase(parametersOn_, name);
  const std::string home = HomeState();
  // Fades only if the home state differs. With "walk" on, switching "run" on fades to "run", and
  // switching it off fades back to "walk", provided both are states.
  if (home != before && !home.empty()) CrossFade(home, ParameterFade);
}

std::string Animator::HomeState() const {
  // Searches from the back, so the parameter switched on last wins. Names without a state are
  // passed over; without data, every name counts.
  const auto found =
      std::find_if(parametersOn_.rbegin(), parametersOn_.rend(),
                   [this](const std::string& name) { return !data_ || data_->states.Has(name); });
  return found == parametersOn_.rend() ? start_ : *found;
}

// The layer must be an element of `layers_`, not a copy, because its address tells whether it is
// the first.
std::string Animator::NextStateOf(const Layer& layer) const {
  const auto& [info, state] = layer.current;
  if (info.name.empty() || !layer.current.IsOver()) return "";
  if (state && !state->next.empty()) return state->next;
  // A finished state with parts holds its last pose. Only an empty state on the first layer gives
  // way to the home state.
  const bool hasContent = state && !state->parts.Empty();
  const std::string home = hasContent || &layer != &layers_.front() ? "" : HomeState();
  // Without this check, a finished home state would start itself again and again.
  return home == info.name ? "" : home;
}

// --- Time --------------------------------------------------------------------------

bool Animator::Animate(float seconds) {
  Update(seconds);
  return speed_ > 0 && std::any_of(layers_.begin(), layers_.end(), [this](const Layer& layer) {
           return !layer.next.info.name.empty() || !NextStateOf(layer).empty() ||
                  (!layer.current.info.name.empty() && !layer.current.IsOver());
         });
}

void Animator::Update(float seconds) {
  Vec3 way(0, 0, 0);
  // A negative speed counts as 0; at speed 2, a frame of 0.05 seconds moves the states by 0.1.
  for (Layer& layer : layers_) way += Move(layer, std::max(seconds * speed_, 0.0f));
  ShowPose();
  // Raised after the pose is shown. The way is in the node's own axes and is turned by its
  // rotation first.
  if (!RootMoved.Empty()) RootMoved.Raise(GetNode().Rotation() * way);
}

Vec3 Animator::Move(Layer& layer, float seconds) {
  Vec3 way(0, 0, 0);
  for (Running* running : {&layer.current, &layer.next}) {
    if (running->info.name.empty()) continue;
    // Subtracting the movement before the step and adding it afterwards leaves the distance
    // covered in this step.
    way -= running->Movement();
    running->info.normalizedTime += seconds / running->info.length;
    way += running->Movement();
  }
  if (!layer.next.info.name.empty()) {
    layer.faded += seconds;
    if (layer.faded >= layer.fade) layer = {.current = std::move(layer.next)};
  } else if (const std::string follower = NextStateOf(layer); !follower.empty()) {
    // Carries the time beyond the end over to the follower. At 1.25 passes of 2 seconds, 0.5
    // seconds remain, so a follower 1 second long starts at 0.5.
    const double rest = (layer.current.info.normalizedTime - 1) * layer.current.info.length;
    layer.current = MakeRunning(follower, 0);
    layer.current.info.normalizedTime = rest / layer.current.info.length;
  }
  return way;
}

// --- Poses -------------------------------------------------------------------------

Pose Animator::Running::PoseOf(const std::string& part) const {
  const Motion* const motion = state ? state->parts.Find(part) : nullptr;
  if (!motion) return {};
  const double passes = info.normalizedTime;
  // A loop at 2.25 passes shows the place at 0.25; any other state stops at its end.
  const double place = state->loop ? passes - std::floor(passes) : std::min(passes, 1.0);
  return motion->At(info.length * static_cast<float>(place));
}

Vec3 Animator::Running::Movement() const {
  const Motion* const motion = state ? state->parts.Find("") : nullptr;
  if (!motion) return {0, 0, 0};
  const Vec3 pass = motion->At(info.length).place - motion->At(0).place;
  // Adds the way of all completed passes, so a loop doesn't jump back: at 2.5 passes of 3 units
  // each, it is 6 plus the place at half a pass.
  return PoseOf("").place + pass * static_cast<float>(state->loop ? std::floor(info.normalizedTime) : 0);
}

Pose Animator::Layer::PoseOf(const std::string& part) const {
  const Pose pose = current.PoseOf(part);
  // With 0.025 of 0.1 seconds faded, the next pose counts for a quarter. `CrossFade` sets a next
  // state only with a positive fade, so this doesn't divide by 0.
  return next.info.name.empty() ? pose : pose.Towards(next.PoseOf(part), std::min(faded / fade, 1.0f));
}

void Animator::FindParts(const Running& running) {
  if (!running.state) return;
  for (const auto& [path, motion] : running.state->parts) {
    if (parts_.Has(path)) continue;
    Part part;
    part.node = path.empty() ? Ref<Node>(GetNode()) : GetNode().FindChild(path);
    if (part.node) {
      // Scale and opacity are read once, before the animation first changes them, and serve as the
      // base for all later poses.
      part.scale = part.node->LocalScale();
      part.alpha = AlphaOf(part.node->Object());
    } else {
      Log::Warning("[Animator] " + Object().Path() + " has no " + path + " for " + running.info.name + ".");
    }
    // Stored even if the node is missing, so that the warning appears only once per path.
    parts_.Set(path, part);
  }
}

void Animator::ShowPose() {
  for (const Layer& layer : layers_)
    for (const Running* running : {&layer.current, &layer.next}) FindParts(*running);
  // Covers all parts found so far, not just those of the running states. A part that no state
  // moves any more gets the neutral pose and so returns to its base.
  for (auto& [path, part] : parts_) {
    Pose pose;
    for (const Layer& layer : layers_) pose = pose * layer.PoseOf(path);
    // While RootMoved has listeners, the object's own place is left to them.
    if (part.node) Show(part, pose, !path.empty() || RootMoved.Empty());
  }
}

// Place and angle are applied as the difference from the pose shown last, so movement by other
// code is kept: from 10 to 12, the node moves by 2. Scale and opacity are set from their base
// values and replace such changes.
void Animator::Show(Part& part, const Pose& pose, bool isMoved) const {
  Node& node = *part.node;
  const Pose& shown = part.shown;
  if (pose.place != shown.place && isMoved)
    node.SetLocalPosition(node.LocalPosition() + pose.place - shown.place);
  if (pose.angle != shown.angle)
    node.SetLocalRotation(node.LocalRotation() * Node::FromEuler({0, 0, pose.angle - shown.angle}));
  if (pose.scale != shown.scale) node.SetLocalScale(part.scale * Vec3(pose.scale, 1));
  if (pose.alpha != shown.alpha) SetAlphaOf(node.Object(), part.alpha * pose.alpha);
  // Has to come last, as `shown` refers to this field. The place is recorded even if it was not
  // applied, so it isn't made up for in one jump when the listeners are gone.
  part.shown = pose;
}

}  // namespace tansy
