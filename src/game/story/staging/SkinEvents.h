#pragma once

#include <string>

#include "game/map/areas/MapAreaObjectList.h"
#include "game/story/staging/TimelineSpringEvent.h"

namespace tansy {

// Timeline items that change the looks of objects in the town. The changes remain after the cut scene, so
// these items also run if the player skips the cut scene.

/// Gives the player a new look for some objects of the map, and shows it on these objects. `_skinId` is the
/// id of the objects' list of looks in `SkinConfig`, and `_index` is the number of the look in this list.
class SetSkinEvent : public TimelineGlobalEvent {
 public:
  void Trigger() override;

  DERIVED_MEMBERS(SetSkinEvent, TimelineItem, _skinId, _index)

 protected:
  bool IsLasting() const override { return true; }

 private:
  std::string _skinId;
  int32_t _index = 0;
};

/// Shows another look of the actor, which is an object of the map. The look is saved only if
/// `changeUserModel` is true. Unused by this game.
class MapEnvironmentObjectSetSkin : public TimelineActorEvent {
 public:
  int32_t index = 0;
  bool changeUserModel = false;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(MapEnvironmentObjectSetSkin, TimelineItem, index, changeUserModel)

 protected:
  bool IsLasting() const override { return true; }
};

/// Shows or hides the current look of the actor, which is an object of the map. Unused by this game.
class MapEnvironmentObjectSetCurrSkinActive : public TimelineActorEvent {
 public:
  bool active = false;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(MapEnvironmentObjectSetCurrSkinActive, TimelineItem, active)

 protected:
  bool IsLasting() const override { return true; }
};

/// Fades two groups of objects from the colour that they have in a closed area to their own colours. If
/// `TurnLock` is true, fades them in the opposite direction. Unused by this game.
class MapEnvironmentObjectUnlockArea : public TimelineGlobalAction {
 public:
  /// The two groups of objects. If the path of a group is set below, the group is found by this path instead.
  Ref<MapAreaObjectList> MapAreaObjectList1, MapAreaObjectList2;
  /// Paths of the two groups in the scene.
  std::string MapAreaObjectListPath1, MapAreaObjectListPath2;
  bool TurnLock = false;
  bool Immediately = false;

  MapEnvironmentObjectUnlockArea() { duration = 0.3f; }
  void OnCreate() override;
  void Trigger() override;
  void SetTime(float time, float frameTime) override;
  void End() override { SetLock(TurnLock ? 1.0f : 0.0f); }
  void ReverseTrigger() override { End(); }

  DERIVED_MEMBERS(MapEnvironmentObjectUnlockArea, TimelineGlobalAction, MapAreaObjectList1,
                  MapAreaObjectList2, MapAreaObjectListPath1, MapAreaObjectListPath2, TurnLock, Immediately)

 protected:
  bool IsLasting() const override { return true; }

 private:
  void SetLock(float share);
};

/// Hides the current look of all map objects whose looks are listed under the id `skinID` in `SkinConfig`.
/// Unused by this game.
class DeactiveSkinEvent : public TimelineGlobalSpringEvent {
 public:
  std::string skinID;

  DeactiveSkinEvent() { skippable = false; }

  DERIVED_MEMBERS(DeactiveSkinEvent, TimelineGlobalSpringEvent, skinID)

 protected:
  void OnTrigger() override;
};

/// Gives the player the first look of an object, and shows it in place of the ruin. `skinID` is the id of the
/// object's looks in `SkinConfig`. Needs a skin editor in the scene, but doesn't open it.
/// Unused by this game.
class SkinCustomizePanelEvent : public TimelineGlobalSpringEvent {
 public:
  std::string skinID;

  SkinCustomizePanelEvent() { skippable = false; }

  DERIVED_MEMBERS(SkinCustomizePanelEvent, TimelineGlobalSpringEvent, skinID)

 protected:
  void OnTrigger() override;
  void OnEnd() override;

 private:
  void OnHided(Ref<Component>) { End(); }
};

}  // namespace tansy
