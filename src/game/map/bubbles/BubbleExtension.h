#pragma once

#include <string>
#include <typeindex>
#include <unordered_map>

#include "base/RunState.h"

namespace tansy {

class ImaginationBubble;
class NoticeBubble;
class SpeechBubble;

/// Which template each kind of bubble over a character's head is made from.
class BubbleExtension {
 public:
  template <class Bubble>
  static void RegisterBubbleResoucePath(const std::string& templateName) {
    (*templates_)[Key<Bubble>()] = templateName;
  }
  /// Empty for a kind that was not registered.
  template <class Bubble>
  static std::string BubbleResourcePath() {
    const auto found = templates_->find(Key<Bubble>());
    return found == templates_->end() ? "" : found->second;
  }

 private:
  /// Of the pointer, so that the kind itself need not be known.
  template <class Bubble>
  static std::type_index Key() {
    return typeid(Bubble*);
  }

  static inline RunState<std::unordered_map<std::type_index, std::string>> templates_;
};

}  // namespace tansy
