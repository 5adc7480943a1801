#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/ui/Backdrop.h"
#include "game/story/talk/CloseupConfig.h"

namespace tansy {

class UI_CloseUp;

/// The dialogue that stops a cut scene: the town blurs, and its people say one line after another,
/// each after a tap. The newest is the lowest; those before it stay above as long as there is room.
class Closeup : public Component {
 public:
  /// None in a scene without one.
  static Ref<Closeup> Current();

  /// Raised when the last line has been read; at once for an id that is no dialogue.
  Multicast<> Hided;

  void ShowById(const std::string& id);
  /// An empty id goes on to the line that follows, or to the end.
  void TryShowNextDialog(const std::string& id);
  void OnClick() { TryShowNextDialog(""); }
  /// Ends it, whatever was still to be said.
  void Close();
  bool IsOpen() const { return _item != nullptr; }

  void OnCreate() override;

  HAS_MEMBERS(Closeup)

 private:
  void ShowTextById(const std::string& id);
  void DestroyLines();

  /// What comes and goes.
  Ref<SceneObject> content;
  /// Lines lie here, one under another. It grows upwards.
  Ref<Rect> dialogTrans;
  Ref<Backdrop> blurImage;
  /// Where the list rests.
  float home_ = 0;
  CloseupConfig::ItemRef _item;
  std::vector<Ref<UI_CloseUp>> saveOldDialogList;
};

}  // namespace tansy
