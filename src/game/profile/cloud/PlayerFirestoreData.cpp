/*
 * Converts the player's progress between the game's systems and a single JSON document, driven by
 * the table `Parts`. For an upload, `Build` goes through the table and collects one value for each
 * entry, and `LocalToFirestoreJson` turns the result into text. For a download, the constructor
 * parses the text and classifies it by comparing its types with a document newly built on this
 * device. `FirestoreDataToLocalData` then hands the values back to the systems, those in
 * `RestoredFirst` before the others, and falls back on a snapshot if one of them throws. The
 * caller must check `GetContent` before it restores a document.
 */
#include "game/profile/cloud/PlayerFirestoreData.h"

#include <algorithm>

#include "base/Log.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/book/CollectionsSceneSystem.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/events/sign_in/DailySignSystem.h"
#include "game/events/theme_tasks/ThemeTaskManager.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/profile/achievements/ArchievementManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/services/LanguageManager.h"
#include "game/shell/tools/DebugSetting.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/mail/MailGifts.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

using Osprey::KestrelSdk;
using Osprey::Mail::MailGifts;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

// --- Conversions -------------------------------------------------------------------------------

Json Plain(const CustomJSONObject& record) { return Json::Parse(CustomJSON::Serialize(record, false)); }
// The counterpart of `Plain`. The two JSON types have no direct conversion here, so the record
// takes a detour through text. Used for the systems that exchange their data as a
// `CustomJSONObject`, such as the currencies and the boards.
CustomJSONObject Custom(const Json& record) { return CustomJSON::Deserialize(record.Text(), false); }

// Dereferences `playerData` without a check, so it must exist before a document is built,
// classified or restored.
PlayerData& Player() { return *GameManager::Instance()->playerData; }

/// Returns the value of the member `key` of the cloud document, or `present` if the document doesn't contain
/// the member.
template <class T>
T ValueOr(const Json& document, const char* key, T present) {
  // A member that is explicitly null counts as missing, as it does in `Put`.
  const Json* const value = document.Find(key);
  if (!value || value->IsNull()) return present;
  // The type of `present` selects the conversion. Everything that is neither a bool nor a string
  // is read as an integer, so `ValueOr(document, "Experience", 0)` ends in `ToInt`. The
  // conversions can throw a `JsonError`, which is left to the caller.
  if constexpr (std::is_same_v<T, bool>)
    return value->ToBool();
  else if constexpr (std::is_same_v<T, std::string>)
    return value->ToText();
  else
    return value->ToInt();
}

// Restores six members in one call. Only the entry "Experience" refers to this function, and the
// entries of the other five have no `restore` of their own. If "Experience" is missing or null,
// `Put` returns early and all six stay as they are.
void RestoreExperience(const Json& document) {
  const PlayerData& player = Player();
  // A missing number or setting keeps the present value of this device. For example, a document
  // without "IsHapticOn" leaves the haptics as they are. Only "first_session" has no such fallback
  // and is passed as empty text.
  GameManager::Instance()->ResetPlayerData_ByFirestore(
      ValueOr(document, "Experience", player.Experience),
      ValueOr(document, "CurrentExpLevel", player.CurrentExpLevel),
      ValueOr(document, "IsMusicOn", player.IsMusicOn), ValueOr(document, "IsEffectOn", player.IsEffectOn),
      ValueOr(document, "IsHapticOn", player.IsHapticOn), ValueOr(document, "first_session", std::string()));
}

// Works like `RestoreExperience`: the entry "firstBuyEnergy" restores all six values, and the
// entries of the other five only write theirs.
void RestorePurchases(const Json& document) {
  const std::string none;
  // Missing counts keep their present values, while missing times are passed as empty text.
  GameManager::Instance()->ResetPlayerData_AboutEnergy(
      ValueOr(document, "firstBuyEnergy", PlayerData::FirstBuyEnergy()),
      ValueOr(document, "BuyEnergyCount", PlayerData::BuyEnergyCount()),
      ValueOr(document, "BuyEnergyChestCount", PlayerData::BuyEnergyChestCount()),
      ValueOr(document, "BuyEnergyTime", none), ValueOr(document, "BuyEnergyChestTime", none),
      ValueOr(document, "BuyDailyEnergyTime", none));
}

