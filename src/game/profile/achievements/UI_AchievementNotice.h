#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

/// A notice about new achievements, above all panels. It moves in from the upper edge, disappears
/// automatically, and lets taps through. One or two achievements are shown one after the other, and more in a
/// single summary. The notice waits while something else needs the screen, such as a cutscene or a tutorial.
class UI_AchievementNotice : public Component {
 public:
  Ref<Node> Plate;
  Ref<Image> Icon;
  Ref<Text> t_Text;

  /// Queues the achievement with this id, and creates the notice if there is none.
  static void Tell(const std::string& achievement);

  void OnBegin() override;

  HAS_MEMBERS(UI_AchievementNotice)

 private:
  Routine TellAll();
  /// Shows the next achievement in the queue, or a summary of all. Returns false if the game has no
  /// achievement with the next id.
  bool TakeNext();
  void Show(const std::string& icon, const Wording& line);
};

}  // namespace tansy
