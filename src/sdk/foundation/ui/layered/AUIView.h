#pragma once

#include <memory>

#include "sdk/foundation/ui/layered/AUIHideable.h"
#include "sdk/foundation/ui/layered/UIDataBase.h"

namespace tansy::Osprey::UI2 {

/// A panel or another part of the user interface that is shown on a layer (see `AUILayer`). The layer creates
/// the view from its template and calls the functions below. If `caching` is true, the layer reuses the view
/// for the next request with the same template. Unused by this game.
class AUIView : public AUIHideable {
 public:
  /// The request that opened the view.
  std::shared_ptr<UIDataBase> data;
  bool IsCaching() const { return caching; }

  /// Called once after the view was created, while it is still invisible.
  virtual void Load() = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  /// Called before the view is destroyed.
  virtual void Unload() = 0;

  std::string ToString() const { return data ? data->ScreenId() : ""; }

  DERIVED_MEMBERS(AUIView, AUIHideable, caching)

 protected:
  bool caching = false;
};

}  // namespace tansy::Osprey::UI2