// --- The members -------------------------------------------------------------------------------

/// Describes how a member of the cloud document is written and restored.
struct Part {
  // Name of the member in the cloud document. Stored documents already use it, so after a renaming
  // their value would count as missing. It must be unique, because `Find` returns the first match.
  // It can differ from `saveKey`: "Totur_FirstNoEnergy" is saved under "Tutorial_NoEnergy".
  const char* key;
  /// Returns the value of the member for a new cloud document. If nullptr, the value is read from the saved
  /// data under `saveKey`.
  Json (*build)() = nullptr;
  /// Restores the value of the member from a cloud document. `document` is the whole document, for values
  /// that depend on other members. If `restore` is nullptr, the value is written to the saved data under
  /// `saveKey`. If there is no `saveKey` either, the member isn't restored, or is restored together with
  /// another member.
  void (*restore)(const Json& value, const Json& document) = nullptr;
  // Required if `build` is nullptr, because `Value` then uses it without a check. Ignored in the
  // direction for which a function is given.
  const char* saveKey = nullptr;
  /// Whether the value under `saveKey` is a bool. If false, it is a number.
  bool isFlag = false;
  // If false, the value is still uploaded, but a restore leaves the saved value alone, as with
  // "christmas". Only has an effect on entries that are restored through `saveKey`; a `restore`
  // function is called regardless.
  bool isRestored = true;
  /// Whether the system that reads the value skips entries that it can't read. If false, an invalid value
  /// makes the whole cloud document invalid.
  bool takesWhatItCan = false;
  /// What happens during a restore if the cloud document doesn't contain the member. If true, `restore` is
  /// called with null, which clears this part of the progress. If false, this part of the progress stays as
  /// it is.
  bool isNoneWhenMissing = false;
};
// Leaves `build` and `restore` at nullptr, so that `Value` and `Put` access the saved data
// directly.
constexpr Part Flag(const char* key, const char* saveKey) {
  return {.key = key, .saveKey = saveKey, .isFlag = true};
}
// Like `Flag`, but for a number. Without the third argument, the value is restored.
constexpr Part Counter(const char* key, const char* saveKey, bool isRestored = true) {
  return {.key = key, .saveKey = saveKey, .isRestored = isRestored};
}
// For members that this game no longer fills with a value. A `build` function is still needed,
// because `Value` would otherwise look for a `saveKey`. The null also means that `IsSound` has no
// type to compare with and accepts whatever a document contains there.
Json Nothing() { return {}; }

