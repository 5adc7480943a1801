#pragma once

#include <memory>

#include "sdk/foundation/ui/layered/AUIHideable.h"
#include "sdk/foundation/ui/layered/UIDataBase.h"

namespace tansy::Osprey::UI2 {

/// A screen on a layer. The layer makes it from its template, calls it through its
/// life, and keeps it for the next request of that template when `caching` is on.
class AUIView : public AUIHideable {
 public:
  /// The request that it answers.
  std::shared_ptr<UIDataBase> data;
  bool IsCaching() const { return caching; }

  /// Once, still invisible.
  virtual void Load() = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  /// Before it is destroyed.
  virtual void Unload() = 0;

  std::string ToString() const { return data ? data->ScreenId() : ""; }

  DERIVED_MEMBERS(AUIView, AUIHideable, caching)

 protected:
  bool caching = false;
};

}  // namespace tansy::Osprey::UI2
