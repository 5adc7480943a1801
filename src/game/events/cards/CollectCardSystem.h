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

/// The player's progress in a season. Saved as one text after every change.
struct CollectCardRecord {
  std::string curSeason;
  /// The number of copies by card. A card with 0 copies still counts as owned.
  OrderedMap<std::string, int32_t> saveCardDic;
  DateTime lastSendCardTime;
  int32_t sendCardCountToday = 0;
  /// The player's jokers, oldest first, including expired ones.
  std::vector<JokeyCardSaveData> JokeyCardList;
  /// Whether the choice of a joker's card lists only cards that the player lacks.
  bool IsOnlyShowDontHaveCard = true;
  OrderedMap<std::string, bool> hasClaimGroupRewards;
  bool hasClaimFinalReward = false;
  /// Cards that the player has not yet looked at in the album.
  std::vector<std::string> newGetCardList;

  HAS_MEMBERS(CollectCardRecord)
};

/// The card collection. The player opens packs, whose cards fill the pages of an album. Each complete page
/// and the complete album give a reward once. The type knows neither panels nor the board;
/// `CollectCardSystem_Quillon` connects it to the game.
///
/// A season is open between two dates, for players from `startLevel` on. Its configuration and tables are
/// read once in a run, so later changes apply from the next start. The player's record is loaded whenever the
/// season opens, also after it was replaced from the cloud.
class CollectCardSystem : public Singleton<CollectCardSystem>,
                          public CollectCardRecord,
                          public CollectCardNames {
 public:
  using RewardPackContainer = Osprey::RewardPacks::RewardPackContainer;

  /// `Success` while a season is open.
  ActivityModuleState collectActivityState = ActivityModuleState::None;
  /// Raised after `collectActivityState` has changed.
  Multicast<> StateChanged;

  // --- The tables, by name in their order. Filled once a season runs ------------------------------

  /// All cards and jokers.
  OrderedMap<std::string, CardRef> totalCardDic;
  /// The packs. A pack has the same name as its item on the board.
  OrderedMap<std::string, CardRef> cardPackageDic;
  OrderedMap<std::string, CardGroupData> cardGroupDic;
  OrderedMap<std::string, std::vector<std::string>> cardListByTag;
  OrderedMap<std::string, PondDefinition> pondDic;
  /// The rewards for complete groups, and for the complete album under `FinalReward`. Without an entry, a
  /// group never counts as complete.
  static constexpr const char* FinalReward = "final";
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
  /// Called when a new season starts, to remove what is left of the previous one.
  std::function<void()> OnChangeSeason;
  std::function<void(const std::string& term, Vec3 worldPosition)> ShowTipWithPos;

  // --- The season ---------------------------------------------------------------------------------------

  void InitSystem(int32_t curLevel, const std::string& cardJson, const std::string& pondJson,
                  decltype(GetNameByKey) getNameByKey,
                  decltype(GetSpriteNameWithAtlas) getSpriteNameWithAtlas,
                  decltype(GiveRewardsAction) giveRewardsAction,
                  decltype(RefreshCardGroupView) refreshCardGroupView,
                  decltype(OnChangeSeason) onChangeSeason, decltype(ShowTipWithPos) showTipWithPos);
  DateTime EndOfSeason() const;
  /// Returns the key of the album's picture.
  std::string seasonBookName() const { return curSeason + "_Book"; }
  /// Returns a duration in its two largest units. Negative durations count as 0.
  Wording GetFormatTime(int64_t totalSecond) const;
  /// Returns the time left until `end`; empty if more than 99 days are left.
  Wording TimeUntil(const DateTime& end) const;
  void SaveData() const;

  // --- Cards ----------------------------------------------------------------------------------------------

  /// Returns a card or joker, or null if the tables don't have it.
  CardRef Find(const std::string& cardName) const;
  /// Adds copies of a card. For a joker, adds a single one, whatever the count.
  void AddCardByNameAndCount(const std::string& cardName, int32_t count);
  bool ReduceCard(const std::string& cardName, int32_t count);
  bool Owns(const std::string& cardName) const { return saveCardDic.Has(cardName); }
  /// Returns all cards without the jokers.
  OrderedMap<std::string, CardRef> GetCommonCardDic() const;
  /// Return the number of owned cards. Cards that are no longer in the tables don't count.
  int32_t OwnedInAlbum() const;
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

  /// Draws the cards of the pack and adds them to the album. If no season is open, they are drawn but not
  /// added.
  std::vector<std::string> OpenCardPackage(const std::string& packageName);
  void AddCardByList(const std::vector<std::string>& cardNameList);
  /// Offers the rewards of groups completed by the last pack. Called by the panel once the player has seen
  /// the cards; a second call does nothing.
  std::function<void()> CheckCompleteGroupByOpenPackage;
  /// The gems that the player gets in place of a pack or joker that can bring no new card; 0 for a pack or
  /// joker that can, and for any other name.
  int32_t GemsInsteadOf(const std::string& packOrJoker) const;
  /// Returns the current week of the season, from 1.
  int32_t WeekOfNow() const;
  /// Returns the cards that packs can contain in the current week.
  std::vector<std::string> ScreenCardListByWeek(const std::vector<std::string>& cardNames) const;
  /// Draws an entry by weight and returns its tag; empty if all weights are 0.
  static std::string GetRandomCardTagFromPond(const std::vector<RandomCardWithWidget>& entries);

  // --- Jokers ---------------------------------------------------------------------------------------------

  bool IsJokeyCard(const std::string& cardName) const;
  bool IsGoldJokeyCard(const std::string& cardName) const;
  /// Return whether the player has a joker that has not expired: of any kind, or only a golden or plain one.
  bool HasJokeyCard() const;
  bool HasJokeyCard(bool isGold) const;
  /// Despite its name, returns whether the player has a joker `cardName` that has not expired.
  bool CheckJokeyCardOutOfTime(const std::string& cardName) const;
  /// Returns when the oldest usable joker expires; `DateTime::Min` if there is none.
  DateTime GetRecentJokeyCardLeftTime() const;
  std::string GetRecentJokeyCardName() const;
  /// Returns whether the joker can still become a card that the player lacks.
  bool FindsMissingCard(const std::string& jokerName) const;
  /// Returns the oldest joker that can become a missing card, or else the oldest joker; empty if there is
  /// none.
  std::string JokerToUse() const;
  void ExchangeJokeyToCard(bool isGoldJokey, const std::string& cardName);

  // --- Rewards --------------------------------------------------------------------------------------------

  /// These raise the events that offer a reward, if the player has earned it.
  void CheckOnGetCard(const std::string& cardName) const;
  void CheckGiveGroupReward(const std::string& groupName) const;
  void CheckGiveFinalReward() const;
  void TryGiveGroupAndFinalRewardOnInitSystem() const;
  bool HasClaimed(const std::string& groupName) const;
  /// Each reward is granted only once.
  void ClaimGroupReward(const std::string& groupName, const RewardPackContainer& rewards);
  void ClaimFinalReward();

  // --- Cards sent between the players of a league -------------------------------------------------------

  static constexpr int32_t canMaxSendEveryday = 2;
  std::function<bool()> IsInLeague;
  std::function<void(const std::string& cardName)> RequestCardaction;
  std::function<void(const std::string& cardName)> SendCardAction;
  std::function<bool()> IsRequestInCD;
  /// Connects the league. Without it, cards can't be sent or requested. Unused by this game.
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
  /// Replaces the saved record and closes the season until `InitSystem` runs again. An empty text changes
  /// nothing.
  void SetSaveDataFromFirestore(const std::string& record);

 private:
  void SetState(ActivityModuleState state);
  /// Returns false if the configuration has no readable season.
  bool AnalysisRemoteConfig();
  void AnalysisCardJson(const std::string& cardJson);
  void AnalysisPondJson(const std::string& pondJson);
  void LoadData();
  /// Removes expired jokers, except for the latest 24. If the device's clock was wrong, they can be used once
  /// it is right again.
  void ForgetOldJokers(std::vector<JokeyCardSaveData>& jokers) const;

  /// Adds a card or joker without saving. Returns false if the tables don't have it.
  bool Add(const std::string& cardName, int32_t count);
  bool CanBeUsed(const JokeyCardSaveData& joker) const;
  using JokerTest = std::function<bool(const std::string& jokerName)>;
  /// Returns the oldest usable joker that passes the test; null if there is none.
  const JokeyCardSaveData* OldestJoker(const JokerTest& fits = nullptr) const;
  const JokeyCardSaveData* OldestJoker(bool isGold) const;
  enum class Among { AllCards, MissingCards };
  /// Draws a card with the tag that is not in `drawn` yet, and adds it there.
  void DrawByTag(const std::string& tag, Among among, bool heedsWeek, std::vector<std::string>& drawn) const;
  /// Draws a card tag from the pool, also through pools in the pool; empty if there is none.
  std::string DrawTag(const PondDefinition& pond) const;

  /// Whether the tables have been read in this run.
  bool hasInitSystem = false;
  /// The cards of the last pack.
  std::vector<std::string> needCheckCardList;
};

}  // namespace tansy