/// The members of the cloud document, in the order in which they are written.
const Part Parts[] = {
    {"dataVersion", [] { return Json(PlayerFirestoreData::GameDataVersion); }},
    {"dataDate", [] { return Json(TimerSystem::ServerUtcNow().GeneralText()); }},
    {"needDownload", [] { return Json(false); }},
    {"localid", [] { return Json(PlayerData::GetLocalPlayerID()); },
     [](const Json& id, const Json&) { PlayerData::SetLocalPlayerID(id.ToText()); }},
    {"playerName", [] { return Json(PlayerData::GetLocalPlayerName()); },
     [](const Json& name, const Json& document) {
       // Don't restore a name that was generated from the player's id. Otherwise, it would count as a name
       // that the player has chosen, and the town's signboard would show it.
       if (name.ToText() != PlayerData::NameFor(document["localid"].ToText()))
         PlayerData::SetPlayerName(name.ToText());
       else
         PlayerData::ForgetPlayerName();
     }},
    {"profile", [] { return Json(PlayerData::GetLocalPlayerHeadIcon()); },
     [](const Json& icon, const Json&) { PlayerData::SetLocalPlayerHeadIcon(icon.ToText()); }},
    {"app_version", [] { return Json(KestrelSdk::Instance().AppVersion()); }},
    {"firebaseID", [] { return Json(FirebaseSystem::Instance().FirebaseID()); }},
    {"push_token", [] { return Json(KestrelSdk::Instance().GetPushToken()); }},
    {"language", [] { return Json(LanguageManager::CurrentLangaugeCode()); },
     [](const Json& code, const Json&) { LanguageManager::CurrentLangaugeCode(code.ToText()); }},
    {"first_session", [] { return Json(Player().firstPlayDate.GeneralText()); }},
    {"currencies", [] { return Plain(Currencies::GetData_ToFirestore()); },
     [](const Json& record, const Json&) { Currencies::ResetData_ByFirestore(Custom(record)); }},
    {"lastShopRefreshData", Nothing},
    {"Experience", [] { return Json(Player().Experience); },
     [](const Json&, const Json& document) { RestoreExperience(document); }},
    {"CurrentExpLevel", [] { return Json(Player().CurrentExpLevel); }},
    {"IsEffectOn", [] { return Json(Player().IsEffectOn); }},
    {"IsMusicOn", [] { return Json(Player().IsMusicOn); }},
    {"IsHapticOn", [] { return Json(Player().IsHapticOn); }},
    {"totalMapDataDict", [] { return Plain(MergeLevelManager::Instance().GetSaveDataToFirestore()); },
     [](const Json& boards, const Json&) {
       // In a document classified as `SavedGame`, the main board is present and not empty here,
       // because `ClassifyDocument` has required it.
       MergeLevelManager::Instance().SetSaveDataFromFirestore(Custom(boards));
     }},
    {"rewardItemDic", [] { return WriteRecord(RewardBoxManager::Instance().GetSaveDataToFirestore()); },
     [](const Json& queues, const Json&) {
       // The earlier check doesn't prove that the whole record can be read: `IsSound` doesn't look
       // into lists, and ignores members that this device wouldn't write. An exception thrown here
       // ends the restore and leads to the fallback in `FirestoreDataToLocalData`.
       RewardBoxManager::Instance().SetSaveDataFromFirestore(ReadRecord<RewardBoxManager::Queues>(queues));
     }},
    {"bookUnlockState", [] { return WriteRecord(BookSaveSystem::GetSaveDataToFirestore()); },
     [](const Json& states, const Json&) {
       BookSaveSystem::SetSaveDataFromFirestore(ReadRecord<BookSaveSystem::States>(states));
     }},
    {"taskOrder", [] { return Plain(TaskOrderSystem::GetLocalData()); },
     [](const Json& orders, const Json&) { TaskOrderSystem::SetLocalData(Custom(orders)); }},
    {"dressDataDict", [] { return WriteRecord(DressupSystem::Instance().GetSaveDataToFirestore()); },
     [](const Json& looks, const Json&) {
       DressupSystem::Instance().SetSaveDataFromFirestore(
           ReadRecord<OrderedMap<std::string, std::string>>(looks));
     }},
    {"storeDic", [] { return WriteRecord(StoreManager::Instance().GetSaveDataToFirestore()); },
     [](const Json& store, const Json&) {
       StoreManager::Instance().SetSaveDataFromFirestore(ReadRecord<StoreManager::CloudRecord>(store));
     }},
    {"newDailyTaskData2", [] { return Json(NewDailyTaskSystem::Instance().GetSaveDataToFirestore()); },
     [](const Json& goals, const Json&) {
       // The goals are text within the document, so `IsSound` has only checked that they are text,
       // not what the text contains.
       NewDailyTaskSystem::Instance().SetSaveDataFromFirestore(goals.ToText());
     }},
    Flag("Tutorial_StartVideo", "Tutorial_StartVideo"),
    Flag("Totur_FirstEnterScene", "Tutorial_FirstEnterScene"),
    Flag("Totur_FirstEnterMergePage", "Tutorial_FirstEnterMergePage"),
    Flag("Totur_FirstObtainContainer", "Tutorial_FirstObtainContainer"),
    Flag("Totur_FirstCompeleteOrder", "Tutorial_FirstCompeleteOrder"),
    Flag("Totur_FirstCompeleteMapTask", "Tutorial_FirstCompeleteMapTask"),
    Flag("Totur_FirstCompeleteMapTask2", "Tutorial_FirstCompeleteMapTask2"),
    Flag("Totur_FirstTakeOutItem", "Tutorial_FirstTakeOutItem"),
    Flag("Totur_FirstNoEnergy", "Tutorial_NoEnergy"),
    Flag("Totur_ToolToStore", "Tutorial_ToolToStore"),
    Flag("Totur_ShopFree", "Tutorial_ShopFree"),
    Flag("Totur_CollectCard", "Tutorial_CollectCard"),
    {"giftPackage", [] { return WriteRecord(GiftPackageManager::Instance().GetSaveDataToFirestore()); },
     [](const Json& packs, const Json&) {
       // The setter takes a pointer, so the record needs a name. It only exists until the end of
       // this function.
       const auto record = ReadRecord<OrderedMap<std::string, std::string>>(packs);
       GiftPackageManager::Instance().SetSaveDataFromFirestore(&record);
     }},
    {"specialPackage", Nothing},
    {"pushPackage", [] { return WriteRecord(PushGiftManager::Instance().GetSaveDataToFirestore()); },
     [](const Json& packs, const Json&) {
       PushGiftManager::Instance().SetSaveDataFromFirestore(
           ReadRecord<OrderedMap<std::string, std::string>>(packs));
     }},
    {"firstBuyEnergy", [] { return Json(PlayerData::FirstBuyEnergy()); },
     [](const Json&, const Json& document) { RestorePurchases(document); }},
    {"BuyEnergyCount", [] { return Json(PlayerData::BuyEnergyCount()); }},
    {"BuyEnergyChestCount", [] { return Json(PlayerData::BuyEnergyChestCount()); }},
    {"BuyEnergyTime", [] { return Json(PlayerData::BuyEnergyTime().GeneralText()); }},
    {"BuyEnergyChestTime", [] { return Json(PlayerData::BuyEnergyChestTime().GeneralText()); }},
    {"BuyDailyEnergyTime", [] { return Json(PlayerData::BuyDailyEnergyTime().GeneralText()); }},
    {"ReceiveDailySignTime", [] { return Json(PlayerData::ReceiveDailySignTime().GeneralText()); }},
    {"ReceiveDailyEnergyTime", [] { return Json(PlayerData::BuyDailyEnergyTime().GeneralText()); }},
    {.key = "battlePass",
     .build = [] { return BattlePassSystem::Instance().GetSaveDataToFirestore(); },
     .restore = [](const Json& pass,
                   const Json&) { BattlePassSystem::Instance().SetSaveDataFromFirestore(pass); },
     .takesWhatItCan = true},
    {"shopSystem", Nothing,
     [](const Json& shelves, const Json&) {
       // Only reached if a document contains shelves, because `Build` writes null for this member
       // and `Put` skips null.
       ShopSystem::Instance().SetSaveDataFromFirestore(Custom(shelves));
     }},
    {"archievement", [] { return ArchievementManager::Instance().GetSaveDataToFirestore(); },
     [](const Json& counts, const Json&) {
       ArchievementManager::Instance().SetSaveDataFromFirestore(counts);
     }},
    {"signSystem", [] { return WriteRecord(DailySignSystem::Instance().GetSaveDataToFirestore()); },
     [](const Json& claims, const Json&) {
       DailySignSystem::Instance().SetSaveDataFromFirestore(
           ReadRecord<OrderedMap<std::string, std::string>>(claims));
     }},
    {.key = "collectSystem",
     .build = [] { return CollectionsSceneSystem::Instance().GetSaveDataToFirestore(); },
     .restore = [](const Json& rewards,
                   const Json&) { CollectionsSceneSystem::Instance().SetSaveDataFromFirestore(rewards); },
     .isNoneWhenMissing = true},
    {"themeTaskManager", [] { return Json(ThemeTaskManager::Current().GetSaveDataToFirestore()); },
     [](const Json& theme, const Json&) {
       ThemeTaskManager::Current().SetSaveDataFromFirestore(theme.ToText());
     }},
    {"dressDataActiveDict", [] { return DressUpActiveManager::Instance().GetSaveDataToFirestore(); },
     [](const Json& event, const Json&) {
       DressUpActiveManager::Instance().SetSaveDataFromFirestore(event);
     }},
    {"areaInfo", [] { return Json(SaveUtils::GetString(Consts::SaveKey_Area_Info)); },
     [](const Json& story, const Json&) { SaveUtils::SetString(Consts::SaveKey_Area_Info, story.ToText()); }},
    Flag("Task_Map_Area2_Finished", "SaveKey_Task_Map_Area2_Finished"),
    Flag("Task_Map_Area3_Finished", "SaveKey_Task_Map_Area3_Finished"),
    Flag("Task_Map_Area4_Finished", "SaveKey_Task_Map_Area4_Finished"),
    Flag("Task_Map_Area5_Finished", "SaveKey_Task_Map_Area5_Finished"),
    Flag("Map_Area2_Unlocked", "SaveKey_Map_Area2_Unlocked"),
    Flag("Map_Area3_Unlocked", "SaveKey_Map_Area3_Unlocked"),
    Flag("Map_Area4_Unlocked", "SaveKey_Map_Area4_Unlocked"),
    Flag("Map_Area5_Unlocked", "SaveKey_Map_Area5_Unlocked"),
    Flag("Map_Area2_FTask", "SaveKey_Map_Area2_FTask"),
    Flag("Map_Area3_FTask", "SaveKey_Map_Area3_FTask"),
    Flag("Map_Area4_FTask", "SaveKey_Map_Area4_FTask"),
    Flag("Map_Area5_FTask", "SaveKey_Map_Area5_FTask"),
    Counter("mainLineEnergy", "SaveKey_MainLineEnergy"),
    Counter("dungeon1Energy", "SaveKey_Dungeon1Energy"),
    Counter("dungeon2Energy", "SaveKey_Dungeon2Energy"),
    Counter("dungeon3Energy", "SaveKey_Dungeon3Energy"),
    Counter("christmas", "SaveKey_ChristmasEnergy", false),
    Counter("mainLineGems", "SaveKey_MainLineGems"),
    Counter("dungeon1Gems", "SaveKey_Dungeon1Gems"),
    Counter("dungeon2Gems", "SaveKey_Dungeon2Gems"),
    Counter("dungeon3Gems", "SaveKey_Dungeon3Gems"),
    Counter("christmasGems", "SaveKey_ChristmasGems", false),
    {"collectCard",
     [] {
       // If the player has no card album, write `{}`. When this document is restored on another device, the
       // album there is then removed.
       const std::string album = CollectCardSystem_Quillon::GetSaveDataToFirestore();
       // Both cases give text: "{}" is a text of two characters here, not an empty JSON object.
       // This fits the `ToText` in `restore` and the type comparison in `IsSound`. Because it
       // isn't null, `Put` doesn't skip it.
       return Json(album.empty() ? "{}" : album);
     },
     [](const Json& album, const Json&) {
       CollectCardSystem_Quillon::SetSaveDataFromFirestore(album.ToText());
     }},
    {.key = "piggyBank",
     .build = [] { return PiggyBankManager::Instance().GetSaveDataToFirestore(); },
     .restore = [](const Json& bank,
                   const Json&) { PiggyBankManager::Instance().SetSaveDataFromFirestore(bank); },
     .takesWhatItCan = true},
    {.key = "mailGifts",
     .build = [] { return Json(MailGifts::GetSaveDataToFirestore()); },
     .restore = [](const Json& gifts, const Json&) { MailGifts::SetSaveDataFromFirestore(gifts.ToText()); },
     .isNoneWhenMissing = true},
};

