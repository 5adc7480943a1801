#pragma once

#include <vector>

#include "base/Delegate.h"
#include "sdk/foundation/util/Singleton.h"

namespace tansy::Osprey {

/// Lets code that is no component be called in each frame, hear of pauses and run
/// routines. The first use makes the object behind it. A listener is listed once.
class SceneAttachment : public Singleton<SceneAttachment> {
 public:
  static void AddPauseListener(const Delegate<bool>& listener);
  static void RemovePauseListener(const Delegate<bool>& listener);
  static void AddUpdateListener(const Delegate<>& listener);
  static void RemoveUpdateListener(const Delegate<>& listener);
  static RoutineHandle AttachRoutine(Routine routine);
  static void KillRoutine(RoutineHandle& routine);

  void OnFrame() override { _updateListeners.RaiseGuarded("[SceneAttachment] A frame listener"); }
  void OnAppPause(bool paused) override {
    _pauseListeners.RaiseGuarded("[SceneAttachment] A pause listener", paused);
  }

 private:
  Multicast<bool> _pauseListeners;
  Multicast<> _updateListeners;
};

}  // namespace tansy::Osprey
