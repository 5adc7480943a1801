#include "game/economy/promotion/BtnOutlineFX.h"

namespace tansy {

COMPONENT(BtnOutlineFX)
MEMBERS_OF(BtnOutlineFX, outlineMat, starParticle, autoPlayFX)

namespace {

// Times in seconds: the pause before the light starts (`Begin`), the time that it needs to cross the button
// (`Crossing`), the time from the start of a cycle until the stars burst (`Stars`), when the light reaches
// them, and the duration of the whole cycle (`Pass`).
constexpr float Begin = 2, Crossing = 5, Stars = 6.2f, Pass = 8.7f;

}  // namespace

void BtnOutlineFX::OnActivate() {
  if (autoPlayFX) StartFX();
}

float BtnOutlineFX::Edge(float side) const {
  const Ref<Rect> ground = outlineMat->Object().Parent()->GetRect();
  return side * (ground->Size().x + outlineMat->Size().x) / 2;
}

void BtnOutlineFX::StartFX() {
  StopFX();
  sequence = Sequence()
                 .Insert(Begin, Tween::AnchoredX(outlineMat, Edge(1), Crossing).Ease(Ease::Linear))
                 .CallAt(Stars, this,
                         [this] {
                           if (starParticle) starParticle->Play();
                         })
                 .AppendPause(Pass - Begin - Crossing)
                 .Loops(-1);
}

void BtnOutlineFX::StopFX() {
  sequence.Stop();
  sequence = {};
  outlineMat->SetAnchoredPos({Edge(-1), 0});
  if (starParticle) starParticle->Stop();
}

}  // namespace tansy
