#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "engine/text/Wording.h"
#include "game/events/cards/CollectCardDefinition.h"
#include "game/events/cards/CollectCardNames.h"
#include "sdk/foundation/core/RewardPack.h"
#include "sdk/online/activities/ActivitySystem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The player's progress in a season. Saved as one string after every change.
struct CollectCardRecord {
  std::string curSeason;
  /// The number of copies of each card, by the card's name. If the player gives away all copies of a card,
  /// its entry stays with 0 copies, and the card still counts as owned.
  OrderedMap<std::string, int32_t> saveCardDic;
  DateTime lastSendCardTime;
  int32_t sendCardCountToday = 0;
  /// The player's jokers, including expired ones, the oldest first.
  std::vector<JokeyCardSaveData> JokeyCardList;
  /// Whether only missing cards are listed when the player exchanges a joker for a card of their choice.
  bool IsOnlyShowDontHaveCard = true;
  OrderedMap<std::string, bool> hasClaimGroupRewards;
  bool hasClaimFinalReward = false;
  /// Names of the cards that the player has not yet looked at in the album.
  std::vector<std::string> newGetCardList;
  /// The player's records in other seasons, by the name of the season.
  OrderedMap<std::string, Json> otherSeasons;

  HAS_MEMBERS(CollectCardRecord)
};

