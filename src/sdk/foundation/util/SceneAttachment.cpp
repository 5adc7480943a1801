/*
 * Each function gets the host component from `GetInstance` and passes the listener or routine to
 * it. If there is no host, for example while the game quits, the call has no effect.
 */
#include "sdk/foundation/util/SceneAttachment.h"

namespace tansy::Osprey {

namespace {

template <class Listeners, class Listener>
void AddOnce(Listeners& listeners, const Listener& listener) {
  // Because a listener is stored at most once, a single removal is enough, however often it was
  // added.
  if (!listeners.Has(listener)) listeners.Add(listener);
}

}  // namespace

void SceneAttachment::AddPauseListener(const Delegate<bool>& listener) {
  if (const Ref<SceneAttachment> host = GetInstance()) AddOnce(host->_pauseListeners, listener);
}
void SceneAttachment::RemovePauseListener(const Delegate<bool>& listener) {
  // Even a removal creates the host if there is none yet.
  if (const Ref<SceneAttachment> host = GetInstance()) host->_pauseListeners.Remove(listener);
}
void SceneAttachment::AddUpdateListener(const Delegate<>& listener) {
  if (const Ref<SceneAttachment> host = GetInstance()) AddOnce(host->_updateListeners, listener);
}
void SceneAttachment::RemoveUpdateListener(const Delegate<>& listener) {
  if (const Ref<SceneAttachment> host = GetInstance()) host->_updateListeners.Remove(listener);
}
RoutineHandle SceneAttachment::AttachRoutine(Routine routine) {
  const Ref<SceneAttachment> host = GetInstance();
  // Without a host the routine doesn't start, and the caller gets an empty handle.
  return host ? host->Start(std::move(routine)) : RoutineHandle();
}
void SceneAttachment::KillRoutine(RoutineHandle& routine) {
  if (const Ref<SceneAttachment> host = GetInstance()) host->Stop(routine);
}

}  // namespace tansy::Osprey
