#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

class Button;
class Image;
class Text;

/// A banner that recommends another game by the same studio. A tap opens the game's page in the app store.
class UI_MoreGame_Banner : public Component {
 public:
  /// The button that opens the app store. It covers the whole banner.
  Ref<Button> btn;
  Ref<Image> banner;
  Ref<Text> btnText;
  /// `packID` is the id of the recommended game in the app store. `trackLabel` tells the analytics service
  /// where the banner was shown.
  std::string packID, trackLabel;

  void OnCreate() override;
  /// Shows the banner for the game with the id `pack`. If `pack` is empty, hides the banner.
  void SetPack(const std::string& pack, const std::string& label);

  HAS_MEMBERS(UI_MoreGame_Banner)
};

}  // namespace tansy
