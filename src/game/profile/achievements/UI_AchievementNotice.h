#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

/// Tells of new achievements, one after the other or many in one, above whatever is on the screen, but not
/// into a scene or a lesson. It comes down from the upper edge, leaves by itself, and lets every tap through.
class UI_AchievementNotice : public Component {
 public:
  Ref<Node> Plate;
  Ref<Image> Icon;
  Ref<Text> t_Text;

  static void Tell(const std::string& achievement);

  void OnBegin() override;

  HAS_MEMBERS(UI_AchievementNotice)

 private:
  Routine TellAll();
  /// False for one that the game doesn't know.
  bool TakeNext();
  void Show(const std::string& icon, const Wording& line);
};

}  // namespace tansy
