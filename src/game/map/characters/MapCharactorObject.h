#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/map/characters/CharactorConfig.h"
#include "game/map/characters/CharactorMoveAnimConfig.h"
#include "game/map/objects/MapObject.h"
#include "game/story/bubbles/FloatingEmoji.h"

namespace tansy {

class Animator;
class Cutscene;
class MapPoint;
class WalkAgent;

/// A character of the story who stands and walks on the map. `MapPoint`s tell the characters where to go and
/// what to do there; cut scenes take them over for a while.
class MapCharactorObject : public MapObject {
 public:
  static constexpr const char* StandAction = "Stand";
  static constexpr const char* SitAction = "Sit";
  static constexpr const char* WalkAction = "Walk";
  static constexpr const char* StandUpAction = "StandUp";
  static constexpr const char* SwimAction = "Swim";

  /// Called at the end of a move or a turn. `interrupted` is true if it ended early.
  using OnActionFinish = std::function<void(MapCharactorObject&, bool interrupted)>;
  struct MoveTarget {
    Vec3 Position{0};
    Quaternion Rotation{1, 0, 0, 0};
    /// Copies the current position and rotation of the node. Throws an `ArgumentError` for nullptr.
    static MoveTarget FromTransfrom(const Ref<Node>& node);
  };

  // --- Moving ------------------------------------------------------------------------------

  /// Ends the current move and calls its callback. The new move begins with the next `Step`. If `target` is
  /// nullptr, the character stays.
  void MoveTo(Ref<Node> target, OnActionFinish onFinish);
  void MoveTo(Vec3 position, Quaternion rotation, OnActionFinish onFinish);
  /// Ends the current move without calling its callback.
  void StopMoving();
  void RotateTo(Quaternion rotation, OnActionFinish onFinish);
  /// Whether the character is on a move, including the turn at its end.
  bool IsMovingStatus() const { return hasTarget_ || IsMoveRoate(); }
  /// Whether the character has reached the target of the current move. Also true if they aren't on a move, or
  /// haven't set out yet.
  bool IsMovingDone() const;
  /// Whether the character is making the turn at the end of a move.
  bool IsMoveRoate() const { return _rotateTimeLength > 0 && isClosingTurn_; }

  // --- Speed and animations ----------------------------------------------------------------

  CharactorConfig::ItemRef CharactorConfigItem() { return CharactorConfig::Current().GetItem(ID()); }
  /// Returns the character's current movement animations and their speeds, which depend on the story; may be
  /// null.
  CharactorMoveAnimConfig::ItemRef CurrCharactorMoveAnimConfigItem();
  /// Switches the character to the row of `CharactorMoveAnimConfig` that contains `animation`, and to its
  /// walking speed. Does nothing if no row of the character contains it.
  void SetCurrCharactorMoveAnimConfigItem(const std::string& animation);
  /// Sets the speed of movement, and plays the walk or run animation that suits it. A `value` below the speed
  /// of the walk animation is raised to that speed. If `checkAnim` is true, a character who stands still
  /// keeps their animation.
  void SetSpeed(float value, bool checkAnim = true);

  void PlayAnim(const std::string& name, bool loop, float startTime) override;
  void PlayAnim(int32_t hash);
  bool IsAnim(const std::vector<std::string>& names) const;
  /// Ends everything that the character is doing, and makes them stand still.
  void ResetAnim();

  // --- Points and cut scenes ---------------------------------------------------------------

