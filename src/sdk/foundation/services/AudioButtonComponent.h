#pragma once

#include <string>

#include "engine/ui/controls/Button.h"

namespace tansy::Osprey::Audio {

/// Plays a sound when the button on its object is tapped. Unused by this game.
class AudioButtonComponent : public Component {
 public:
  void OnCreate() override { button = Get<Button>(); }
  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(AudioButtonComponent)

 private:
  void OnButtonClick();

  std::string soundName;
  Ref<Button> button;
};

}  // namespace tansy::Osprey::Audio
