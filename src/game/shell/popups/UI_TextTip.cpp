/*
 * Shows one floating tip. `ShowText` places it, shifts the text away from the screen edges, fits
 * the plate around it and starts the animation. When the animation ends or is stopped by
 * `Withdraw`, `GiveBack` returns the tip to `TextTipSystem`.
 */
#include "game/shell/popups/UI_TextTip.h"

#include <algorithm>

#include "engine/core/Camera.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/TextTipSystem.h"

namespace tansy {

COMPONENT(UI_TextTip)
DERIVED_MEMBERS_OF(UI_TextTip, UIPanelBase, t_Tip, plate, whiteMaterial, defaultMaterial, offset)

namespace {

Color ColorOf(TextTipColorType type) {
  switch (type) {
    case TextTipColorType::Yellow:
      return {1, 236 / 255.0f, 161 / 255.0f, 1};
    case TextTipColorType::White:
      return Color::White;
    case TextTipColorType::Red:
      return {1, 0, 0.0947f, 1};
    default:
      return {0, 1, 0.431f, 1};
  }
}

}  // namespace

void UI_TextTip::ShowText(Vec3 position, const std::string& text, TextTipColorType color,
                          OUTLINE_TYPE outline) {
  // A tween left from an earlier use would pull the tip away from its new position.
  Tween::StopAll(GetNode());
  GetNode().SetPosition({position.x, position.y, 0});
  t_Tip->SetText(text);
  // Must come before `LayPlate`, which puts the plate where the text finally is.
  FixTextPos();
  LayPlate();
  Color shown = ColorOf(color);
  // Text and plate both start transparent, and `FloatUp` fades them in.
  shown.a = 0;
  t_Tip->SetColor(shown);
  if (outline == OUTLINE_TYPE::WHITE) t_Tip->SetMaterial(whiteMaterial);
  if (outline == OUTLINE_TYPE::NONE) t_Tip->SetMaterial(defaultMaterial);
  Object().SetActive(true);
  FloatUp();
}

void UI_TextTip::FloatUp() {
  const float height = GetNode().LocalPosition().y;
  // The fade-out starts after 2 seconds, so `IsReadable` turns false half a second before it.
  fadeTime_ = Clock::Time() + 1.5f;
  // Rises by 100 in the first half second, rests until second 2, then rises by another 100 while
  // fading out. The whole animation takes 2.5 seconds.
  floatTween_ = Sequence()
                    .Append(Tween::LocalY(GetNode(), height + 100, 0.5f))
                    .Join(Tween::Alpha(t_Tip, 1, 0.5f))
                    .Join(Tween::Alpha(plate, 1, 0.5f))
                    .Insert(2, Tween::LocalY(GetNode(), height + 200, 0.5f))
                    .Insert(2, Tween::Alpha(t_Tip, 0, 0.3f))
                    .Insert(2, Tween::Alpha(plate, 0, 0.3f))
                    .OnStopped(this, &UI_TextTip::GiveBack);
}

void UI_TextTip::GiveBack() { TextTipSystem::Instance().CycleTip(this); }

void UI_TextTip::LayPlate() {
  constexpr Vec2 Around{84, 36};
  const float width = std::min(t_Tip->PreferredWidth(), t_Tip->GetRect()->Size().x);
  plate->GetRect()->SetSizeDelta(Vec2(width, t_Tip->PreferredHeight()) + Around);
  plate->GetNode().SetPosition(t_Tip->GetNode().Position());
  plate->SetColor(plate->GetColor().WithAlpha(0));
}

void UI_TextTip::FixTextPos() {
  Node& text = t_Tip->GetNode();
  // Undoes the shift from an earlier use, so that the edges are measured from the centre.
  text.SetLocalPosition(Vec3(0));
  // Half the width of the visible text. The text is never wider than its label, because it wraps there.
  const float half = std::min(t_Tip->PreferredWidth(), t_Tip->GetRect()->Size().x) / 2;
  const float left = GetNode().ToWorld({-half, 0, 0}).x;
  const float right = GetNode().ToWorld({half, 0, 0}).x;
  const Camera& camera = *UISystem::Instance().UICamera;
  const float screenLeft = camera.ViewportToWorld({0, 0, 0}).x;
  const float screenRight = camera.ViewportToWorld({1, 0, 0}).x;
  Vec3 position = text.Position();
  // A text that is too close to an edge is moved to twice `offset` from it. With an offset of
  // 0.05, a screen edge at -5 and a text starting at -5.2, the shift is 0.3 and the text then
  // starts at -4.9.
  if (left < screenLeft + offset)
    position.x += screenLeft + 2 * offset - left;
  else if (right > screenRight - offset)
    position.x += screenRight - 2 * offset - right;
  text.SetPosition(position);
}

}  // namespace tansy
