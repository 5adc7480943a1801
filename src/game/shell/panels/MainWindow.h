#pragma once

#include <string>

#include "game/shell/panels/UI_WindowBase.h"

namespace tansy::OspreyCore {

/// The main window of the framework's developer tools, with a play button and a back button.
/// Unused by this game.
class MainWindow : public UI_WindowBase {
 public:
  static constexpr const char* NAME = "MainWindow";

  Ref<Button> PlayBtn;
  Ref<Button> BackBtn;

  void ShowLog(const std::string& content);
  void ClearUIComponents() override;

  HAS_MEMBERS(MainWindow)
};

}  // namespace tansy::OspreyCore
