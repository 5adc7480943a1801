#pragma once

#include <memory>
#include <utility>

#include "device/NativeSdk.h"
#include "game/shell/manager/GameLoader.h"
#include "game/shell/panels/UISystem.h"
#include "support/EngineTest.h"

namespace tansy {

/// Runs the game with all its systems: clock, store, configuration, panels. The base for tests of what the
/// game does.
class GameTest : public EngineTest {
 protected:
  /// An empty `contentFolder` stands for the game's own folder.
  explicit GameTest(std::string contentFolder = "") : EngineTest(std::move(contentFolder)) { BringUp(); }

  /// Closes the game and opens it again after `secondsAway`; calls `meanwhile` in between.
  void Restart(double secondsAway = 0, const std::function<void()>& meanwhile = nullptr) {
    EngineTest::Restart(secondsAway, meanwhile);
    BringUp();
  }

  void Kill() {
    EngineTest::Kill();
    BringUp();
  }

  /// Shows the panel as the game does, and waits until it has come in.
  template <class Panel>
  Ref<Panel> Show(std::shared_ptr<Osprey::UI::UIDataBase> request = nullptr) {
    const std::string name(TypeName<Panel>());
    if (!request) request = std::make_shared<UIPanelDataBase>(name, UIShowLayer::Popup);
    UISystem::Instance().ShowUI(request);
    Run(1);
    Ref<Panel> panel;
    if (!UISystem::Instance().TryGetUI(request->UIPrefabName, panel))
      ADD_FAILURE() << name << " is not shown.";
    return panel;
  }

  /// The phone's service SDK. Tests can make it refuse, delay or fail calls.
  static NativeSdk& Phone() { return *NativeSdk::Get(); }

 private:
  /// Steps long frames, since a start is mostly waiting.
  void BringUp() {
    const Ref<GameLoader> start = GameLoader::Begin();
    for (int i = 0; i < 200 && !start->IsOver(); ++i) Engine::Step(0.1f);
    if (!start->IsOver()) ADD_FAILURE() << "The systems of the game did not come up.";
  }
};

}  // namespace tansy
