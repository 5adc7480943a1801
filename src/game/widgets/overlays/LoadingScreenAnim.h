#pragma once

#include "game/widgets/overlays/LoadingAnimBase.h"

namespace tansy {

/// Three panels that cover the screen and then uncover it. The callbacks of `SetCallback` only wait for the
/// panel that should finish last: the right one when the panels cover the screen, the left one when they
/// uncover it. Unused by this game.
class LoadingScreenAnim : public LoadingAnimBase {
 public:
  static constexpr const char* FoldingAnimName = "tie";
  static constexpr const char* UnfoldingAnimName = "si";

  LoadingAnimType LoadingType() const override { return LoadingAnimType::LoadingAnim; }
  /// Returns the number of skins of the panel that has the fewest.
  int32_t GetSkinCount() const override;
  /// Sets the skin of all panels. If the index is negative, chooses a random skin other than the first.
  bool SetSkin(int32_t skinIndex) override;
  static bool SetSkin(Ref<SkeletalGraphic> skeleton, int32_t skinIndex);
  void Play(bool isFolding) override;

  void OnCreate() override;
  /// Widens the panels if the screen is wider than 16 to 9.
  void FitTo(float screenWidth, float screenHeight);

  Ref<SkeletalGraphic> Left, Mid, Right;

  HAS_MEMBERS(LoadingScreenAnim)

 private:
  static int32_t SkinsOf(const Ref<SkeletalGraphic>& panel);
};

}  // namespace tansy
