/*
 * Carries the block state from the cloud document through the saved settings to the public flags
 * and the notice. The callback reduces the JSON to two booleans, `Save` stores them, and
 * `CheckBlockAccountData` reads them back, so a fresh answer and an earlier saved state take the
 * same path.
 */
#include "game/profile/cloud/Black_Board.h"

#include "base/Json.h"
#include "base/Numbers.h"
#include "game/profile/cloud/UIPanel_BlackBoard.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/tools/DebugSetting.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* Notice = "UIPanel_BlackBoard";

}  // namespace

void Black_Board::CheckBlockAccountData() {
  IsBlockAccount_All = SaveUtils::GetBool(Blocked_account_All);
  IsBlockAccount_CanPlayLocal = SaveUtils::GetBool(Blocked_account_Cloud);
  const Ref<GameManager> game = GameManager::Instance();
  // Stop the earlier routine first. Otherwise, repeated calls would leave several running, and
  // after an unblock the old one would open the notice again.
  game->Stop(checkRoutine_);
  if (IsBlockAccount_All)
    checkRoutine_ = game->Start(CheckBlockUI());
  else
    UISystem::Instance().HideUI(Notice);
}

void Black_Board::ReadBlockedState() {
  FirebaseSystem::Instance().ReadFirestoreAsync(
      CollectionName, [this](const std::string& json) { OnReadFirestoreSuccess(json); });
}

void Black_Board::OnReadFirestoreSuccess(const std::string& json) {
  Json document;
  try {
    document = Json::Parse(json);
    if (!document.IsNull()) document.Members();
  } catch (const JsonError& error) {
    // Returns before `Save`, so a document that can't be parsed leaves the last known state in
    // force.
    return DebugSetting::LogError(error, "Black Board Parse error!");
  }
  const auto isSet = [](const Json* member) {
    int32_t number = 0;
    // A missing member or text that doesn't parse as a number counts as not set.
    return member && TryParseInt32(member->ToText(), number) && number == 1;
  };
  // In the account's cloud document, `block` says whether the account is fully blocked. `block_local` says
  // whether only its uploads to the cloud are blocked. If the document contains `block`, `block_local` is
  // ignored.
  const Json* const all = document.Find("block");
  // For example, `block` 0 with `block_local` 1 saves false for both.
  Save(isSet(all), !all && isSet(document.Find("block_local")));
}

void Black_Board::Save(bool all, bool cloudOnly) {
  SaveUtils::SetBool(Blocked_account_All, all);
  SaveUtils::SetBool(Blocked_account_Cloud, cloudOnly);
  CheckBlockAccountData();
}

Routine Black_Board::CheckBlockUI() {
  // The loop has no exit of its own; it ends when `CheckBlockAccountData` stops the routine.
  for (;;) {
    Ref<UIPanel_BlackBoard> notice;
    if (UISystem::Instance().TryGetUI(Notice, notice))
      notice->GetNode().SetLast();
    else
      UISystem::Instance().ShowUI(Notice, UIShowLayer::Top);
    co_await Seconds(0.2f);
  }
}

}  // namespace tansy
