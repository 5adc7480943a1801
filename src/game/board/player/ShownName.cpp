#include "game/board/player/ShownName.h"

#include "engine/assets/Texts.h"
#include "game/board/player/PlayerData.h"

namespace tansy {

Wording ShownPlayerName() {
  // `GetLocalPlayerName` returns the end of the player's id if they haven't chosen a name. So if the name is
  // equal to the end of the id, show "Your name" instead.
  const std::string endOfId = PlayerData::NameFor(PlayerData::GetLocalPlayerID());
  const std::string name = PlayerData::GetLocalPlayerName();
  return name == endOfId ? Texts::Get("Obj/Set/NameButton/Title") : Wording(name);
}

}  // namespace tansy
