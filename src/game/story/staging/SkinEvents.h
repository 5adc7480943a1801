#pragma once

#include <string>

#include "game/map/areas/MapAreaObjectList.h"
#include "game/story/staging/TimelineSpringEvent.h"

namespace tansy {

// How a scene rebuilds the town. What these change stays, so they also happen when the player skips
// the scene.

/// The player gets a look, and it shows on all objects that have it.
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

/// The actor takes another look, for good only with `changeUserModel`.
class MapEnvironmentObjectSetSkin : public TimelineActorEvent {
 public:
  int32_t index = 0;
  bool changeUserModel = false;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(MapEnvironmentObjectSetSkin, TimelineItem, index, changeUserModel)

 protected:
  bool IsLasting() const override { return true; }
};

/// Shows or hides the look that the actor has.
class MapEnvironmentObjectSetCurrSkinActive : public TimelineActorEvent {
 public:
  bool active = false;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(MapEnvironmentObjectSetCurrSkinActive, TimelineItem, active)

 protected:
  bool IsLasting() const override { return true; }
};

/// The colour of what is closed leaves two groups of objects, or comes back to them.
class MapEnvironmentObjectUnlockArea : public TimelineGlobalAction {
 public:
  /// By reference, or by path in the scene.
  Ref<MapAreaObjectList> MapAreaObjectList1, MapAreaObjectList2;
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

/// Hides the first look that the player has of something.
class DeactiveSkinEvent : public TimelineGlobalSpringEvent {
 public:
  std::string skinID;

  DeactiveSkinEvent() { skippable = false; }

  DERIVED_MEMBERS(DeactiveSkinEvent, TimelineGlobalSpringEvent, skinID)

 protected:
  void OnTrigger() override;
};

/// The ruin gives way to the first look, in the hands of the skin editor.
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
