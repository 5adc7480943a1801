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

/// A feature's button at the edge of the town's screen or of the board. Only `button` and `tap` are required.
/// If another field isn't set, that part of the button stays as in the template.
struct MapEntry {
  enum class Screen { Town, Board };

  /// Name of the button's object in the template of the screen. The template defines its position and
  /// picture.
  std::string button;
  std::function<void()> tap;
  std::function<bool()> isShown = nullptr;
  /// Returns whether the button shows a badge, which tells the player that there is something new.
  std::function<bool()> hasNews = nullptr;
  /// Returns the text of the button's label, such as the remaining time.
  std::function<Wording()> label = nullptr;
  /// Returns the text of a second label, for buttons that have room for a name.
  std::function<Wording()> name = nullptr;
  /// Returns the asset key of the button's picture, for buttons whose picture changes.
  std::function<std::string()> picture = nullptr;
  /// Starts or ends the feature's event if it is time. Called after the start of the game, a new level or a
  /// story task, for example. Never called for buttons on the board.
  std::function<void()> update = nullptr;
  /// Order in which `update` is called, lowest first, since events may depend on one another.
  int turn = 0;
  /// Called each time before the button appears.
  std::function<void(Button&)> prepare = nullptr;
  /// Name of a refresh event of `UI_Manager`. When it is raised, the screen updates its buttons immediately.
  /// Without it, they are only updated once a second.
  std::string refreshedBy = {};
  /// The name that callers pass to `UIPanel_LevelSelect::AddEffectCount` to show earned points at this
  /// button.
  std::string effect = {};
  Screen screen = Screen::Town;

  /// Returns a handler for `tap` that opens the panel with this name.
  static std::function<void()> Opens(const std::string& panel, UIShowLayer layer = UIShowLayer::TopPopup);
};

/// Registers a feature's button, so that its screen shows it. Define a constant of this type next to the code
/// of the feature:
///
///     const AddMapEntry ShopEntry({.button = "BTN_Shop", .tap = MapEntry::Opens("UIPanel_Shop")});
using AddMapEntry = Registered<MapEntry>;

/// All buttons of features on one screen: in town or on the board.
class MapEntries {
 public:
  explicit MapEntries(MapEntry::Screen screen) : screen_(screen) {}

  /// Finds the buttons of all entries among the children of `screen`, which owns this object. Logs an error
  /// for each entry whose button is missing.
  void Begin(Component& screen);
  /// Shows or hides each button, and renews its badge, texts and picture. Called once a second.
  void Refresh();
  /// Calls `MapEntry::update` of all entries, then `Refresh`.
  void Update();

  /// Stores a number of earned points for the button whose `MapEntry::effect` is `effect`. `ShowCounts` shows
  /// it later. Replaces a number that is already stored for the button.
  void AddCount(const std::string& effect, const std::string& count);
  /// Shows each number that `AddCount` has stored as a text such as "+5", which flies to its button. If a
  /// button is hidden, its number stays stored.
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
