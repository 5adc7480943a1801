#include "game/story/user/SystemAwardItemView.h"

#include "engine/ui/Image.h"
#include "game/shell/assets/AssetUtility.h"

namespace tansy {

COMPONENT(SystemAwardItemView)
MEMBERS_OF(SystemAwardItemView, _awardImage)

void SystemAwardItemView::UpdateAwardIcon() {
  if (!_awardImage) return;
  _awardImage->SetSprite(AssetUtility::CreateSystemItem(_awardItem.type, _awardItem.subType));
  _awardImage->SetNativeSize();
  // The icons of looks are half as large as other icons, so enlarge them.
  _awardImage->GetNode().SetLocalScale(_awardItem.type == SysteItemType::Skin ? 2.0f : 1.0f);
}

}  // namespace tansy
