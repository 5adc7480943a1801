#pragma once

#include <string>

#include "base/EnumNames.h"

namespace tansy::Osprey::UI2 {

enum class UILayerType { Hud = 1, Popup = 2, Fly = 3, Top = 4 };
ENUM_NAMES(UILayerType, Hud, Popup, Fly, Top)

/// Enqueue waits until the layer is free, Foreground opens above what is there.
enum class UIPriority { Enqueue = 0, Foreground = 1 };
enum class UIState { None = 0, Scheduled = 1, Visible = 2, Closed = 3 };
/// What a screen means for those below it: Exclude hides them, Attach leaves them
/// visible, Stand does too and is itself never hidden.
enum class UIVisibleType { Exclude = 0, Attach = 1, Stand = 2 };

/// A request for a screen of a layer.
struct UIDataBase {
  /// The template's name.
  std::string AssetId;
  std::string UniqueId;
  UIPriority Prio = UIPriority::Enqueue;
  UIState State = UIState::None;
  UIVisibleType VisibleType = UIVisibleType::Exclude;
  /// Loads the template in a later frame.
  bool async = false;
  /// Waits while the layer holds its queue back.
  bool obeyAllocation = false;

  void SetState(UIState state) { State = state; }
  /// Requests with the same one ask for the same screen.
  std::string ScreenId() const { return AssetId + "_" + UniqueId; }
};

}  // namespace tansy::Osprey::UI2