  const Ref<MapPoint>& CurrMapPoint() const { return _currMapPoint; }
  const Ref<MapPoint>& LastMapPoint() const { return _lastMapPoint; }
  const Ref<Cutscene>& CurrCutscene() const { return _currCutscene; }
  /// Sets the point at which the character acts, and ends the action at the previous one. If `check` is true,
  /// `LastMapPoint` then returns the point that the character has left; otherwise null.
  void SetCurrMapPoint(Ref<MapPoint> point, bool check);
  void SetCurrCutscene(Ref<Cutscene> cutscene);
  /// Whether the character is free to go somewhere else. If `checkMapPoint` is true, a character who has been
  /// sent to a `MapPoint` isn't free before the action there has ended. If `checkWalk` is true, a walking
  /// character is free, too.
  bool IsFreeStatus(bool checkMapPoint, bool checkWalk);
  /// Whether the character stands or sits, and isn't turning. If `checkWalk` is true, a walking character
  /// counts, too.
  bool IsFreeAnim(bool checkWalk);
  /// Sends the character to a random free `MapPoint` within 20 units. If there is none, sends them to the
  /// nearest free `MapPoint` beyond that distance.
  void ChangeMapPoint();

  // --- Words -------------------------------------------------------------------------------

  const Ref<SceneObject>& HeadRoot() const { return headRoot; }
  /// Closes the character's speech bubble and thought bubble.
  void CloseBubbleAction();
  /// Whether the character's speech bubbles are kept inside the screen. Only true for the heroine.
  bool IsBubbleUsePadding();
  /// Unused by this game.
  void ShowFoatingEmoji(FloatEmojiType type, float showTime, float offsetX, float offsetY, float delay,
                        bool loop);
  void CloseFloatingEmoji();

  /// Shows or hides the water around a character who swims.
  void SetWaterEffectVisiable(bool visible);
  /// Sets the height of the water around the character, in world coordinates. While the character swims,
  /// ignores `height` and puts the water at its usual place on the body.
  /// Unused by this game.
  void SetWaterEffectHeight(float height);

  bool CanClick() override { return MapObject::CanClick() && !IsMoveRoate(); }
  bool PauseOrResume(bool pause) override { return PauseOrResume(pause, true); }
  /// Pauses or resumes the character. If `changeActive` is true, the character is hidden during the pause.
  bool PauseOrResume(bool pause, bool changeActive);
  void Step() override;

  void OnCreate() override;
  void OnLateFrame() override { FixShadowDir(); }

  HAS_MEMBERS(MapCharactorObject)

 private:
  void MoveFinish(bool interrupted);
  void RotateFinish(bool interrupted);
  void UpdateWalk(const std::string& animation);
  void PutOnWalkMesh();
  void FinishWalk();
  void AdvanceTurn();
  void RefixWalkAnim();
  void FixShadowDir();
  void PlayState(const std::string& name);
  /// Closes the character's bubbles and says the line that belongs to the animation, if there is one.
  void SayLineFor(const std::string& animation);

  /// Speech bubbles and emoji appear at this object.
  Ref<SceneObject> headRoot;
  Ref<Node> shadow;
  Vec3 swimWaterEffectPos{0, 1.3f, 0.55f};
  /// The water around a swimming character; null for characters who never swim.
  Ref<Node> _waterEffect;

  Ref<WalkAgent> agent_;
  Ref<Animator> animator_;
  /// Whether an animation was started so recently that the animator hasn't entered its state yet.
  bool _justChangeAnim = false;
  Ref<MapPoint> _currMapPoint, _lastMapPoint;
  Ref<Cutscene> _currCutscene;
  /// The cut scene that was paused together with the character.
  Ref<Cutscene> pausedScene_;
  MoveTarget _moveTarget;
  bool hasTarget_ = false;
  OnActionFinish _onMoveFinish;
  CharactorMoveAnimConfig::ItemRef _currCharactorMoveAnimConfigItem;
  std::string _currMoveAnim;
  float _moveAnimatorSpeed = 1;
  int32_t _currAnimationHashCode = 0;
  float _rotateTimeLength = -1;
  float _rotateTimeCount = -1;
  Quaternion _rotateTarget{1, 0, 0, 0};
  bool isClosingTurn_ = false;
  OnActionFinish _onRotateFinishAction;
  Ref<FloatingEmoji> _floatingEmoji;
};

}  // namespace tansy
