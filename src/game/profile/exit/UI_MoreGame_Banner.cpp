/*
 * Shows a banner image for one game and opens that game on a tap. `SetPack` stores the id and
 * label, which the tap handler reads later, so one handler added at creation serves every game
 * that is set afterwards. The image loads asynchronously and may arrive late.
 */
#include "game/profile/exit/UI_MoreGame_Banner.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/shell/names/Terms.h"
#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/assets/RemoteTextureSystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"

namespace tansy {

using Osprey::Common::RemoteTextureSystem;

COMPONENT(UI_MoreGame_Banner)
MEMBERS_OF(UI_MoreGame_Banner, btn, banner, btnText)

void UI_MoreGame_Banner::OnCreate() {
  btn->Clicked.Add(this, [this] { Activity_CrossPromotion::Instance().GetMoreGameApp(packID, trackLabel); });
  btnText->SetText(Texts::Get(Terms::PlayNow));
}

void UI_MoreGame_Banner::SetPack(const std::string& pack, const std::string& label) {
  btn->Object().SetActive(!pack.empty());
  if (pack.empty()) return;
  packID = pack;
  trackLabel = label;
  const auto show = [self = Ref<UI_MoreGame_Banner>(this), pack](std::shared_ptr<Texture> texture) {
    // The banner may be gone or show another game by now. If A is set and then B, A's late image
    // is dropped here instead of covering B's.
    if (!self || self->packID != pack) return;
    self->banner->SetSprite(ExtensionTool::Texture2DToSprite(std::move(texture)));
    self->banner->SetNativeSize();
  };
  RemoteTextureSystem::LoadTextureAsync(Activity_CrossPromotion::Instance().GetCrossPromoteBannerUrl(pack),
                                        show);
}

}  // namespace tansy
