#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "game/orders/cards/SmoothTweenItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// The card of the daily goals in the strip above the board. Shows the prize of the day and the player's
/// progress towards it. A tap opens the panel of the daily goals.
class UI_NewDailyTask : public Component {
 public:
  Ref<SmoothTweenItem> smoothTweenItem;
  Ref<Button> btn_OpenTaskView;
  /// The parent of the prize's icon.
  Ref<Node> itemParent;
  Ref<Text> t_ItemCount, t_Progress, t_LeftTime;
  Ref<Slider> slider_Progress;
  /// A red dot, shown when the player can claim a goal, a chest or the prize of the day.
  Ref<SceneObject> redPoint;
  /// Shown once the player has claimed the prize of the day.
  Ref<SceneObject> finishObj;

  /// Called once, right after the card is created.
  void InitItem();
  void RefreshredPoint(bool show);
  void RefreshLeftTime();
  void RefreshItem();

  /// Shows how many goals the player has claimed, and how many are needed for the prize of the day.
  static void ShowProgress(const Ref<Slider>& slider, const Ref<Text>& text);

  HAS_MEMBERS(UI_NewDailyTask)

 private:
  IconSlot prize_;
};

}  // namespace tansy
