#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "game/story/bubbles/Bubble.h"

namespace tansy {

/// What somebody on the map thinks of, as a picture. A tap on it can be told.
class ImaginationBubble : public Bubble<ImaginationBubble> {
 public:
  /// Raised with the text that came with the picture.
  static constexpr const char* OnClickEvent = "ImaginationBubbleOnClickEvent";

  void Image(float delayTime, const std::string& spriteName, bool autoStop, bool usePadding,
             const std::string& clickEventArg);
  void Stop() override;

  void OnCreate() override;

  DERIVED_MEMBERS(ImaginationBubble, BubbleBase, _duration)

 private:
  /// Seconds, when it stops by itself.
  float _duration = 1;
  /// Without it a tap does nothing.
  std::string _clickEventArg;
  Ref<tansy::Image> _image;
};

}  // namespace tansy
