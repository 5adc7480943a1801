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

/// The bubbles over the heads of the town's people, which are reused, and the template that each
/// kind is made from.
class BubbleExtension {
 public:
  template <class Bubble>
  static void RegisterBubbleResoucePath(const std::string& templateName) {
    (*templates_)[Key<Bubble>()] = templateName;
  }
  /// Empty for a kind that was not registered.
  template <class Bubble>
  static std::string GetBubbleResoucePath() {
    const auto found = templates_->find(Key<Bubble>());
    return found == templates_->end() ? "" : found->second;
  }

  /// None until the map's scene has said where bubbles hang, and with `createWhenNone` off when no
  /// free one is left.
  template <class Bubble>
  static Ref<Bubble> GetBubble(const Ref<SceneObject>& target, bool createWhenNone) {
    const auto isOne = [](const BubbleBase& bubble) {
      return dynamic_cast<const Bubble*>(&bubble) != nullptr;
    };
    const Ref<BubbleBase> bubble = Find(target, isOne, createWhenNone ? GetBubbleResoucePath<Bubble>() : "");
    return bubble ? Ref<Bubble>(static_cast<Bubble&>(*bubble)) : Ref<Bubble>();
  }

  /// Where bubbles hang, and the canvas that they keep inside.
  static void SetBubbleParent(Ref<Node> parent, const Ref<Canvas>& canvas);
  static Ref<Rect> CanvasRect() { return *canvasRectTransform; }
  /// The town's screen says whether its buttons and cards lie over the bubbles.
  static inline RunState<bool> IsUnderButtons;
  /// What bubbles leave uncovered then, in pixels: its buttons and cards, and the stars of tasks.
  static inline RunState<std::vector<Area>> KeptFree;
  static const std::vector<Ref<BubbleBase>>& All() { return *_bubbles; }

 private:
  /// Of the pointer, so that the kind itself need not be known.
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
