#include "game/profile/cloud/Black_Board.h"

#include "base/Json.h"
#include "base/Log.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

const std::string AllKey = "core_block_account_all", CloudKey = "core_block_account_cloud";

}  // namespace

void Black_Board::CheckBlockAccountData() {
  IsBlockAccount_All = SaveUtils::GetBool(AllKey);
  IsBlockAccount_CanPlayLocal = SaveUtils::GetBool(CloudKey);
}

void Black_Board::OnReadFirestoreSuccess(const std::string& json) {
  Json document;
  try {
    if (!json.empty()) document = Json::Parse(json);
  } catch (const Error& error) {
    Log::Error(std::string(CollectionName) + ": " + error.Message());
    return;
  }
  const auto is = [&](const char* key) { return document[key].ToText() == "1"; };
  const bool hasBlock = !document["block"].IsNull();
  Block(is("block"), !hasBlock && is("block_local"));
}

void Black_Board::Block(bool all, bool cloudOnly) {
  SaveUtils::SetBool(AllKey, all);
  SaveUtils::SetBool(CloudKey, cloudOnly);
  CheckBlockAccountData();
}

}  // namespace tansy
