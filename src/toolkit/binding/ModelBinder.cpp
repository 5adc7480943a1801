#include "toolkit/binding/ModelBinder.h"

#include "engine/core/Clock.h"

namespace tansy {

void ModelBinder::BindProp(std::string_view propKey, const PropChangedListener& l) {
  if (const Ref<ModelBinder> binder = Instance()) binder->_listeners[std::string(propKey)].Add(l);
}

void ModelBinder::UnbindProp(std::string_view propKey, const PropChangedListener& l) {
  const Ref<ModelBinder> binder = Instance();
  if (!binder) return;
  const auto found = binder->_listeners.find(std::string(propKey));
  if (found == binder->_listeners.end()) return;
  found->second.Remove(l);
  if (found->second.Empty()) binder->_listeners.erase(found);
}

void ModelBinder::OnPropChanged(std::string_view propKey, AnyValue changeValue, float delay) {
  OnPropChanged(std::make_shared<ModelPropChangedData>(
      ModelPropChangedData{std::string(propKey), std::move(changeValue), delay}));
}

void ModelBinder::OnPropChanged(const std::shared_ptr<ModelPropChangedData>& changedData) {
  const Ref<ModelBinder> binder = Instance();
  if (!binder) return;
  if (changedData->delay > 0)
    binder->_delayedEvents.push_back(changedData);
  else
    binder->InvokeListeners(changedData->propKey, changedData->changeValue.any);
}

void ModelBinder::InvokeListeners(const std::string& propKey, const std::any& changeValue) {
  const auto found = _listeners.find(propKey);
  if (found == _listeners.end()) return;
  // The listeners are called through a copy of their list, because the original list is deleted when a
  // listener removes the last listener of the property.
  const Multicast<const std::any&> listeners = found->second;
  listeners.Raise(changeValue);
}

void ModelBinder::OnFrame() {
  // The loop runs backwards, so that it doesn't reach the delayed changes that a listener appends. They wait
  // for the next frame.
  for (size_t i = _delayedEvents.size(); i-- > 0;) {
    if ((_delayedEvents[i]->delay -= Clock::Dt()) > 0) continue;
    const std::shared_ptr<ModelPropChangedData> due = _delayedEvents[i];
    _delayedEvents.erase(_delayedEvents.begin() + static_cast<std::ptrdiff_t>(i));
    InvokeListeners(due->propKey, due->changeValue.any);
  }
}

}  // namespace tansy
