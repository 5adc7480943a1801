#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "toolkit/utils/SingleObject.h"

namespace tansy {

/// Base of overlays of which a scene has one, such as the bars of a cut scene. The
/// component stays active, so that it is always found; its content is what comes and goes:
///
///     class BlackBar : public ContentUIBase<BlackBar> { ... };
///     if (const Ref<BlackBar> bars = BlackBar::Current()) bars->Show();
template <class T>
class ContentUIBase : public Component {
 public:
  /// Called with the overlay itself.
  using Event = Multicast<Ref<Component>>;
  Event Showed;
  Event Hided;

  /// None in a scene without one.
  static Ref<T> Current() { return SingleObject::Get<T>(); }

  /// What the content's own switch says, whatever hides the objects above it.
  virtual bool IsShow() const { return _content && _content->ActiveSelf(); }
  virtual void Show() { Switch(true, Showed); }
  virtual void Hide() { Switch(false, Hided); }
  /// Only tells that it hides, for overlays that then animate their own way out.
  virtual void HideWithoutContent() { Hided.Raise(Ref<Component>(*this)); }

  MEMBERS(ContentUIBase, _content)

 protected:
  Ref<SceneObject> _content;

 private:
  void Switch(bool on, const Event& event) {
    if (!_content || _content->ActiveSelf() == on) return;
    _content->SetActive(on);
    event.Raise(Ref<Component>(*this));
  }
};

}  // namespace tansy
