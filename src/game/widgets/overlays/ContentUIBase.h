#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "toolkit/utils/SingleObject.h"

namespace tansy {

/// The base of overlays that exist once in a scene, such as the bars of a cutscene. The component stays
/// active, so that `Current` always finds it. Only its content is shown and hidden:
///
///     class BlackBar : public ContentUIBase<BlackBar> { ... };
///     if (const Ref<BlackBar> bars = BlackBar::Current()) bars->Show();
template <class T>
class ContentUIBase : public Component {
 public:
  /// An event of an overlay. The argument is the overlay.
  using Event = Multicast<Ref<Component>>;
  Event Showed;
  Event Hided;

  /// Returns the overlay of the current scene; null if the scene has none.
  static Ref<T> Current() { return SingleObject::Get<T>(); }

  /// Whether the content is active. The player may still not see it, because a parent of the content may be
  /// inactive.
  virtual bool IsShow() const { return _content && _content->ActiveSelf(); }
  virtual void Show() { SetContentActive(true, Showed); }
  virtual void Hide() { SetContentActive(false, Hided); }
  /// Raises `Hided` without hiding the content. For overlays that hide themselves with an animation.
  virtual void HideWithoutContent() { Hided.Raise(Ref<Component>(*this)); }

  MEMBERS(ContentUIBase, _content)

 protected:
  Ref<SceneObject> _content;

 private:
  void SetContentActive(bool on, const Event& event) {
    if (!_content || _content->ActiveSelf() == on) return;
    _content->SetActive(on);
    event.Raise(Ref<Component>(*this));
  }
};

}  // namespace tansy
