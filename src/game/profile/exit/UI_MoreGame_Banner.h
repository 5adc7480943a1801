#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

class Button;
class Image;
class Text;

/// Recommends another game of the house: a tap opens its page in the store.
class UI_MoreGame_Banner : public Component {
 public:
  /// All of the banner.
  Ref<Button> btn;
  Ref<Image> banner;
  Ref<Text> btnText;
  /// The game's name in the store, and where in this game the player met it, for reports.
  std::string packID, trackLabel;

  void OnCreate() override;
  /// No name hides the banner.
  void SetPack(const std::string& pack, const std::string& label);

  HAS_MEMBERS(UI_MoreGame_Banner)
};

}  // namespace tansy
