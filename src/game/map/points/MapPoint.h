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

/// A spot of the map where somebody, or several together, do something between the story's scenes.
/// They walk there, play a short scene or some animations, and go their ways again.
class MapPoint : public Component {
 public:
  void OnCreate() override;

  std::string id;
  /// Who comes here. Each has a place on the map, and the way that he looks there. Who comes alone may do
  /// without: he then stands on the point itself and looks to the right.
  std::vector<std::string> charactorIds;
  std::vector<Vec3> charactorPositions;
  std::vector<Quaternion> charactorRotations;

  MapPointConfig::ItemRef MapPointItem() const { return MapPointConfig::Current().GetItem(id); }
  bool Enable() const { return _enable; }
  void SetEnable(bool enable) { _enable = enable; }
  bool IsAction() const { return _isAction; }

  /// The story has come so far; before that something else happens here.
  bool IsUnlock() const;
  /// Everyone is on the map who comes here.
  bool IsValid() const;
  bool IsActive() const { return IsValid() && IsUnlock(); }
  /// Whether it could begin now. With `checkMapPoint` those who are busy elsewhere stay there.
  bool CanAction(bool checkMapPoint) const;
  /// With `manual` everyone walks to his place again.
  void TriggerAction(bool manual);
  void StopAction();
  /// Each frame: what follows, once everyone stands still.
  void Step();
  void Reset();
  void AddIdelPoints(MapManager& manager);
  /// Puts the character on its place at once. False when it has none here.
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
