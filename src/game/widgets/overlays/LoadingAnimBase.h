#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// The base of animations that close over the screen while something changes behind them, and then open
/// again. A caller chooses a skin, sets the callbacks and plays the animation. Unused by this game.
class LoadingAnimBase : public Component {
 public:
  enum class LoadingAnimType : int32_t { LoadingAnim, MapSwitchAnim };
  using CompletionHandler = Delegate<const AnimationEntry&>;

  virtual LoadingAnimType LoadingType() const { return LoadingAnimType::LoadingAnim; }
  virtual int32_t GetSkinCount() const { return 1; }
  /// A negative index chooses a random skin. Returns false if a part of the animation lacks the skin.
  virtual bool SetSkin(int32_t /*skinIndex*/) { return true; }
  /// Sets the callbacks for the moments when the screen is covered, and when it is clear again.
  virtual void SetCallback(CompletionHandler foldingCallback, CompletionHandler unfoldingCallback);
  virtual void Play(bool /*isFolding*/) {}

  std::vector<Ref<SkeletalGraphic>> MidPic;

  HAS_MEMBERS(LoadingAnimBase)

 protected:
  /// Plays an animation once. Its first pose is visible at once.
  static void Play(Ref<SkeletalGraphic> skeleton, const std::string& anim) { skeleton->Play(0, anim, false); }
  /// Removes the previous callback, and adds the one for this direction to the figure that finishes last.
  void ListenFor(bool isFolding, Ref<SkeletalGraphic> folded, Ref<SkeletalGraphic> unfolded);

  CompletionHandler _foldingCallback, _unfoldingCallback;

 private:
  /// The callback that is currently registered, and the figure that it is registered with.
  CompletionHandler heard_;
  Ref<SkeletalGraphic> heardFigure_;
};
ENUM_NAMES(LoadingAnimBase::LoadingAnimType, LoadingAnim, MapSwitchAnim)

}  // namespace tansy
