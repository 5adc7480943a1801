#pragma once

#include <memory>
#include <utility>

#include "device/NativeSdk.h"
#include "engine/files/Files.h"
#include "game/shell/manager/GameLoader.h"
#include "game/shell/panels/UISystem.h"
#include "support/EngineTest.h"

namespace tansy {

/// The base of tests for the game itself. Starts the game with all its systems, such as clock, saved game,
/// configuration and panels.
class GameTest : public EngineTest {
 protected:
  /// If `contentFolder` is empty, the game's own content is used.
  explicit GameTest(std::string contentFolder = "") : EngineTest(std::move(contentFolder)) { BringUp(); }

  /// Closes the game and opens it again after `secondsAway`. Calls `meanwhile` in between.
  void Restart(double secondsAway = 0, const std::function<void()>& meanwhile = nullptr) {
    EngineTest::Restart(secondsAway, meanwhile);
    BringUp();
  }

  void Kill() {
    EngineTest::Kill();
    BringUp();
  }

  /// Restarts the game without messages to all players, whose gifts would disturb a test that counts what the
  /// player owns. They depend on the number of starts.
  void RestartWithoutMessages() {
    Restart(0,
            [this] { Files::Write(PersistentFolder() + "/device/messages.json", R"({"starts": -10000})"); });
  }

  /// Shows a panel as the game does, and waits until its entrance animation has ended.
  template <class Panel>
  Ref<Panel> Show(std::shared_ptr<Osprey::UI::UIDataBase> request = nullptr) {
    const std::string name(TypeName<Panel>());
    if (!request) request = std::make_shared<UIPanelDataBase>(name, UIShowLayer::Popup);
    UISystem::Instance().ShowUI(request);
    Run(1);
    Ref<Panel> panel;
    if (!UISystem::Instance().TryGetUI(request->UIPrefabName, panel))
      ADD_FAILURE() << name << " was not shown.";
    return panel;
  }

  /// The phone's service SDK. Tests can make it refuse, delay or fail calls.
  static NativeSdk& Phone() { return *NativeSdk::Get(); }

 private:
  /// Starts the game. Uses long frames to save time, because the game mostly waits during its start.
  void BringUp() {
    const Ref<GameLoader> start = GameLoader::Begin();
    for (int i = 0; i < 200 && !start->IsOver(); ++i) Engine::Step(0.1f);
    if (!start->IsOver()) ADD_FAILURE() << "The start of the game was not finished after 20 seconds.";
  }
};

}  // namespace tansy
