#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "game/orders/cards/SmoothTweenItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// The card in the strip above the board that leads to the goals of the day, with the day's
/// prize and how near it is.
class UI_NewDailyTask : public Component {
 public:
  Ref<SmoothTweenItem> smoothTweenItem;
  Ref<Button> btn_OpenTaskView;
  /// Holds the icon of the prize.
  Ref<Node> itemParent;
  Ref<Text> t_ItemCount, t_Progress, t_LeftTime;
  Ref<Slider> slider_Progress;
  /// Something can be claimed.
  Ref<SceneObject> redPoint;
  /// The prize was claimed.
  Ref<SceneObject> finishObj;

  /// Once, by the board's screen that made the card.
  void InitItem();
  void RefreshredPoint(bool show);
  void RefreshLeftTime();
  void RefreshItem();

  /// How many goals are claimed of those that stand before the day's prize.
  static void ShowProgress(const Ref<Slider>& slider, const Ref<Text>& text);

  HAS_MEMBERS(UI_NewDailyTask)

 private:
  IconSlot prize_;
};

}  // namespace tansy
