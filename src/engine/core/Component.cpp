/*
 * Passes a component's requests on to its object, Lifecycle, Routines and Calls, and names the
 * component as the owner of routines and delayed calls.
 */
#include "engine/core/Component.h"

#include "engine/core/Lifecycle.h"
#include "engine/core/SceneObject.h"
#include "engine/routines/Calls.h"

namespace tansy {

Component::Component() = default;
Component::~Component() = default;

// The object is still null during construction, so constructors must not call these.
Node& Component::GetNode() const { return object_->GetNode(); }
Ref<Rect> Component::GetRect() const { return object_->GetRect(); }
const std::string& Component::Name() const { return object_->Name(); }

void Component::SetEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  // Set this first, since UpdateEnabled is given only the component, not the new value.
  enabled_ = enabled;
  Lifecycle::UpdateEnabled(*this);
}

void Component::DestroyComponent() { Lifecycle::MarkDestroyed(*this); }

RoutineHandle Component::Start(Routine routine) { return Routines::Start(*this, std::move(routine)); }

void Component::Stop(RoutineHandle& routine) {
  Routines::Stop(routine);
  // Clears the caller's own variable; other copies of the handle keep their value.
  routine = {};
}

void Component::CallLater(float seconds, std::function<void()> call) {
  Calls::Later(*this, seconds, std::move(call));
}
void Component::CallEvery(float first, float interval, std::function<void()> call) {
  Calls::Every(*this, first, interval, std::move(call));
}
void Component::CancelCalls() { Calls::CancelOf(*this); }

}  // namespace tansy
