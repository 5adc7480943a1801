#pragma once

#include <string>

#include "engine/ui/Text.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A cell that shows the icon of a reward and its amount.
class UI_NewDailyTaskInfoItem : public Component {
 public:
  Ref<Text> text;
  /// Parent of the reward's icon.
  Ref<Node> iconRoot;

  /// Sets the icon and the amount. `displayName` is the name of the template that is shown as the icon.
  void Info(const std::string& displayName, const std::string& amount);

  HAS_MEMBERS(UI_NewDailyTaskInfoItem)

 private:
  IconSlot icon_;
};

}  // namespace tansy
