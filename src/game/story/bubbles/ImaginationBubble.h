#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "game/story/bubbles/Bubble.h"

namespace tansy {

/// A bubble with a picture of what a character thinks of. Shown only by `ImageBubbleEvent`.
/// Unused by this game.
class ImaginationBubble : public Bubble<ImaginationBubble> {
 public:
  /// Raised when the player taps the bubble, with the `clickEventArg` of the picture.
  static constexpr const char* OnClickEvent = "ImaginationBubbleOnClickEvent";

  void Image(float delayTime, const std::string& spriteName, bool autoStop, bool usePadding,
             const std::string& clickEventArg);
  void Stop() override;

  void OnCreate() override;

  DERIVED_MEMBERS(ImaginationBubble, BubbleBase, _duration)

 private:
  /// Seconds until the bubble disappears, if `autoStop` is true.
  float _duration = 1;
  /// The argument of `OnClickEvent`. If it is empty, a tap does nothing.
  std::string _clickEventArg;
  Ref<tansy::Image> _image;
};

}  // namespace tansy
