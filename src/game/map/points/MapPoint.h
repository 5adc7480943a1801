#pragma once

#include <string>
#include <vector>

#include "base/Members.h"
#include "engine/core/Component.h"
#include "game/map/points/MapPointConfig.h"

namespace tansy {

class Cutscene;
class MapCharactorObject;
class MapManager;

/// A spot on the map where one or more characters do something between the cut scenes of the story. They walk
/// there, play a short cut scene or some animations, and are then free to go elsewhere.
class MapPoint : public Component {
 public:
  void OnCreate() override;

  std::string id;
  /// Ids of the characters who come here.
  std::vector<std::string> charactorIds;
  /// Position on the map of each character in `charactorIds`. A single character without a position and a
  /// rotation stands on the point itself and looks to the right.
  std::vector<Vec3> charactorPositions;
  /// Rotation on the map of each character in `charactorIds`.
  std::vector<Quaternion> charactorRotations;

  MapPointConfig::ItemRef MapPointItem() const { return MapPointConfig::Current().GetItem(id); }
  bool Enable() const { return _enable; }
  void SetEnable(bool enable) { _enable = enable; }
  bool IsAction() const { return _isAction; }

  /// Whether the story has unlocked the point. Before that, characters may do something else here.
  bool IsUnlock() const;
  /// Whether the point is enabled and all its characters are on the map.
  bool IsValid() const;
  bool IsActive() const { return IsValid() && IsUnlock(); }
  /// Whether the action at this point can begin. The area must be open, and `IsValid` true. If the story has
  /// unlocked the point, the characters must also be free; if not, `MapPointItem::HasInactive` must be true.
  /// If `checkMapPoint` is true, characters who act at a point or walk to one don't count as free.
  bool CanAction(bool checkMapPoint) const;
  /// Sends the characters to their places. Their action begins when all have arrived. Characters whose
  /// previous action was also at this point stay where they are, unless `manual` is true.
  void TriggerAction(bool manual);
  /// Ends the action, so that the characters are free again.
  void StopAction();
  /// Called in every frame. Starts the next animation when all characters have finished the previous one.
  void Step();
  /// Called when the map is loaded. Clears the state of an earlier action.
  void Reset();
  void AddIdelPoints(MapManager& manager);
  /// Puts the character on their place without a walk. Returns false if they have no place here.
  bool InitCharactors(MapCharactorObject& character) const;

  HAS_MEMBERS(MapPoint)

 private:
  void OnCharactorMoveFinish(MapCharactorObject& character, bool interrupted);
  void CheckMoveNextAction();
  void PlayAll(const std::string& animation) const;
  void DoMAction();

  bool _enable = true;
  bool _isAction = false;
  std::vector<Ref<MapCharactorObject>> _finishMovingCharactor;
  Ref<Cutscene> _cutscene;
  std::string _anim;
  int32_t _leftMActionCount = 0;
};

}  // namespace tansy
