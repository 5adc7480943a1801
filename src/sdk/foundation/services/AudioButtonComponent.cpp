/*
 * Connects a button's clicks to `AudioService`, but only while the component is active:
 * `OnActivate` adds the listener and `OnDeactivate` removes the same one, so repeated activation
 * doesn't add it twice.
 */
#include "sdk/foundation/services/AudioButtonComponent.h"

#include "sdk/foundation/services/AudioService.h"

namespace tansy::Osprey::Audio {

COMPONENT(AudioButtonComponent)
MEMBERS_OF(AudioButtonComponent, soundName)

void AudioButtonComponent::OnActivate() {
  if (button) button->Clicked.Add(this, &AudioButtonComponent::OnButtonClick);
}
void AudioButtonComponent::OnDeactivate() {
  if (button) button->Clicked.Remove(this, &AudioButtonComponent::OnButtonClick);
}
void AudioButtonComponent::OnButtonClick() { AudioService::PlaySound(soundName); }

}  // namespace tansy::Osprey::Audio
