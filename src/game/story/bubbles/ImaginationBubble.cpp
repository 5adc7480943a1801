/*
 * Shows a picture in a bubble and raises an event when it is tapped. `Image` activates the bubble,
 * then fills in the picture and timers that the base class works with.
 */
#include "game/story/bubbles/ImaginationBubble.h"

#include "engine/assets/Assets.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/components/EventTriggerListener.h"
#include "toolkit/utils/ImageUtil.h"

namespace tansy {

COMPONENT(ImaginationBubble)

void ImaginationBubble::OnCreate() {
  BubbleBase::OnCreate();
  const Ref<Node> picture = content->GetNode().FindChild("BackgroundImage/ImaginationImage");
  if (picture) _image = picture->Get<tansy::Image>();
  EventTriggerListener::Get(Object())->onClick.Add(this, [this](Ref<SceneObject>) {
    if (!_clickEventArg.empty())
      Osprey::EventManager::EventManager::ExecuteEvent(OnClickEvent, _clickEventArg);
  });
}

void ImaginationBubble::Image(float delayTime, const std::string& spriteName, bool autoStop, bool usePadding,
                              const std::string& clickEventArg) {
  SetActive(true);
  if (_image) {
    const auto sprite = Assets::Load<Sprite>("ImaginationBubble/" + spriteName);
    // Hides the picture if there is no sprite, so that a reused bubble doesn't show its previous
    // one.
    _image->Object().SetActive(sprite != nullptr);
    ImageUtil::SetImageWithSpriteNativeSize(_image, sprite);
  }
  _clickEventArg = clickEventArg;
  _delayTime = delayTime;
  _usePadding = usePadding;
  _showTime = autoStop ? _duration : Never;
  if (delayTime <= 0) ShowAnim();
  OnFrame();
}

void ImaginationBubble::Stop() {
  // The click handler stays registered, so the argument is cleared to make later taps do nothing.
  _clickEventArg.clear();
  BubbleBase::Stop();
}

}  // namespace tansy
