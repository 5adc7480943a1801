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

/// A spot on the map where one or more characters do something between the scenes of the story. They walk
/// there, play a short cut scene or some animations, and leave again.
class MapPoint : public Component {
 public:
  void OnCreate() override;

  std::string id;
  /// The characters who come here, with a position and a rotation on the map for each. A single character
  /// needs neither: they stand on the point itself and look to the right.
  std::vector<std::string> charactorIds;
  std::vector<Vec3> charactorPositions;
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
  /// Whether the characters could begin now. If `checkMapPoint` is true, not while one of them is at another
  /// point.
  bool CanAction(bool checkMapPoint) const;
  /// If `manual` is true, characters whose last point was this one walk to their places again.
  void TriggerAction(bool manual);
  void StopAction();
  /// Called in every frame. Starts the next animation when all characters have finished the previous one.
  void Step();
  void Reset();
  void AddIdelPoints(MapManager& manager);
  /// Puts the character on their place at once. Returns false if they have no place here.
  bool InitCharactors(MapCharactorObject& character) const;

  HAS_MEMBERS(MapPoint)

 private:
  std::vector<Ref<MapCharactorObject>> Charactors() const;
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