/// The members that are restored first, in this order, because some systems need the restored data of others.
/// The remaining members follow in the order of `Parts`.
constexpr const char* RestoredFirst[] = {"Experience",
                                         "firstBuyEnergy",
                                         "localid",
                                         "playerName",
                                         "profile",
                                         "currencies",
                                         "language",
                                         "totalMapDataDict",
                                         "storeDic",
                                         "giftPackage",
                                         "battlePass",
                                         "themeTaskManager",
                                         "shopSystem",
                                         "archievement",
                                         "pushPackage",
                                         "signSystem",
                                         "collectSystem",
                                         "bookUnlockState",
                                         "taskOrder",
                                         "rewardItemDic",
                                         "collectCard",
                                         "dressDataDict",
                                         "dressDataActiveDict",
                                         "areaInfo",
                                         "newDailyTaskData2"};

// Prefers `build` over the saved data. Without `build`, `isFlag` selects the type:
// "Map_Area2_Unlocked" is read as a bool, "mainLineEnergy" as a number. An exception from a system
// passes through to the caller of `Build`.
Json Value(const Part& part) {
  if (part.build) return part.build();
  return part.isFlag ? Json(SaveUtils::GetBool(part.saveKey)) : Json(SaveUtils::GetInt(part.saveKey));
}

