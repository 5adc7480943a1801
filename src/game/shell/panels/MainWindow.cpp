/*
 * Writes messages to the log with the window's prefix, and drops the references to both buttons on
 * cleanup.
 */
#include "game/shell/panels/MainWindow.h"

#include "base/Log.h"

namespace tansy::OspreyCore {

COMPONENT(MainWindow)
DERIVED_MEMBERS_OF(MainWindow, UI_WindowBase, PlayBtn, BackBtn)

void MainWindow::ShowLog(const std::string& content) { Log::Info("[ MainWindow:]" + content); }

void MainWindow::ClearUIComponents() { PlayBtn = BackBtn = nullptr; }

}  // namespace tansy::OspreyCore
