/*
 * Builds functions that request a panel on the top layer, through the waiting list or directly.
 */
#include "game/shell/panels/PopUp.h"

#include <memory>

#include "game/shell/panels/UISystem.h"

namespace tansy {

namespace {

UISystem::Request OnTop(const std::string& panel) {
  return std::make_shared<UIPanelDataBase>(panel, UIShowLayer::TopPopup);
}

}  // namespace

std::function<void()> PopUp::Queues(const std::string& panel) {
  return [panel] { UISystem::Instance().AddToWaitShowList(OnTop(panel)); };
}

std::function<void()> PopUp::Hurries(const std::string& panel) {
  return [panel] {
    UISystem& panels = UISystem::Instance();
    // Checked at the time of the call, so the same function can show immediately at first and
    // queue later.
    if (panels.HasInit)
      panels.AddToWaitShowList(OnTop(panel));
    else
      panels.ShowUI(OnTop(panel));
  };
}

}  // namespace tansy
