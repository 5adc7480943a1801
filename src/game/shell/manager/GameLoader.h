#pragma once

#include <string>

#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

/// Starts the game step by step behind the loading panel: systems, tables, the player's data, map and
/// account. The first scene contains a loader. Tests, and the tool that shows a single panel, create their
/// own with `Begin`; it takes the same steps.
///
/// Any code may ask how far the start is. The implementation depends on all features, so it is in
/// `game/app/start`.
class GameLoader : public Component {
 public:
  /// Null until the first scene is loaded.
  static inline RunState<Ref<GameLoader>> Instance;

  /// Creates a loader on an object of its own. `opens` is the key
  /// of a panel or scene to open after the start.
  static Ref<GameLoader> Begin(std::string opens = "");

  /// The picture of the first scene, shown until the loading panel is open.
  Ref<SceneObject> loadingCanvas;
  /// Whether the start is over. Stays true afterwards.
  bool IsLoadingFinish = false;
  /// Whether the sign-in or the check of the player's cloud document is in progress.
  bool IsCheckingAccount = false;
  /// Whether a saved game from the cloud was restored to a new install. The intro is then skipped.
  bool IsOldPlayerFirstEnter = false;
  /// Whether the start is over, and the panel or scene that was passed to `Begin` is open.
  bool IsOver() const { return isOver_; }

  /// Moves the bar of the loading panel. Does nothing if the panel isn't open.
  static void SetLoadingProgress(float value, float duration);
  /// Initializes the systems that need the map and the player's data.
  void RefreshGameData();
  void InitActivity();

  void OnCreate() override;
  void OnBegin() override { Start(StartLoading()); }

  HAS_MEMBERS(GameLoader)

 private:
  Routine StartLoading();
  /// Sets the handlers through which lower layers reach the features.
  static void ConnectFeatures();
  static void ConnectBoard();
  /// Starts the systems of the interface. Panels can be shown when this has ended.
  Routine StartInterface();
  /// Starts the services and reads the tables. The tables and the player's saved data can be read when this
  /// has ended.
  Routine StartServices();
  static void WipeStoreOfOldGame();
  void SignIn();
  void OnSignedIn(const std::string& result);
  void OnConnected();
  /// Waits for the check of the account, since the saved game of a new install may be in the cloud. Gives up
  /// after 10 seconds unless a restore has begun.
  Routine WaitForAccount();
  Routine PlayIntro();
  Routine Open(std::string key);
  /// Loads the templates of the board's items while the player looks at the town,
  /// one per frame, so that the board opens faster.
  Routine BuildBoardItems();

  std::string opens_;
  /// Whether new players see the intro and the tutorials. False for a loader that was created with `Begin`.
  bool teaches_ = true;
  bool isOver_ = false;
};

}  // namespace tansy
