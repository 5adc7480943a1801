#pragma once

#include <functional>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy {

class BubbleBase;
class Canvas;

/// Manages the bubbles over the heads of characters. Reuses old bubbles, and creates new ones from a
/// template. Each kind of bubble has its own template.
class BubbleExtension {
 public:
  template <class Bubble>
  static void RegisterBubbleResoucePath(const std::string& templateName) {
    (*templates_)[Key<Bubble>()] = templateName;
  }
  /// Returns the name of the template for this kind of bubble; empty if none was registered.
  template <class Bubble>
  static std::string GetBubbleResoucePath() {
    const auto found = templates_->find(Key<Bubble>());
    return found == templates_->end() ? "" : found->second;
  }

  /// Returns the target's bubble of this kind. If the target has none yet, it gets the bubble of a destroyed
  /// target. If there is no such bubble either, creates one if `createWhenNone` is true; otherwise returns
  /// null. Always returns null before `SetBubbleParent` is called.
  template <class Bubble>
  static Ref<Bubble> GetBubble(const Ref<SceneObject>& target, bool createWhenNone) {
    const auto isOne = [](const BubbleBase& bubble) {
      return dynamic_cast<const Bubble*>(&bubble) != nullptr;
    };
    const Ref<BubbleBase> bubble = Find(target, isOne, createWhenNone ? GetBubbleResoucePath<Bubble>() : "");
    return bubble ? Ref<Bubble>(static_cast<Bubble&>(*bubble)) : Ref<Bubble>();
  }

  /// Sets the parent node of new bubbles, and the canvas on which they are placed.
  static void SetBubbleParent(Ref<Node> parent, const Ref<Canvas>& canvas);
  static Ref<Rect> CanvasRect() { return *canvasRectTransform; }
  /// Whether the buttons and cards of the town's screen are visible and lie over the bubbles. Set by
  /// `UIPanel_LevelSelect`.
  static inline RunState<bool> IsUnderButtons;
  /// Screen areas in pixels that bubbles must not cover while `IsUnderButtons` is true: buttons, cards and
  /// the stars that mark open tasks.
  static inline RunState<std::vector<Area>> KeptFree;
  static const std::vector<Ref<BubbleBase>>& All() { return *_bubbles; }

 private:
  /// Returns the key of a kind of bubble in `templates_`. Uses `Bubble*`, because `typeid` doesn't accept
  /// `Bubble` itself where the class is only declared.
  template <class Bubble>
  static std::type_index Key() {
    return typeid(Bubble*);
  }
  static Ref<BubbleBase> Find(const Ref<SceneObject>& target,
                              const std::function<bool(const BubbleBase&)>& isOne,
                              const std::string& templateName);

  static inline RunState<std::unordered_map<std::type_index, std::string>> templates_;
  static inline RunState<std::vector<Ref<BubbleBase>>> _bubbles;
  static inline RunState<Ref<Node>> bubbleParent;
  static inline RunState<Ref<Rect>> canvasRectTransform;
};

}  // namespace tansy
