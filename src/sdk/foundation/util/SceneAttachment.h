#pragma once

#include <vector>

#include "base/Delegate.h"
#include "sdk/foundation/util/Singleton.h"

namespace tansy::Osprey {

/// Runs routines for code that is not a component, and calls its listeners in each frame and when the app is
/// paused or resumed. The component is created on first use. A listener that is added twice is only called
/// once.
class SceneAttachment : public Singleton<SceneAttachment> {
 public:
  static RoutineHandle AttachRoutine(Routine routine);

  // --- Unused by this game ---------------------------------------------------------------------

  static void AddPauseListener(const Delegate<bool>& listener);
  static void RemovePauseListener(const Delegate<bool>& listener);
  static void AddUpdateListener(const Delegate<>& listener);
  static void RemoveUpdateListener(const Delegate<>& listener);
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
