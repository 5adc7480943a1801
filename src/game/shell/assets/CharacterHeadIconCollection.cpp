/*
 * Looks up a character's portrait or placeholder by index, with one default for both lists.
 */
#include "game/shell/assets/CharacterHeadIconCollection.h"

#include "engine/assets/AssetFields.h"

namespace tansy {

COMPONENT(CharacterHeadIconCollection)
MEMBERS_OF(CharacterHeadIconCollection, headIcons, headHideIcons, headDefaultIcon)

CharacterHeadIconCollection::SpriteRef CharacterHeadIconCollection::GetHeadIcon(size_t index,
                                                                                bool hidden) const {
  const std::vector<SpriteRef>& icons = hidden ? headHideIcons : headIcons;
  // With 4 icons, index 4 gives the default. An empty entry inside the list is returned as
  // nullptr.
  return index < icons.size() ? icons[index] : headDefaultIcon;
}

}  // namespace tansy
