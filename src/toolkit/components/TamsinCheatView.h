#pragma once

#include <string>

#include "base/Delegate.h"
#include "toolkit/components/TamsinCheat.h"

namespace tansy {

/// Collects taps on the left, middle and right thirds of the screen, wherever they
/// land, into the tap code that asks for the debug mode. No scene of this game has one.
class TamsinCheatView : public Component {
 public:
  /// The tap's place in the world, its digit, and whether the code is complete.
  using OnCoded = Multicast<Vec3, int, bool>;
  OnCoded myCoded;

  /// None where no scene holds one.
  Ref<tansy::TamsinCheat> TamsinCheat();

  void OnFrame() override;

  HAS_MEMBERS(TamsinCheatView)

 private:
  /// The game time of the last tap.
  double _lastCodeTime = 0;
  std::string _code;
  Ref<tansy::TamsinCheat> _TamsinCheat;
};

}  // namespace tansy
