/*
 * Passes requests to run, stop or find actions on to the `CustomActionManager` instance, and reads
 * or writes the visibility, opacity, colour and particle size of objects. A list of several
 * actions is packed into one composite first, so the manager registers a single state for it. The
 * opacity functions share two helpers for renderers, which choose between sprite and material in
 * the same order, so that an alpha is written to the place from which it was read.
 */
#include "toolkit/actions/CustomActionExtension.h"

#include "engine/effects/Particles.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Renderer.h"
#include "toolkit/actions/CompositeActions.h"

namespace tansy::Tamsinkit::Actions {

using State = CustomActionExtension::State;

// --- Running -----------------------------------------------------------------

State CustomActionExtension::RunAction(Ref<SceneObject> target, const std::shared_ptr<CustomAction>& action) {
  const Ref<CustomActionManager> manager = CustomActionManager::Instance();
  // A destroyed target gets a paused entry, because `OnFrame` steps the states of an entry before
  // it checks whether the target still exists. The flag has no effect if the target already has an
  // entry.
  return manager ? manager->AddAction(action, target, !IsRunning(target)) : nullptr;
}

State CustomActionExtension::RunActions(Ref<SceneObject> target, const std::vector<FiniteAction>& actions) {
  // A single action is started without a wrapper, so its own `Tag` stays visible to the manager.
  // Several actions run under a new sequence whose `Tag` is -1, so the tags of the parts can't be
  // used to find or stop them. An empty list ends in an ArgumentError from `Make`.
  return RunAction(target, actions.size() == 1 ? actions.front() : Make<PymSequence>(actions));
}

State CustomActionExtension::RunActions(Ref<Component> component, const std::vector<FiniteAction>& actions) {
  return component ? RunActions(Ref<SceneObject>(component->Object()), actions) : nullptr;
}

void CustomActionExtension::AddAction(Ref<SceneObject> target, const std::shared_ptr<CustomAction>& action,
                                      bool paused) {
  if (const Ref<CustomActionManager> manager = CustomActionManager::Instance())
    manager->AddAction(action, target, paused);
}

void CustomActionExtension::AddActions(Ref<SceneObject> target, bool paused,
                                       const std::vector<FiniteAction>& actions) {
  AddAction(target, Make<PymSequence>(actions), paused);
}

State CustomActionExtension::Repeat(Ref<SceneObject> target, uint32_t count,
                                    const std::vector<FiniteAction>& actions) {
  // The list becomes one sequence, so `count` applies to the list as a whole: with a count of 2, a
  // move and a fade run as move, fade, move, fade.
  return Repeat(target, count, Make<PymSequence>(actions));
}
State CustomActionExtension::Repeat(Ref<SceneObject> target, uint32_t count, const FiniteAction& action) {
  return RunAction(target, Make<PymRepeat>(action, count));
}
State CustomActionExtension::RepeatForever(Ref<SceneObject> target,
                                           const std::vector<FiniteAction>& actions) {
  return RunAction(target, Make<PymRepeatForever>(actions));
}
State CustomActionExtension::RepeatForever(Ref<SceneObject> target, const FiniteAction& action) {
  const auto forever = Make<PymRepeatForever>(action);
  // The manager compares only the tag of the registered action, which is the wrapper here. Without
  // this copy, the loop couldn't be found or stopped by the tag of the inner action. `Make` has
  // already thrown if `action` is nullptr, so its tag can be read here.
  forever->Tag = action->Tag;
  return RunAction(target, forever);
}

void CustomActionExtension::StopAllActions(Ref<SceneObject> target) {
  if (const Ref<CustomActionManager> manager = CustomActionManager::Instance())
    manager->RemoveAllActionsFromTarget(target);
}
void CustomActionExtension::StopAction(Ref<SceneObject>, const State& state) {
  // The target is ignored, because the state itself holds the object under which it is registered.
  CustomActionManager::StopAction(state);
}
void CustomActionExtension::StopAction(Ref<SceneObject> target, int tag) {
  if (const Ref<CustomActionManager> manager = CustomActionManager::Instance())
    manager->RemoveAction(tag, target);
}
std::shared_ptr<CustomAction> CustomActionExtension::GetAction(Ref<SceneObject> target, int tag) {
  const Ref<CustomActionManager> manager = CustomActionManager::Instance();
  return manager ? manager->GetAction(tag, target) : nullptr;
}
State CustomActionExtension::GetActionState(Ref<SceneObject> target, int tag) {
  const Ref<CustomActionManager> manager = CustomActionManager::Instance();
  return manager ? manager->GetActionState(tag, target) : nullptr;
}

// --- Opacity, colour and particles -------------------------------------------

namespace {

constexpr std::string_view ColorValue = "_Color";

/// Reads the alpha that a renderer shows: that of its sprite, otherwise that of
/// its material colour. Returns false if it has neither.
bool ReadRendererAlpha(Renderer& renderer, float& alpha) {
  if (renderer.Get<SpriteRenderer>())
    alpha = renderer.GetColor().a;
  else if (renderer.GetMaterial()->HasValue(ColorValue))
    alpha = renderer.GetMaterial()->GetColor(ColorValue).a;
  else
    return false;
  return true;
}

void WriteRendererAlpha(Renderer& renderer, float alpha) {
  if (renderer.Get<SpriteRenderer>())
    renderer.SetColor(renderer.GetColor().WithAlpha(alpha));
  else if (renderer.GetMaterial()->HasValue(ColorValue))
    renderer.OwnMaterial().SetColor(ColorValue,
                                    renderer.GetMaterial()->GetColor(ColorValue).WithAlpha(alpha));
}

/// Calls `visit` for the object and all its descendants, parents first. If `visit` returns false for an
/// object, the descendants of that object are skipped.
template <class Visit>
void ForBranch(Ref<SceneObject> object, const Visit& visit) {
  if (!object || !visit(*object)) return;
  for (const Node* child : object->GetNode().ChildList()) ForBranch(Ref<SceneObject>(child->Object()), visit);
}

}  // namespace

bool CustomActionExtension::getVisible(Ref<SceneObject> target) {
  const Ref<Renderer> renderer = target ? target->Get<Renderer>() : Ref<Renderer>();
  return renderer && renderer->Enabled();
}

void CustomActionExtension::setVisible(Ref<SceneObject> target, bool visible) {
  if (const Ref<Renderer> renderer = target ? target->Get<Renderer>() : Ref<Renderer>())
    renderer->SetEnabled(visible);
}

// Looks only at the object itself, while `setOpacity` also reaches descendants. A bare parent
// object gives 0 even if its children are opaque.
float CustomActionExtension::getOpacity(Ref<SceneObject> target) {
  if (!target) return 0;
  if (const Ref<CanvasGroup> group = target->Get<CanvasGroup>()) return group->Alpha();
  if (const Ref<Image> image = target->Get<Image>()) return image->GetColor().a;
  float alpha = 0;
  if (const Ref<Renderer> renderer = target->Get<Renderer>()) ReadRendererAlpha(*renderer, alpha);
  return alpha;
}

void CustomActionExtension::setOpacity(Ref<SceneObject> target, float alpha) {
  ForBranch(target, [alpha](SceneObject& object) {
    if (const Ref<CanvasGroup> group = object.Get<CanvasGroup>()) {
      group->SetAlpha(alpha);
      // Ends the walk in this branch, so objects below a canvas group keep their own alpha.
      // Siblings of the group are still visited.
      return false;
    }
    if (const Ref<Image> image = object.Get<Image>()) {
      image->SetAlpha(alpha);
      return false;
    }
    if (const Ref<Renderer> renderer = object.Get<Renderer>()) WriteRendererAlpha(*renderer, alpha);
    return true;
  });
}

void CustomActionExtension::Hide(Ref<SceneObject> target) {
  ForBranch(target, [](SceneObject& object) {
    if (const Ref<Renderer> renderer = object.Get<Renderer>()) WriteRendererAlpha(*renderer, 0);
    // Goes on below canvas groups and images, where `setOpacity` stops. A later
    // `setOpacity(target, 1)` therefore doesn't bring back renderers that lie below one of them.
    return true;
  });
}

void CustomActionExtension::setTextOpacity(Ref<SceneObject> target, float alpha) {
  if (target) setTextOpacity(target->Get<Text>(), alpha);
}
void CustomActionExtension::setTextOpacity(Ref<Text> text, float alpha) {
  if (text) text->SetColor(text->GetColor().WithAlpha(alpha));
}

Color CustomActionExtension::getColor(Ref<SceneObject> target) {
  const Ref<Renderer> renderer = target ? target->Get<Renderer>() : Ref<Renderer>();
  // Reads the material colour even for a sprite, whereas `getOpacity` takes the alpha of a sprite
  // from the renderer's colour. The two alphas can therefore differ.
  return renderer ? renderer->GetMaterial()->GetColor() : Color::Clear;
}

void CustomActionExtension::setColor(Ref<SceneObject> target, Color color) {
  if (const Ref<Renderer> renderer = target ? target->Get<Renderer>() : Ref<Renderer>())
    renderer->OwnMaterial().SetColor(color);
}

float CustomActionExtension::GetParticleStartSize(Ref<SceneObject> target) {
  if (!target) return -1;
  if (const Ref<Particles> particles = target->Get<Particles>()) return particles->StartSize();
  // Searches depth first. A child with particles of size 0 gives 0 without a look at its own
  // descendants, and the search goes on with the next child: sizes 0 and 3 give 3.
  for (const Node* child : target->GetNode().ChildList())
    if (const float size = GetParticleStartSize(Ref<SceneObject>(child->Object())); size > 0) return size;
  return -1;
}

void CustomActionExtension::SetParticleSize(Ref<SceneObject> target, float size) {
  ForBranch(target, [size](SceneObject& object) {
    if (const Ref<Particles> particles = object.Get<Particles>()) particles->SetStartSize(size);
    return true;
  });
}

}  // namespace tansy::Tamsinkit::Actions
