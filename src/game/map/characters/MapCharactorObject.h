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

/// Somebody of the story who stands and walks on the map. Idle points tell where to go and what to
/// do there; cut scenes take their actors over for a while.
class MapCharactorObject : public MapObject {
 public:
  static constexpr const char* StandAction = "Stand";
  static constexpr const char* SitAction = "Sit";
  static constexpr const char* WalkAction = "Walk";
  static constexpr const char* StandUpAction = "StandUp";
  static constexpr const char* SwimAction = "Swim";

  /// The end of a move or a turn, and whether something else cut it short.
  using OnActionFinish = std::function<void(MapCharactorObject&, bool interrupted)>;
  struct MoveTarget {
    Vec3 Position{0};
    Quaternion Rotation{1, 0, 0, 0};
    /// Where the node is now; it may move on. Raises an ArgumentError for none.
    static MoveTarget FromTransfrom(const Ref<Node>& node);
  };

  // --- Moving ------------------------------------------------------------------------------

  /// The walk before ends, and says so. It begins with the next step. None only ends it.
  void MoveTo(Ref<Node> target, OnActionFinish onFinish);
  void MoveTo(Vec3 position, Quaternion rotation, OnActionFinish onFinish);
  void StopMoving();
  void RotateTo(Quaternion rotation, OnActionFinish onFinish);
  bool IsMovingStatus() const { return hasTarget_ || IsMoveRoate(); }
  bool IsMovingDone() const;
  /// The turn at the end of a walk.
  bool IsMoveRoate() const { return _rotateTimeLength > 0 && isClosingTurn_; }

  // --- Speed and animations ----------------------------------------------------------------

  CharactorConfig::ItemRef CharactorConfigItem() { return CharactorConfig::Current().GetItem(ID()); }
  /// How it walks at this point of the story.
  CharactorMoveAnimConfig::ItemRef CurrCharactorMoveAnimConfigItem();
  void SetCurrCharactorMoveAnimConfigItem(const std::string& animation);
  /// It never walks slower than its animation. With `checkAnim` one who stands stays so.
  void SetSpeed(float value, bool checkAnim = true);

  void PlayAnim(const std::string& name, bool loop, float startTime) override;
  void PlayAnim(int32_t hash);
  bool IsAnim(const std::vector<std::string>& names) const;
  /// Back to standing, free of everything.
  void ResetAnim();

  // --- Points and cut scenes ---------------------------------------------------------------

  const Ref<MapPoint>& CurrMapPoint() const { return _currMapPoint; }
  const Ref<MapPoint>& LastMapPoint() const { return _lastMapPoint; }
  const Ref<Cutscene>& CurrCutscene() const { return _currCutscene; }
  /// Ends what it does at the point before. With `check`, one who was at none keeps the last.
  void SetCurrMapPoint(Ref<MapPoint> point, bool check);
  void SetCurrCutscene(Ref<Cutscene> cutscene);
  /// Whether it could go somewhere else now. One who walks is free when `checkWalk` says so.
  bool IsFreeStatus(bool checkMapPoint, bool checkWalk);
  bool IsFreeAnim(bool checkWalk);
  /// Goes to one of its points that is near and free.
  void ChangeMapPoint();

  // --- Words -------------------------------------------------------------------------------

  const Ref<SceneObject>& HeadRoot() const { return headRoot; }
  /// What it says and thinks ends.
  void CloseBubbleAction();
  /// The heroine's words keep inside the screen.
  bool IsBubbleUsePadding();
  void ShowFoatingEmoji(FloatEmojiType type, float showTime, float offsetX, float offsetY, float delay,
                        bool loop);
  void CloseFloatingEmoji();

  /// The water around somebody who swims. It stays with the body, and at that height while it doesn't swim.
  void SetWaterEffectVisiable(bool visible);
  void SetWaterEffectHeight(float height);

  bool CanClick() override { return MapObject::CanClick() && !IsMoveRoate(); }
  /// Has something to say to whoever taps him, unless a scene has given him his words.
  void OnClick() override;
  bool PauseOrResume(bool pause) override { return PauseOrResume(pause, true); }
  /// With `changeActive` it is out of sight meanwhile.
  bool PauseOrResume(bool pause, bool changeActive);
  void Step() override;

  void OnCreate() override;
  void OnLateFrame() override { FixShadowDir(); }

  HAS_MEMBERS(MapCharactorObject)

 private:
  void MoveFinish(bool interrupted);
  void RotateFinish(bool interrupted);
  void Walk(const std::string& animation);
  void Attach();
  void Arrive();
  void Turn();
  void RefixWalkAnim();
  void FixShadowDir();
  void PlayState(const std::string& name);
  /// What goes with the animation, if it has something to say.
  void Talk(const std::string& animation);

  /// Speech and emoji hang here.
  Ref<SceneObject> headRoot;
  Ref<Node> shadow;
  Vec3 swimWaterEffectPos{0, 1.3f, 0.55f};
  /// Most have none.
  Ref<Node> _waterEffect;

  Ref<WalkAgent> agent_;
  Ref<Animator> animator_;
  /// The animator has yet to enter the state that was just played.
  bool _justChangeAnim = false;
  Ref<MapPoint> _currMapPoint, _lastMapPoint;
  Ref<Cutscene> _currCutscene;
  /// The one that the map's pause holds.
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
  /// Seconds that its own words still stay.
  float speaksFor_ = 0;
};

}  // namespace tansy
