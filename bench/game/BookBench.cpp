// Measures frames of the collection book on a large phone: while a finger scrolls through its
// longest page, and when another page is opened. The budget of each is 16 ms, summed over all cores.

#include <cmath>

#include "Compare.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "game/RunningGame.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/book/UIPanel_Collection.h"
#include "game/book/UI_BookToggle_Item.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {
namespace {

/// The game with its collection book open. One third of the items is still unknown, one third is found, and
/// for the last third the player has also claimed the rewards.
class OpenBook : public RunningGame {
 public:
  OpenBook() : RunningGame(1080, 1920) {
    int place = 0;
    for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict)
      BookSaveSystem::SaveData(name, static_cast<MergeItemDiscoveryState>(++place % 3 + 1));
    UISystem::Instance().ShowUI("UIPanel_Collection", UIShowLayer::Popup);
    for (int i = 0; i < 60; ++i) Show();
    UISystem::Instance().TryGetUI("UIPanel_Collection", panel_);
  }
  /// Runs a frame and paints it, as a window does.
  static void Show() {
    Engine::Step(RunningGame::Frame);
    Interface::Draw();
  }
  void TurnTo(const std::string& page) const {
    (*panel_->toggleItems.Find(page))->Get<Toggle>()->SetOn(true);
  }

 private:
  Ref<UIPanel_Collection> panel_;
};

void BookScrolled(benchmark::State& state) {
  const OpenBook book;
  book.TurnTo("Type_5");
  Input::Press(0, {540, 800});
  float turn = 0;
  for (auto _ : state) {
    Input::Move(0, {540, 800 + 600 * std::sin(turn += 0.05f)});
    OpenBook::Show();
  }
}
void BookTurned(benchmark::State& state) {
  const OpenBook book;
  int turns = 0;
  for (auto _ : state) {
    book.TurnTo(++turns % 2 ? "Type_3" : "Type_1");
    OpenBook::Show();
  }
}
BENCHMARK(BookScrolled)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK(BookTurned)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

}  // namespace
}  // namespace tansy
