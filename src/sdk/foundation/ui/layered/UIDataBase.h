#pragma once

#include <string>

#include "base/EnumNames.h"

namespace tansy::Osprey::UI2 {

enum class UILayerType { Hud = 1, Popup = 2, Fly = 3, Top = 4 };
ENUM_NAMES(UILayerType, Hud, Popup, Fly, Top)

/// When a requested view opens: with `Enqueue`, after all other views are closed; with `Foreground`,
/// immediately and above the open views.
enum class UIPriority { Enqueue = 0, Foreground = 1 };
enum class UIState { None = 0, Scheduled = 1, Visible = 2, Closed = 3 };
/// How a view affects the views below it: `Exclude` hides them, `Attach` and `Stand` leave them visible. A
/// `Stand` view is itself never hidden by another view.
enum class UIVisibleType { Exclude = 0, Attach = 1, Stand = 2 };

/// A request to a layer to open or close a view. Unused by this game.
struct UIDataBase {
  /// The name of the template from which the view is created.
  std::string AssetId;
  std::string UniqueId;
  UIPriority Prio = UIPriority::Enqueue;
  UIState State = UIState::None;
  UIVisibleType VisibleType = UIVisibleType::Exclude;
  /// Whether the template is loaded asynchronously, so that the view opens in a later frame.
  bool async = false;
  /// Whether the request is queued instead of opened while the layer is paused (see
  /// `AUILayer::SetPauseEnterScheduled`).
  bool obeyAllocation = false;

  void SetState(UIState state) { State = state; }
  /// Returns the id of the requested view. Requests with the same id are for the same view.
  std::string ScreenId() const { return AssetId + "_" + UniqueId; }
};

}  // namespace tansy::Osprey::UI2
