#include "game/board/player/ShownName.h"

#include "engine/assets/Texts.h"
#include "game/board/player/PlayerData.h"

namespace tansy {

Wording ShownPlayerName() {
  // If no name was chosen, `GetLocalPlayerName` returns the end of the id.
  const std::string endOfId = PlayerData::NameFor(PlayerData::GetLocalPlayerID());
  const std::string name = PlayerData::GetLocalPlayerName();
  return name == endOfId ? Texts::Get("Obj/Set/NameButton/Title") : Wording(name);
}

}  // namespace tansy
