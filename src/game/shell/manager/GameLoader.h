#pragma once

#include <string>

#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

/// Brings the game up, step by step, behind the loading panel: the systems, the tables, what
/// the player owns, the map, the account. The first scene holds one. Tests and the view of a
/// single panel make theirs with `Begin` and take the same road.
///
/// Everybody may ask it how far the start is. What it does stands in `game/app/start`, since it
/// knows all features.
class GameLoader : public Component {
 public:
  /// None before the first scene.
  static inline RunState<Ref<GameLoader>> Instance;

  /// On an object of its own. Once the game is up, the panel or scene of this key opens.
  static Ref<GameLoader> Begin(std::string opens = "");

  /// The picture that the first scene shows until there is a loading panel.
  Ref<SceneObject> loadingCanvas;
  /// The start is over. Never false again.
  bool IsLoadingFinish = false;
  /// The sign-in and the look at the player's cloud document are under way.
  bool IsCheckingAccount = false;
  /// A saved game came from the cloud onto a fresh install, so there is no intro.
  bool IsOldPlayerFirstEnter = false;
  /// The start is over, and what was to be opened is open.
  bool IsOver() const { return isOver_; }

  /// Moves the bar of the loading panel while that is open.
  static void SetLoadingProgress(float value, float duration);
  /// The systems that need the map and the player's data.
  void RefreshGameData();
  void InitActivity();

  void OnCreate() override;
  void OnBegin() override { Start(StartLoading()); }

  HAS_MEMBERS(GameLoader)

 private:
  Routine StartLoading();
  /// Tells what lies below the features what they do about it.
  static void ConnectFeatures();
  static void ConnectBoard();
  /// From here on panels can be shown.
  Routine StartInterface();
  /// From here on the tables and everything that the player owns can be read.
  Routine StartServices();
  static void WipeStoreOfOldGame();
  void SignIn();
  void OnSignedIn(const std::string& result);
  void OnConnected();
  /// A new player's saved game may lie in the cloud: waits for the answer, 10 seconds at most.
  Routine WaitForAccount();
  Routine PlayIntro();
  Routine Open(std::string key);
  /// One in a frame, while the player looks at the town: the board opens sooner then.
  Routine BuildBoardItems();

  std::string opens_;
  /// Whoever opens a panel or a scene knows the game: he sees no first scene and no tutorials.
  bool teaches_ = true;
  bool isOver_ = false;
};

}  // namespace tansy
