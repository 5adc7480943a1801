#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// A picture that closes over the screen while something is changed behind it, and opens
/// again. Lies in a template; whoever covers the screen picks a skin, says what shall
/// happen at either end and plays it.
class LoadingAnimBase : public Component {
 public:
  enum class LoadingAnimType : int32_t { LoadingAnim, MapSwitchAnim };
  using CompletionHandler = Delegate<const AnimationEntry&>;

  virtual LoadingAnimType LoadingType() const { return LoadingAnimType::LoadingAnim; }
  virtual int32_t GetSkinCount() const { return 1; }
  /// Negative picks one at random. False for a skin that not every part has.
  virtual bool SetSkin(int32_t /*skinIndex*/) { return true; }
  /// Told when the screen is covered, and when it is clear again.
  virtual void SetCallback(CompletionHandler foldingCallback, CompletionHandler unfoldingCallback);
  virtual void Play(bool /*isFolding*/) {}

  std::vector<Ref<SkeletalGraphic>> MidPic;

  HAS_MEMBERS(LoadingAnimBase)

 protected:
  /// Once; its first pose shows at once.
  static void Play(Ref<SkeletalGraphic> skeleton, const std::string& anim) { skeleton->Play(0, anim, false); }
  /// Leaves the one handler of the two that belongs to this way, on the figure that ends it.
  void ListenFor(bool isFolding, Ref<SkeletalGraphic> folded, Ref<SkeletalGraphic> unfolded);

  CompletionHandler _foldingCallback, _unfoldingCallback;

 private:
  /// The handler that listens now, and the figure that it listens to.
  CompletionHandler heard_;
  Ref<SkeletalGraphic> heardFigure_;
};
ENUM_NAMES(LoadingAnimBase::LoadingAnimType, LoadingAnim, MapSwitchAnim)

}  // namespace tansy
