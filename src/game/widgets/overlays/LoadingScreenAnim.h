#pragma once

#include "game/widgets/overlays/LoadingAnimBase.h"

namespace tansy {

/// Three panels that fold over the screen: it is covered when the right one has closed,
/// and clear again when the left one has opened. No template of this game has one.
class LoadingScreenAnim : public LoadingAnimBase {
 public:
  static constexpr const char* FoldingAnimName = "tie";
  static constexpr const char* UnfoldingAnimName = "si";

  LoadingAnimType LoadingType() const override { return LoadingAnimType::LoadingAnim; }
  /// As many as each of the panels has.
  int32_t GetSkinCount() const override;
  /// The first skin is never picked at random.
  bool SetSkin(int32_t skinIndex) override;
  static bool SetSkin(Ref<SkeletalGraphic> skeleton, int32_t skinIndex);
  void Play(bool isFolding) override;

  void OnCreate() override;
  /// On screens wider than 16 to 9 the panels are widened.
  void FitTo(float screenWidth, float screenHeight);

  Ref<SkeletalGraphic> Left, Mid, Right;

  HAS_MEMBERS(LoadingScreenAnim)

 private:
  static int32_t SkinsOf(const Ref<SkeletalGraphic>& panel);
};

}  // namespace tansy
