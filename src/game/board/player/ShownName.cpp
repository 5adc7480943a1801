#include "game/board/player/ShownName.h"

#include "engine/assets/Texts.h"
#include "game/board/player/PlayerData.h"

namespace tansy {

Wording ShownPlayerName() {
  // If the player hasn't chosen a name, `GetLocalPlayerName` returns the last characters of their id.
  const std::string endOfId = PlayerData::NameFor(PlayerData::GetLocalPlayerID());
  const std::string name = PlayerData::GetLocalPlayerName();
  return name == endOfId ? Texts::Get("Obj/Set/NameButton/Title") : Wording(name);
}

}  // namespace tansy
