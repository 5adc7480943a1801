#pragma once

#include <string>

#include "base/Delegate.h"
#include "toolkit/components/TamsinCheat.h"

namespace tansy {

/// Collects taps on the left, middle and right third of the screen into the tap
/// code that requests the debug mode. Unused by this game.
class TamsinCheatView : public Component {
 public:
  /// Called with each tap. Arguments: the position of the tap in the world, its digit in the tap code, and
  /// whether the code is complete.
  using OnCoded = Multicast<Vec3, int, bool>;
  OnCoded myCoded;

  /// Returns the `TamsinCheat` component, which receives the complete tap codes; null if no scene has one.
  Ref<tansy::TamsinCheat> TamsinCheat();

  void OnFrame() override;

  HAS_MEMBERS(TamsinCheatView)

 private:
  /// The game time of the last tap, in seconds.
  double _lastCodeTime = 0;
  std::string _code;
  Ref<tansy::TamsinCheat> _TamsinCheat;
};

}  // namespace tansy
