#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// The hens hide their eggs anew every day, and whoever finds one gets a little energy. Stands beside
/// the `MapEggManager`, which knows the places.
///
/// The day of the last hunt belongs to the player's progress, the eggs to the phone: on another one
/// the next hunt begins tomorrow.
class EggHunt : public Component {
 public:
  /// The hens need a house first.
  std::string TaskId;

  /// Days since the beginning of the calendar; 0 before the first hunt.
  static int32_t Day();
  /// Another town takes the place of this one, whose eggs are gone.
  static void Restore(int32_t day);

  void OnBegin() override;

  HAS_MEMBERS(EggHunt)

 private:
  void Look();
  void OnFound(const Vec3& pixel, const std::string& kind);
};

}  // namespace tansy
