#pragma once

#include <memory>
#include <type_traits>

#include "base/Delegate.h"
#include "engine/assets/AssetFields.h"
#include "engine/core/SceneObject.h"
#include "engine/routines/Routine.h"

namespace tansy {

/// The result of a load: the shared, read-only template for SceneObject, the asset for any
/// other type. May be null.
template <class T>
using Asset = std::conditional_t<std::is_same_v<T, SceneObject>, Ref<SceneObject>, std::shared_ptr<const T>>;

/// The loading of an asset or the creation of an object, in progress or done. Keeps its asset loaded until it
/// is released. Routines can await it.
class AssetOperation final : public Operation {
 public:
  /// Raised when an asynchronous operation has ended, even if it failed. The callback that was passed to
  /// `Assets`, if any, runs first. `OpenLater` and `InstantiateLater` don't raise it if the handle was
  /// released, or the parent of the new object destroyed, before the asset was loaded.
  Multicast<AssetOperation&> Completed;

  /// Whether the handle can still be used. False after `Release`, and if the object that it stands for was
  /// destroyed or could not be created. Does not tell whether an asset was found: see `Succeeded`.
  bool IsValid() const {
    return !released_ && (!isInstance_ || !IsDone() || (object_ && !object_->IsDestroyed()));
  }
  bool Succeeded() const { return succeeded_; }
  /// Returns the asset or the instance. Null while the operation runs, if it failed, and if T is not the type
  /// that was requested.
  template <class T>
  Asset<T> Get() const {
    if constexpr (std::is_same_v<T, SceneObject>)
      return object_;
    else
      return type_ == &AssetTypeOf<T>() ? std::static_pointer_cast<const T>(asset_) : nullptr;
  }
  /// Drops the asset or destroys the instance. Further calls do nothing.
  void Release();

 private:
  friend class Assets;
  void Load(std::string_view key, const AssetType* type);
  void End();

  const AssetType* type_ = nullptr;
  std::shared_ptr<const void> asset_;
  Ref<SceneObject> object_;
  bool succeeded_ = false;
  bool isInstance_ = false;
  bool released_ = false;
};

/// A shared pointer to an operation. Null if no operation was started.
using AssetHandle = std::shared_ptr<AssetOperation>;

}  // namespace tansy