void Put(const Part& part, const Json& document) {
  const Json& value = document[part.key];
  // Lets documents without a newer member be restored. If "piggyBank" is missing, the piggy bank
  // on this device stays. If "mailGifts" is missing, its `restore` is called with null.
  if (value.IsNull() && !part.isNoneWhenMissing) return;
  // A `restore` function takes precedence over `saveKey`. If no case applies, nothing happens,
  // which is normal for members such as "app_version" that only describe the upload.
  if (part.restore)
    part.restore(value, document);
  else if (part.saveKey && part.isRestored && part.isFlag)
    SaveUtils::SetBool(part.saveKey, value.ToBool());
  else if (part.saveKey && part.isRestored)
    SaveUtils::SetInt(part.saveKey, value.ToInt());
}

// The key must exist in `Parts`, because the result of the search is dereferenced without a check.
// Each name in `RestoredFirst` therefore needs an entry there. Since `key` is a `string_view`, the
// comparison is by text and not by address.
const Part& Find(std::string_view key) {
  return *std::find_if(std::begin(Parts), std::end(Parts),
                       [key](const Part& part) { return part.key == key; });
}

/// Returns whether a value from a cloud document is valid: it must have the same type as `own`, the value
/// that this game would write. Numbers and bools may also be written as text. Numbers must not be negative.
bool IsSound(const Json& value, const Json& own) {
  // A missing member is accepted, because `Put` handles it. If `own` is null, there is no type to
  // compare with.
  if (value.IsNull() || own.IsNull()) return true;
  // The elements of a list aren't examined.
  if (own.IsList()) return value.IsList();
  // Goes through the members of `own`, not those of `value`. With `own` as {"a": 1}, the value
  // {"a": "5"} is valid and {"a": -1} isn't, but {"b": -1} is valid, because "b" is never looked
  // at and the missing "a" is accepted as null.
  if (own.IsObject())
    return value.IsObject() && std::ranges::all_of(own.Members(), [&value](const JsonMember& member) {
             return IsSound(value[member.name], member.value);
           });
  // Text is strict in this direction: a number in place of a text is invalid.
  if (own.IsText()) return value.IsText();
  try {
    // Calls `ToBool` only to find out whether it throws. The comma discards its result, so that a
    // valid false isn't mistaken for an invalid value.
    if (own.IsBool()) return value.ToBool(), true;
    return value.ToInt() >= 0;
  } catch (const JsonError&) {
    // Returns false instead of passing the exception on, so that `ClassifyDocument` can report the
    // name of the outer member.
    return false;
  }
}

}  // namespace

