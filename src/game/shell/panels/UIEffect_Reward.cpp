#include "game/shell/panels/UIEffect_Reward.h"

#include <utility>

#include "engine/core/Camera.h"
#include "engine/core/Screen.h"
#include "engine/tween/Sequence.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

COMPONENT(UIEffect_Reward)
MEMBERS_OF(UIEffect_Reward, effectGo, icon_pic)

void UIEffect_Reward::OnCreate() {
  if (!effectGo) effectGo = AssetSystem::Instance().Instantiate("Effect_UIShowReward", GetNode());
  if (!effectGo) return;
  effectGo->SetActive(false);
  icon = effectGo->GetNode().FindChild("icon")->Get<Image>();
  if (icon_pic) icon->SetSprite(icon_pic);
  t_count = effectGo->GetNode().FindChild("Text (TMP)")->Get<Text>();
}

void UIEffect_Reward::playEff(const std::string& count) {
  if (effectGo && std::exchange(isplay, false)) Start(PlayEffect(count));
}

Routine UIEffect_Reward::PlayEffect(std::string count) {
  co_await Seconds(0.5f);
  t_count->SetText("+" + count);
  Node& effect = effectGo->GetNode();
  // Show the text on the side of the button that faces the middle of the screen, since there may be no room
  // for it on the other side.
  const float middle = static_cast<float>(Screen::Width()) / 2;
  const float aside = Camera::Interface()->WorldToScreen(GetNode().Position()).x > middle ? -150 : 150;
  effect.SetLocalPosition({aside, 0, 0});
  Tween::Alpha(icon, 1, 0.01f);
  Tween::Alpha(t_count, 1, 0.01f);
  effectGo->SetActive(true);
  Node& picture = icon->GetNode();
  flight_ = Sequence()
                .Append(Tween::Scale(picture, 1.1f, 0.1f))
                .Append(Tween::Scale(picture, 1, 0.1f))
                .Insert(0.7f, Tween::LocalX(picture, 20, 0.05f))
                .Insert(0.75f, Tween::LocalX(picture, 0, 0.05f))
                .Insert(0.75f, Tween::LocalX(effect, -aside, 0.25f))
                .Insert(0.75f, Tween::Alpha(icon, 0, 0.15f))
                .Insert(0.75f, Tween::Alpha(t_count, 0, 0.15f))
                .Insert(0.9f, Tween::Scale(GetNode(), 1.3f, 0.1f))
                .Insert(1, Tween::Scale(GetNode(), 1, 0.1f))
                .OnComplete(this, &UIEffect_Reward::End);
}

void UIEffect_Reward::End() {
  effectGo->SetActive(false);
  isplay = true;
}

void UIEffect_Reward::OnDeactivate() {
  // If the object is deactivated before the animation has begun, `End` is never called. Allow the next
  // animation here instead.
  if (!flight_) isplay = true;
}

}  // namespace tansy
