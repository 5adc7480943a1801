#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "base/DateTime.h"
#include "base/RunState.h"
#include "engine/core/SceneObject.h"

// Types and constants that the service SDK offers to other games. Unused by this game.

namespace tansy::Osprey {

struct DateTimeExtensions {
  static inline const DateTime Epoch{1970, 1, 1};
  static inline bool useServiceTime = true;
};

struct TemplateExtensions {
  static inline RunState<std::unordered_map<std::string, Ref<SceneObject>>> NameToTemplateMap;
};

template <class T>
struct ElementWeightPair {};

template <class T>
class WeightedList {
  std::vector<ElementWeightPair<T>> Elements;
};

/// An empty type. The class that reads and writes JSON texts is `CustomJSON` in `toolkit/json`.
struct CustomJSON {};

struct AssmeblyPreserveRoot {};

}  // namespace tansy::Osprey

namespace tansy::Osprey::Consts {

struct QuenbyConsts {};

}  // namespace tansy::Osprey::Consts
