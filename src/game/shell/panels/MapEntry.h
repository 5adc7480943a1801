#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Registered.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// What a feature says of its button at the edge of the town's map, or of the board. Only the button and
/// its tap are needed: what has no rule stays as the template has it.
struct MapEntry {
  enum class Screen { Town, Board };

  /// The object's name in the template of the map's screen, which gives it its place and its picture.
  std::string button;
  std::function<void()> tap;
  std::function<bool()> isShown = nullptr;
  /// Something waits there.
  std::function<bool()> hasNews = nullptr;
  /// The time that is left, or a name.
  std::function<Wording()> label = nullptr;
  /// Of a button that has room for a name beside its label.
  std::function<Wording()> name = nullptr;
  /// The key of its picture, for a button that doesn't always show the same.
  std::function<std::string()> picture = nullptr;
  /// Finds out whether its time has begun or is over, before the buttons are looked after.
  std::function<void()> update = nullptr;
  /// Events ask one another what runs: the lowest finds it out first.
  int turn = 0;
  /// Before the button shows for the first time.
  std::function<void(Button&)> prepare = nullptr;
  /// A refresh group that has the button looked after before the next second.
  std::string refreshedBy = {};
  /// What `UIPanel_LevelSelect::AddEffectCount` calls the button.
  std::string effect = {};
  Screen screen = Screen::Town;

  /// A tap that opens this panel.
  static std::function<void()> Opens(const std::string& panel, UIShowLayer layer = UIShowLayer::TopPopup);
};

/// Adds a feature's button to its screen. Stands beside the code of the feature:
///
///     const AddMapEntry ShopEntry({.button = "BTN_Shop", .tap = MapEntry::Opens("UIPanel_Shop")});
using AddMapEntry = Registered<MapEntry>;

/// The features' buttons on one of the screens. They are looked after once a second, and only what has
/// changed is touched.
class MapEntries {
 public:
  explicit MapEntries(MapEntry::Screen screen) : screen_(screen) {}

  /// Finds the buttons on the screen that keeps this. An entry whose button isn't there is told in the log.
  void Begin(Component& screen);
  void Refresh();
  /// The same, after every feature has found out whether it has something to show.
  void Update();

  /// Keeps the count until the screen has time to show it. A later one takes its place.
  void AddCount(const std::string& effect, const std::string& count);
  /// The counts fly to their buttons. Those of hidden ones wait.
  void ShowCounts();

 private:
  struct Shown {
    const MapEntry& entry;
    Ref<Button> button;
    Ref<SceneObject> badge;
    Ref<Text> label, name;
    Ref<Image> icon;
    bool isPrepared = false;
    std::string picture;
    std::string count;
  };
  static void Refresh(Shown& one);

  MapEntry::Screen screen_;
  std::vector<Shown> entries_;
};

}  // namespace tansy
