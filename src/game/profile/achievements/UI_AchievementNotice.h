#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

/// A notice about new achievements, on top of all panels. It moves in from the upper edge of the screen,
/// disappears automatically, and lets taps through. One or two new achievements are shown one after the
/// other; more are shown in a single summary. The notice waits while a cutscene or a tutorial needs the
/// screen.
class UI_AchievementNotice : public Component {
 public:
  Ref<Node> Plate;
  Ref<Image> Icon;
  Ref<Text> t_Text;

  /// Queues the achievement with this id, and creates the notice if there is none.
  static void Enqueue(const std::string& achievement);
  /// Creates the notice if achievements are in the queue, for example because the player closed the game
  /// before they could be shown.
  static void ShowWaiting();

  void OnBegin() override;

  HAS_MEMBERS(UI_AchievementNotice)

 private:
  Routine ShowQueue();
  /// Shows the next achievement in the queue, or a summary if there are more than two. Returns false if the
  /// queue is empty, or if its next id belongs to no achievement of the game.
  bool ShowNext();
  void Show(const std::string& icon, const Wording& line);
};

}  // namespace tansy
