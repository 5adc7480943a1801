#pragma once

#include <memory>
#include <type_traits>

#include "base/Delegate.h"
#include "engine/assets/AssetFields.h"
#include "engine/core/SceneObject.h"
#include "engine/routines/Routine.h"

namespace tansy {

/// What a load gives: for SceneObject the template itself, which all who ask share
/// and nobody changes; for all else the asset. Either may be none.
template <class T>
using Asset = std::conditional_t<std::is_same_v<T, SceneObject>, Ref<SceneObject>, std::shared_ptr<const T>>;

/// One load or instantiation, under way or done. It keeps its asset loaded until it is
/// released; released twice, it does nothing the second time. Routines can wait for it.
class AssetOperation final : public Operation {
 public:
  /// Raised when the operation has ended, well or not, after the callback that the
  /// request was given.
  Multicast<AssetOperation&> Completed;

  /// False once it was released, or its instance is gone.
  bool IsValid() const {
    return !released_ && (!isInstance_ || !IsDone() || (object_ && !object_->IsDestroyed()));
  }
  bool Succeeded() const { return succeeded_; }
  /// None while the operation runs, when it failed and for another type of asset.
  template <class T>
  Asset<T> Get() const {
    if constexpr (std::is_same_v<T, SceneObject>)
      return object_;
    else
      return type_ == &AssetTypeOf<T>() ? std::static_pointer_cast<const T>(asset_) : nullptr;
  }
  /// Lets the asset go; an instance is destroyed.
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

/// Copies mean the same operation. None stands for a request that was never made.
using AssetHandle = std::shared_ptr<AssetOperation>;

}  // namespace tansy
