#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

/// A notice of new achievements above all panels. It moves in from the upper edge, leaves by itself, and lets
/// taps through. Two achievements are shown one after the other; more are summed up in one notice. It waits
/// while something else needs the screen, such as a cut scene or a tutorial.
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
  /// Shows the next waiting achievement, or the summary. Returns false if the game has no achievement with
  /// the waiting id.
  bool TakeNext();
  void Show(const std::string& icon, const Wording& line);
};

}  // namespace tansy