// --- Reading -----------------------------------------------------------------------------------

PlayerFirestoreData::PlayerFirestoreData(const std::string& text) {
  // Leaves the document null and the content at `Content::None`. `Experience` then returns 0 and
  // `CurrentExpLevel` returns 1.
  if (text.empty()) return;
  try {
    // Stored before it is classified, so the document is kept even if the classification fails.
    // Only if the text isn't valid JSON does it stay null.
    document_ = Json::Parse(text);
    content_ = ClassifyDocument();
  } catch (const JsonError& error) {
    Log::Warning("The saved game of the cloud can't be read: " + error.Message());
    // Only a `JsonError` leads to this result. An exception of another type leaves the
    // constructor.
    content_ = Content::Damaged;
  }
}

// Reports damage by throwing a `JsonError`, which the constructor turns into `Content::Damaged`.
// The order of the checks matters: each one relies on the previous ones having sorted out the
// documents to which it doesn't apply.
PlayerFirestoreData::Content PlayerFirestoreData::ClassifyDocument() const {
  if (document_.IsNull()) return Content::None;
  // Must come before the checks of the members, because a later format may not pass them and would
  // then count as damaged. With version 1 here, a document with version 2 ends at this line. A
  // document without a version counts as 0 and is examined further.
  if (ValueOr(document_, "dataVersion", 0) > GameDataVersion) return Content::Newer;
  document_.Members();  // Throws if the document isn't an object.
  // One of the two members is enough for the document to count as progress. A document with just a
  // date, for example, has none.
  if (!document_.Find("Experience") && !document_.Find("areaInfo")) return Content::None;
  // Serves as the pattern for the types. It is built from the live systems, so they must be ready
  // to provide their data when a document from the cloud is read. Built once, before the loop,
  // because it collects the entire progress.
  const Json own = Build();
  for (const Part& part : Parts)
    if (const Json* const value = document_.Find(part.key);
        value && !part.takesWhatItCan && !IsSound(*value, own[part.key]))
      throw JsonError("The member " + std::string(part.key) + " is " + value->Quoted());
  // `IsSound` accepts 0, because it only rejects negative numbers. A missing level counts as 1 and
  // passes.
  if (ValueOr(document_, "CurrentExpLevel", 1) < 1) throw JsonError("There is no level below 1");
  // Every saved game has currencies and the main board. Without them, the player would begin both anew.
  const Json& board = document_["totalMapDataDict"][MergeLevelManager::MapName_Main];
  // Stricter than `IsSound`, which lets missing members pass: here, a missing, null or empty
  // record makes the document damaged.
  for (const Json* const part : {&document_["currencies"], &board})
    if (!part->IsObject() || part->Members().empty())
      throw JsonError("The currencies or the main board are missing");
  // The story is JSON stored as text, so the type check can't see into it. It is parsed only for
  // the exceptions: `Parse` throws on broken text, and `Members` if it isn't an object. Empty text
  // is allowed.
  if (const std::string story = document_["areaInfo"].ToText(); !story.empty()) Json::Parse(story).Members();
  return Content::SavedGame;
}

