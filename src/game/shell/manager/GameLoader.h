#pragma once

#include <string>

#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

/// Starts the game step by step behind the loading panel: systems, tables, the player's data, map and
/// account. The first scene contains a loader. Tests, and the tool that shows a single panel, create a loader
/// with `Begin`, which takes the same steps.
///
/// This class is declared in `game/shell`, so that all features can check whether the game has started. Its
/// functions use all features, so they are defined in `game/app/start`.
class GameLoader : public Component {
 public:
  /// The loader that starts the game; null until the first scene is loaded.
  static inline RunState<Ref<GameLoader>> Instance;

  /// Creates an object with a loader, which starts the game. `opens` is the key of a panel or scene to open
  /// when the game has started.
  static Ref<GameLoader> Begin(std::string opens = "");

  /// The picture of the first scene, shown until the loading panel is open.
  Ref<SceneObject> loadingCanvas;
  /// Whether the game has finished starting. Stays true until the game ends.
  bool IsLoadingFinish = false;
  /// Whether the sign-in or the check of the player's cloud document is in progress.
  bool IsCheckingAccount = false;
  /// Whether a saved game from the cloud was restored to a new install. The intro is then skipped.
  bool IsOldPlayerFirstEnter = false;
  /// Whether the game has finished starting, and the panel or scene that was passed to `Begin` is open.
  bool IsOver() const { return isOver_; }

  /// Animates the progress bar of the loading panel to `value`, from 0 to 1, in `duration` seconds. Does
  /// nothing if the panel isn't open.
  static void SetLoadingProgress(float value, float duration);
  /// Initializes the systems that need the map and the player's data.
  void RefreshGameData();
  void InitActivity();

  void OnCreate() override;
  void OnBegin() override { Start(StartLoading()); }

  HAS_MEMBERS(GameLoader)

 private:
  Routine StartLoading();
  /// Sets the callbacks through which panels, wallet and mails call the features of the game. They can't call
  /// the features directly, because their code must not include the code of the features.
  static void ConnectFeatures();
  static void ConnectBoard();
  /// Starts the systems of the interface. Panels can be shown when this routine has ended.
  Routine StartInterface();
  /// Starts the services and reads the tables. The tables and the player's saved data can be read when this
  /// routine has ended.
  Routine StartServices();
  static void WipeStoreOfOldGame();
  void SignIn();
  void OnSignedIn(const std::string& result);
  void OnConnected();
  /// Waits for the check whether the player's account has a saved game in the cloud. On a new install, that
  /// game is restored. Stops waiting after 10 seconds, unless a restore has begun.
  Routine WaitForAccount();
  Routine PlayIntro();
  Routine Open(std::string key);
  /// Loads the templates of the board's items, so that the board opens faster. Loads one template per frame
  /// while the player looks at the town.
  Routine BuildBoardItems();

  std::string keyToOpen_;
  /// Whether new players see the intro and the tutorials. False for a loader that was created with `Begin`.
  bool teaches_ = true;
  bool isOver_ = false;
};

}  // namespace tansy
