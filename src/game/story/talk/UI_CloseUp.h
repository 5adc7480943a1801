#pragma once

#include <string>
#include <vector>

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

class CanvasGroup;

/// A line of a dialogue with its speaker, who stands on the left or on the right. The frame around the text
/// depends on the speaker, and grows with the text. The thoughts of the player's own character appear in a
/// cloud.
class UI_CloseUp : public Component {
 public:
  /// Shows the line. `index` is the side of the speaker: 0 for left, 1 for right.
  void ShowDialog(const std::string& dialogId, size_t index);
  /// Called when another line follows. Completes the entrance animation and darkens this line.
  void Darken();

  static Color GetNameColor(const std::string& speaker);

  HAS_MEMBERS(UI_CloseUp)

 private:
  void ShowHead(const std::string& speaker, const std::string& iconType);
  void PlayTone(const std::string& tone) const;

  // Each of these lists has two entries: first for a speaker on the left, then for a speaker on the right.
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
