#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// The base of animations that cover the screen while something changes behind them, and then uncover it. A
/// caller chooses a skin, sets the callbacks and plays the animation. Unused by this game.
class LoadingAnimBase : public Component {
 public:
  enum class LoadingAnimType : int32_t { LoadingAnim, MapSwitchAnim };
  using CompletionHandler = Delegate<const AnimationEntry&>;

  virtual LoadingAnimType LoadingType() const { return LoadingAnimType::LoadingAnim; }
  virtual int32_t GetSkinCount() const { return 1; }
  /// Sets the skin with this index; a random skin if the index is negative. Returns false if one of the
  /// skeletal animations doesn't have the skin.
  virtual bool SetSkin(int32_t /*skinIndex*/) { return true; }
  /// Sets the callbacks: `foldingCallback` is called when the animation has covered the screen,
  /// `unfoldingCallback` when it has uncovered the screen again.
  virtual void SetCallback(CompletionHandler foldingCallback, CompletionHandler unfoldingCallback);
  virtual void Play(bool /*isFolding*/) {}

  std::vector<Ref<SkeletalGraphic>> MidPic;

  HAS_MEMBERS(LoadingAnimBase)

 protected:
  /// Plays a skeletal animation once. It is shown in its first pose immediately.
  static void Play(Ref<SkeletalGraphic> skeleton, const std::string& anim) { skeleton->Play(0, anim, false); }
  /// If `isFolding` is true, calls `_foldingCallback` when the animation `folded` has finished. Otherwise,
  /// calls `_unfoldingCallback` when `unfolded` has finished. Cancels the previous call of this function.
  void ListenFor(bool isFolding, Ref<SkeletalGraphic> folded, Ref<SkeletalGraphic> unfolded);

  CompletionHandler _foldingCallback, _unfoldingCallback;

 private:
  /// The callback that `ListenFor` registered last.
  CompletionHandler addedCallback_;
  /// The skeletal animation that calls `addedCallback_` when it has finished.
  Ref<SkeletalGraphic> heardFigure_;
};
ENUM_NAMES(LoadingAnimBase::LoadingAnimType, LoadingAnim, MapSwitchAnim)

}  // namespace tansy
