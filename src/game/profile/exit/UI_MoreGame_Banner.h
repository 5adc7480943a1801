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
  /// Id of the recommended game in the app store (`packID`), and the place where the banner is shown
  /// (`trackLabel`), for analytics.
  std::string packID, trackLabel;

  void OnCreate() override;
  /// Shows the banner of the game `pack`. An empty `pack` hides the banner.
  void SetPack(const std::string& pack, const std::string& label);

  HAS_MEMBERS(UI_MoreGame_Banner)
};

}  // namespace tansy