/// The card collection. The player opens packs, whose cards fill the pages of an album. Each complete page
/// gives a reward once, and so does the complete album. This class knows neither panels nor the board;
/// `CollectCardSystem_Quillon` connects it to the game.
///
/// A season has a start and an end date, and is open for players from the level `startLevel` on. Once it is
/// open, changes to its configuration and tables only apply from the next start of the game.
class CollectCardSystem : public Singleton<CollectCardSystem>,
                          public CollectCardRecord,
                          public CollectCardNames {
 public:
  using RewardPackContainer = Osprey::RewardPacks::RewardPackContainer;

  /// `Success` while a season is open.
  ActivityModuleState collectActivityState = ActivityModuleState::None;
  /// Raised after `collectActivityState` has changed.
  Multicast<> StateChanged;

  // --- The tables and the remote configuration of the season, read by `InitSystem` ------------------------

  /// All cards and jokers.
  OrderedMap<std::string, CardRef> totalCardDic;
  /// The packs. A pack has the same name as its item on the board.
  OrderedMap<std::string, CardRef> cardPackageDic;
  OrderedMap<std::string, CardGroupData> cardGroupDic;
  OrderedMap<std::string, std::vector<std::string>> cardListByTag;
  OrderedMap<std::string, PondDefinition> pondDic;
  /// The key in `totalRewardDic` of the reward for the complete album.
  static constexpr const char* FinalReward = "final";
  /// The rewards for complete groups, by the group's name. A group without an entry never counts as complete.
  OrderedMap<std::string, RewardPackContainer> totalRewardDic;

  int32_t startLevel = 15;
  DateTime startTime;
  /// The duration of a season in days.
  int32_t lastDay = 60;
  /// How long a joker can be used, in seconds.
  int32_t jokeyCardLastTime = 86400;

  // --- Callbacks of the game --------------------------------------------------------------------------

  std::function<Wording(const std::string& term)> GetNameByKey;
  std::function<std::string(const std::string& sprite)> GetSpriteNameWithAtlas;
  std::function<void(const RewardPackContainer& rewards, bool showPopup)> GiveRewardsAction;
  std::function<void()> RefreshCardGroupView;
  /// Called when a new season starts. Removes the previous season's packs and jokers from the reward box.
  std::function<void()> OnChangeSeason;
  std::function<void(const std::string& term, Vec3 worldPosition)> ShowTipWithPos;

  // --- The season ---------------------------------------------------------------------------------------

  /// Opens the season and loads the player's record. The season stays closed if the current date is outside
  /// its dates or the player's level is too low. `cardJson` is the table of the cards, and `pondJson` that of
  /// the pools. The other parameters are the callbacks above.
  void InitSystem(int32_t curLevel, const std::string& cardJson, const std::string& pondJson,
                  decltype(GetNameByKey) getNameByKey,
                  decltype(GetSpriteNameWithAtlas) getSpriteNameWithAtlas,
                  decltype(GiveRewardsAction) giveRewardsAction,
                  decltype(RefreshCardGroupView) refreshCardGroupView,
                  decltype(OnChangeSeason) onChangeSeason, decltype(ShowTipWithPos) showTipWithPos);
  DateTime EndOfSeason() const;
  /// Returns the asset key of the album's picture.
  std::string seasonBookName() const { return curSeason + "_Book"; }
  /// Returns a duration as text, in its two largest units. Negative durations count as 0.
  Wording GetFormatTime(int64_t totalSecond) const;
  /// Returns the time left until `end` as text; empty if more than 99 days are left.
  Wording TimeUntil(const DateTime& end) const;
  void SaveData() const;

  // --- Cards ----------------------------------------------------------------------------------------------

  /// Returns a card or joker, or null if the tables don't have it.
  CardRef Find(const std::string& cardName) const;
  /// Adds copies of a card. If it is a joker, adds only one, whatever the count.
  void AddCardByNameAndCount(const std::string& cardName, int32_t count);
  /// Unused by this game.
  bool ReduceCard(const std::string& cardName, int32_t count);
  bool Owns(const std::string& cardName) const { return saveCardDic.Has(cardName); }
  /// Returns all cards without the jokers.
  OrderedMap<std::string, CardRef> GetCommonCardDic() const;
  /// Returns the number of different cards that the player owns. Cards that are no longer in the tables don't
  /// count.
  int32_t OwnedInAlbum() const;
  /// Returns the number of different cards of the group that the player owns.
  int32_t OwnedIn(const CardGroupData& group) const;
  bool IsAlbumFull() const;

  bool IsNewCard(const std::string& cardName) const;
  bool IsOwnNewThisGroup(const std::string& groupName) const;
  /// Marks the new cards of the group as seen.
  void TrySetCardNotNew(const std::string& groupName);
  /// Raised when new cards were marked as seen.
  Multicast<> newCardPointAction;
  void SetOnlyShowDontHaveCard(bool isOn);

  // --- Packs ----------------------------------------------------------------------------------------------

  /// Opens a pack: chooses its cards at random, adds them to the album and returns their names. If no season
  /// is open, the cards are not added.
  std::vector<std::string> OpenCardPackage(const std::string& packageName);
  void AddCardByList(const std::vector<std::string>& cardNameList);
  /// Offers the rewards of the groups that the last pack has completed. Called when the cards of the pack
  /// have flown into the album. Further calls do nothing. Null until a pack is opened.
  std::function<void()> CheckCompleteGroupByOpenPackage;
  /// Returns the current week of the season, from 1.
  int32_t WeekOfNow() const;
  /// Returns `cardNames` without the cards that packs don't contain yet in the current week of the season.
  std::vector<std::string> ScreenCardListByWeek(const std::vector<std::string>& cardNames) const;
  /// Draws an entry by weight and returns its tag; empty if all weights are 0. If there is only one entry,
  /// its weight has no effect.
  static std::string GetRandomCardTagFromPond(const std::vector<RandomCardWithWidget>& entries);

  // --- Jokers ---------------------------------------------------------------------------------------------

  bool IsJokeyCard(const std::string& cardName) const;
  bool IsGoldJokeyCard(const std::string& cardName) const;
  /// Returns whether the player has a joker that has not expired.
  bool HasJokeyCard() const;
  /// Returns whether the player has a golden joker that has not expired, or a plain one if `isGold` is false.
  bool HasJokeyCard(bool isGold) const;
  /// Despite its name, returns whether the player has a joker `cardName` that has not expired.
  bool CheckJokeyCardOutOfTime(const std::string& cardName) const;
  /// Returns when the oldest joker that hasn't expired will expire; `DateTime::Min` if there is none.
  DateTime GetRecentJokeyCardLeftTime() const;
  std::string GetRecentJokeyCardName() const;
  void ExchangeJokeyToCard(bool isGoldJokey, const std::string& cardName);

  // --- Rewards --------------------------------------------------------------------------------------------

  /// Offers the reward for the card's group, if the group is complete and the reward isn't claimed yet.
  void CheckOnGetCard(const std::string& cardName) const;
  /// Offers the reward for a group if the group is complete. The caller must check that the reward is not
  /// claimed yet.
  void CheckGiveGroupReward(const std::string& groupName) const;
  /// Offers the reward for the album, if the rewards of all groups are claimed and this one isn't yet.
  void CheckGiveFinalReward() const;
  /// Offers all rewards that the player can claim now.
  void TryGiveGroupAndFinalRewardOnInitSystem() const;
  bool HasClaimed(const std::string& groupName) const;
  /// Grants the reward of a group. Does nothing if it was already granted.
  void ClaimGroupReward(const std::string& groupName, const RewardPackContainer& rewards);
  void ClaimFinalReward();

  // --- Cards sent between the players of a league -------------------------------------------------------

  static constexpr int32_t canMaxSendEveryday = 2;
  std::function<bool()> IsInLeague;
  std::function<void(const std::string& cardName)> RequestCardaction;
  std::function<void(const std::string& cardName)> SendCardAction;
  std::function<bool()> IsRequestInCD;
  /// Sets the callbacks through which members of a league, a group of players, request cards and send them to
  /// each other. Unused by this game.
  void InitLeagueCard(decltype(IsInLeague) isInLeague, decltype(RequestCardaction) requestCardAction,
                      decltype(SendCardAction) sendCardAction, decltype(IsRequestInCD) isRequestInCD);
  int32_t HasSendCountToday();
  bool CanSend(const std::string& cardName) const;
  void SendCard(const std::string& cardName);
  void SendCardCallBack();
  bool CanRequest(const std::string& cardName) const;
  void AskForCard(const std::string& cardName);

  // --- Record in the cloud --------------------------------------------------------------------------------

  static std::string GetSaveDataToFirestore();
  /// Replaces the saved record. The season is then closed until `InitSystem` is called again. An empty string
  /// changes nothing.
  void SetSaveDataFromFirestore(const std::string& record);

 private:
  void SetState(ActivityModuleState state);
  /// Reads the season from the remote configuration. Returns false if there is none that can be read.
  bool AnalysisRemoteConfig();
  void AnalysisCardJson(const std::string& cardJson);
  void AnalysisPondJson(const std::string& pondJson);
  void LoadData();
  /// Removes expired jokers, but keeps the latest 24 of them. If the device's clock is wrong, they may only
  /// seem expired, and can be used again once the clock is right.
  void ForgetOldJokers(std::vector<JokeyCardSaveData>& jokers) const;

  /// Adds a card or joker without saving. Returns false if the tables don't have it.
  bool Add(const std::string& cardName, int32_t count);
  bool CanBeUsed(const JokeyCardSaveData& joker) const;
  using JokerTest = std::function<bool(const std::string& jokerName)>;
  /// Returns the oldest usable joker for which `fits` returns true; null if there is none. Without `fits`,
  /// every joker counts.
  const JokeyCardSaveData* OldestJoker(const JokerTest& fits = nullptr) const;
  const JokeyCardSaveData* OldestJoker(bool isGold) const;
  /// Chooses a random card that has the tag and is not in `drawn` yet, and appends it to `drawn`. Appends
  /// nothing if there is no such card. If `heedsWeek` is true, leaves out cards that packs don't contain yet
  /// in the current week of the season.
  void DrawByTag(const std::string& tag, bool heedsWeek, std::vector<std::string>& drawn) const;
  /// Draws an entry of the pool and returns its card tag. If the entry is another pool, draws from that pool.
  /// Empty if there is nothing to draw.
  std::string DrawTag(const PondDefinition& pond) const;

  /// Whether the tables have been read in this game session.
  bool hasInitSystem = false;
  /// Names of the cards from the last opened pack. Cleared when `CheckCompleteGroupByOpenPackage` has checked
  /// whether these cards complete a group.
  std::vector<std::string> needCheckCardList;
};

}  // namespace tansy
