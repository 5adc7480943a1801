#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "toolkit/actions/CustomActionManager.h"

namespace tansy::Tamsinkit::Actions {

/// How game code starts, stops and finds actions on scene objects, and the rules
/// by which fades and tints find what to change.
class CustomActionExtension {
 public:
  using State = CustomActionManager::State;

  /// A target that is gone gets a paused entry, which the next frame drops. Once
  /// the game quits nothing is run, and the result is none.
  static State RunAction(Ref<SceneObject> target, const std::shared_ptr<CustomAction>& action);
  static State RunAction(Ref<Component> component, const std::shared_ptr<CustomAction>& action) {
    return RunAction(ObjectOf(component), action);
  }
  /// One after another. None for a component that is gone.
  static State RunActions(Ref<SceneObject> target, const std::vector<FiniteAction>& actions);
  static State RunActions(Ref<Component> component, const std::vector<FiniteAction>& actions);
  static void AddAction(Ref<SceneObject> target, const std::shared_ptr<CustomAction>& action, bool paused);
  static void AddActions(Ref<SceneObject> target, bool paused, const std::vector<FiniteAction>& actions);

  static State Repeat(Ref<SceneObject> target, uint32_t count, const std::vector<FiniteAction>& actions);
  static State Repeat(Ref<SceneObject> target, uint32_t count, const FiniteAction& action);
  static State RepeatForever(Ref<SceneObject> target, const std::vector<FiniteAction>& actions);
  static State RepeatForever(Ref<SceneObject> target, const FiniteAction& action);

  static void StopAllActions(Ref<SceneObject> target);
  static void StopAllActions(Ref<Component> component) { StopAllActions(ObjectOf(component)); }
  static void StopAction(Ref<SceneObject> target, const State& state);
  static void StopAction(Ref<Component> component, const State& state) {
    StopAction(ObjectOf(component), state);
  }
  static void StopAction(Ref<SceneObject> target, int tag);
  static void StopAction(Ref<Component> component, int tag) { StopAction(ObjectOf(component), tag); }
  static std::shared_ptr<CustomAction> GetAction(Ref<SceneObject> target, int tag);
  static State GetActionState(Ref<SceneObject> target, int tag);
  /// Whether the object still exists.
  static bool IsRunning(Ref<SceneObject> target) { return target.Exists(); }

  static bool getVisible(Ref<SceneObject> target);
  static void setVisible(Ref<SceneObject> target, bool visible);
  /// The first of canvas group, image, sprite and material colour that the object
  /// has; 0 without any.
  static float getOpacity(Ref<SceneObject> target);
  static float getOpacity(Ref<Node> node) { return getOpacity(ObjectOf(node)); }
  static float getOpacity(Ref<Text> text) { return text ? text->GetColor().a : 0; }
  /// A canvas group or an image takes it for the whole branch; otherwise the
  /// object's renderer, then each child by the same rule.
  static void setOpacity(Ref<SceneObject> target, float alpha);
  static void setOpacity(Ref<Node> node, float alpha) { setOpacity(ObjectOf(node), alpha); }
  static void setTextOpacity(Ref<SceneObject> target, float alpha);
  static void setTextOpacity(Ref<Text> text, float alpha);
  /// The colour of the object's renderer's own material; clear without one.
  static Color getColor(Ref<SceneObject> target);
  static void setColor(Ref<SceneObject> target, Color color);
  /// That of the object's own particles, else the first above 0 below it; -1 when
  /// there is none.
  static float GetParticleStartSize(Ref<SceneObject> target);
  static void SetParticleSize(Ref<SceneObject> target, float size);
  /// Makes every renderer of the branch clear; groups and images stay.
  static void Hide(Ref<SceneObject> target);

 private:
  static Ref<SceneObject> ObjectOf(Ref<Component> component) {
    return component ? Ref<SceneObject>(component->Object()) : Ref<SceneObject>();
  }
};

}  // namespace tansy::Tamsinkit::Actions
