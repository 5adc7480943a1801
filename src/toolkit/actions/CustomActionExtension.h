#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "toolkit/actions/CustomActionManager.h"

namespace tansy::Tamsinkit::Actions {

/// Starts, stops and finds actions on scene objects. Also defines which
/// components are changed by fades and tints.
class CustomActionExtension {
 public:
  using State = CustomActionManager::State;

  /// Starts an action on the target. If the target has been destroyed, the new state is paused and is removed
  /// in the next frame. Returns nullptr while the game quits.
  static State RunAction(Ref<SceneObject> target, const std::shared_ptr<CustomAction>& action);
  static State RunAction(Ref<Component> component, const std::shared_ptr<CustomAction>& action) {
    return RunAction(ObjectOf(component), action);
  }
  // Functions that run several actions one after the other, on `target` or on the object of `component`. They
  // return nullptr if the component is destroyed, or while the game quits.
  static State RunActions(Ref<SceneObject> target, const std::vector<FiniteAction>& actions);
  static State RunActions(Ref<Component> component, const std::vector<FiniteAction>& actions);
  // Like `RunAction` and `RunActions`. If `paused` is true and no other action runs on the target, the new
  // actions wait until `CustomActionManager::ResumeTarget` is called.
  static void AddAction(Ref<SceneObject> target, const std::shared_ptr<CustomAction>& action, bool paused);
  /// Unused by this game.
  static void AddActions(Ref<SceneObject> target, bool paused, const std::vector<FiniteAction>& actions);

  static State Repeat(Ref<SceneObject> target, uint32_t count, const std::vector<FiniteAction>& actions);
  static State Repeat(Ref<SceneObject> target, uint32_t count, const FiniteAction& action);
  /// Unused by this game.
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
  /// Returns whether the object exists. Despite the name, it doesn't matter whether an action is running.
  static bool IsRunning(Ref<SceneObject> target) { return target.Exists(); }

  static bool getVisible(Ref<SceneObject> target);
  static void setVisible(Ref<SceneObject> target, bool visible);
  /// Returns the alpha of the object's canvas group, image, sprite or material
  /// colour, whichever comes first; 0 if it has none of them.
  static float getOpacity(Ref<SceneObject> target);
  static float getOpacity(Ref<Node> node) { return getOpacity(ObjectOf(node)); }
  static float getOpacity(Ref<Text> text) { return text ? text->GetColor().a : 0; }
  /// Sets the alpha of the object's canvas group or, if it has none, of its image. If it has neither, sets
  /// the alpha of its renderer, and then treats each of its children in the same way.
  static void setOpacity(Ref<SceneObject> target, float alpha);
  static void setOpacity(Ref<Node> node, float alpha) { setOpacity(ObjectOf(node), alpha); }
  static void setTextOpacity(Ref<SceneObject> target, float alpha);
  static void setTextOpacity(Ref<Text> text, float alpha);
  /// Returns the material colour of the object's renderer, or `Color::Clear` if it has no renderer.
  static Color getColor(Ref<SceneObject> target);
  static void setColor(Ref<SceneObject> target, Color color);
  /// Returns the start size of the object's own particles. If it has none, returns the first start size above
  /// 0 among its descendants. Returns -1 if there is none.
  static float GetParticleStartSize(Ref<SceneObject> target);
  static void SetParticleSize(Ref<SceneObject> target, float size);
  /// Makes the renderers of the object and of all its descendants transparent. Canvas groups and images are
  /// not changed.
  static void Hide(Ref<SceneObject> target);

 private:
  static Ref<SceneObject> ObjectOf(Ref<Component> component) {
    return component ? Ref<SceneObject>(component->Object()) : Ref<SceneObject>();
  }
};

}  // namespace tansy::Tamsinkit::Actions
