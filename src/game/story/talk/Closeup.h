#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/ui/Backdrop.h"
#include "game/story/talk/CloseupConfig.h"

namespace tansy {

class UI_CloseUp;

/// Shows the dialogues of cut scenes. The town is blurred, and each tap shows the next line. The newest line
/// is at the bottom; earlier lines stay visible above it while there is room.
class Closeup : public Component {
 public:
  /// Returns the `Closeup` of the current scene; null if the scene has none.
  static Ref<Closeup> Current();

  /// Raised when the dialogue closes. If `ShowById` gets an unknown id, raised immediately.
  Multicast<> Hided;

  /// Starts a dialogue with the line `id`.
  void ShowById(const std::string& id);
  /// Continues the open dialogue with the line `id`. If `id` is empty, continues with the line after the
  /// current one, or closes the dialogue after the last line.
  void TryShowNextDialog(const std::string& id);
  void OnClick() { TryShowNextDialog(""); }
  /// Closes the dialogue, even if there are more lines.
  void Close();
  bool IsOpen() const { return _item != nullptr; }

  void OnCreate() override;

  HAS_MEMBERS(Closeup)

 private:
  /// Called when the player taps. Ignores taps right after a new line, because a double tap would skip the
  /// line before the player has seen it.
  void ContinueIfSeen();
  void ShowTextById(const std::string& id);
  void DestroyLines();

  /// Contains everything that is visible only during a dialogue.
  Ref<SceneObject> content;
  /// The list of lines. It grows upwards.
  Ref<Rect> dialogTrans;
  Ref<Backdrop> blurImage;
  /// Vertical position of `dialogTrans` when it isn't sliding.
  float home_ = 0;
  CloseupConfig::ItemRef _item;
  /// When the newest line appeared, in the time of `Clock::UnscaledTime`.
  double lineTime_ = 0;
  std::vector<Ref<UI_CloseUp>> saveOldDialogList;
};

}  // namespace tansy
