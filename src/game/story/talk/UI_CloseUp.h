#pragma once

#include <string>
#include <vector>

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

class CanvasGroup;

/// One line of a dialogue: its speaker stands on the left or on the right, beside a frame of his own
/// that grows with his words. What the player's own character thinks hangs in a cloud.
class UI_CloseUp : public Component {
 public:
  /// Slot 0 is on the left.
  void ShowDialog(const std::string& dialogId, size_t index);
  /// Another line follows: this one steps back.
  void Listen();

  static Color GetNameColor(const std::string& speaker);

  HAS_MEMBERS(UI_CloseUp)

 private:
  void ShowHead(const std::string& speaker, const std::string& iconType);
  void PlayTone(const std::string& tone) const;

  // One for each side.
  std::vector<Ref<SceneObject>> BgRoot;
  std::vector<Ref<Text>> DialogText;
  std::vector<Ref<Text>> characterName;
  std::vector<Ref<Image>> dialogBg;
  std::vector<Ref<CanvasGroup>> headIconBg;
  Ref<SceneObject> playerThinkRoot;
  Ref<Text> t_PlayerThink;

  size_t slot_ = 0;
  Tween entrance_;
};

}  // namespace tansy
