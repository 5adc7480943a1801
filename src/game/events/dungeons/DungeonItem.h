#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/events/dungeons/DungeonDefinition.h"

namespace tansy {

/// A side board in `UIPanel_Dungeon`: its description and the button to open it.
class DungeonItem : public Component {
 public:
  Ref<Image> img_title, img_bg;
  Ref<Text> text_title, text_des;
  Ref<Button> btn_enter, btn_function, btn_lock, btn_plot;
  Ref<Text> btn_entText, btn_funText, btn_lockText;
  Ref<SceneObject> btn_no_plot;
  /// Explains why the side board is locked. Appears for a moment when the player taps `btn_lock`.
  Ref<Text> btn_lockTipsText;
  /// The photos and backgrounds of all side boards. `DungeonDefinition` refers to them by the names of the
  /// sprites.
  std::vector<std::shared_ptr<const Sprite>> img_sprites;
  /// Called before the board opens, to hide the panel with the list of side boards.
  std::function<void()> hideAction;

  void SetData(const DungeonDefinition& definition, DungeonState state);
  void OnCreate() override;

  HAS_MEMBERS(DungeonItem)

 private:
  void ShowPicture(const Ref<Image>& image, const std::string& name) const;
  void PlayLockTip();

  std::string type_;
  Tween lockTip_;
};

}  // namespace tansy