// On a damaged document, the conversion can throw, because a wrong type may be the very reason for
// the damage. The same applies to the two functions below.
int32_t PlayerFirestoreData::Experience() const { return ValueOr(document_, "Experience", 0); }
int32_t PlayerFirestoreData::CurrentExpLevel() const { return ValueOr(document_, "CurrentExpLevel", 1); }
// `Build` writes false, so a document that this game uploads never carries the mark.
bool PlayerFirestoreData::needDownload() const { return ValueOr(document_, "needDownload", false); }

// --- Both ways ---------------------------------------------------------------------------------

Json PlayerFirestoreData::Build() {
  // Begins with an empty object, because a default `Json` is null.
  Json document = Json::Object();
  for (const Part& part : Parts) document.Set(part.key, Value(part));
  return document;
}

// Keeps the document in `document_`, so that `OnSetFirestoreSuccess` can later read the date of
// this very upload. Call both on the same object. Doesn't change `content_`, so `GetContent` says
// nothing about a document built here.
std::string PlayerFirestoreData::LocalToFirestoreJson() {
  try {
    document_ = Build();
    return document_.Text();
  } catch (const std::exception& error) {
    DebugSetting::LogError(std::string("[ConvertLocalDataToJson]") + error.what());
    // Can't be confused with a success, because even an object without members has the text "{}".
    // If `Build` has thrown, `document_` still holds the earlier document.
    return "";
  }
}

// Handles each entry once, in two passes. "Experience" is restored in the first pass, and
// "dungeon1Energy", which isn't in `RestoredFirst`, in the second. A new entry of `Parts` is
// therefore restored even if nobody adds it to `RestoredFirst`, but only after the members listed
// there.
void PlayerFirestoreData::Restore(const Json& document) {
  for (const char* const key : RestoredFirst) Put(Find(key), document);
  for (const Part& part : Parts)
    if (std::ranges::find(RestoredFirst, std::string_view(part.key)) == std::end(RestoredFirst))
      Put(part, document);
}

void PlayerFirestoreData::FirestoreDataToLocalData() const {
  // Must be taken before the first value is written. If it throws, nothing has been changed yet,
  // and the exception goes to the caller.
  const Json before = Build();
  try {
    Restore(document_);
  } catch (const std::exception&) {
    // Uses the same order as the restore that failed, so the systems get their data back with the
    // same dependencies fulfilled.
    Restore(before);
    // Passes on the original exception with its type, so that the caller knows that the document
    // wasn't restored.
    throw;
  }
}

void PlayerFirestoreData::OnSetFirestoreSuccess() const {
  // Set first, so that the date of an earlier upload can't remain if the text can't be parsed.
  FirestoreDataDate() = DateTime::Min;
  // `Build` takes the date from the server's UTC time, so a text without a zone must be read as
  // UTC. Read as local time, it would be off by two hours on a phone in UTC+2.
  DateTime::TryParse(dataDate(), ZoneIfNone::Utc, FirestoreDataDate());
}

}  // namespace tansy
