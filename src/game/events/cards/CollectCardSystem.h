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

/// What the player has of the season. Saved as one text after every change.
struct CollectCardRecord {
  std::string curSeason;
  /// Copies by card. Whoever ever had a card owns it, even when no copy is left.
  OrderedMap<std::string, int32_t> saveCardDic;
  DateTime lastSendCardTime;
  int32_t sendCardCountToday = 0;
  /// The oldest first, including those that have run out.
  std::vector<JokeyCardSaveData> JokeyCardList;
  /// The choice of a joker leaves out what the player has.
  bool IsOnlyShowDontHaveCard = true;
  OrderedMap<std::string, bool> hasClaimGroupRewards;
  bool hasClaimFinalReward = false;
  /// Cards that the player hasn't looked at in the album.
  std::vector<std::string> newGetCardList;

  HAS_MEMBERS(CollectCardRecord)
};

/// The season of the card collection: packs are opened, cards fill the pages of an album, and
/// each full page and the full album pay once. It knows no panel and nothing of the board:
/// CollectCardSystem_Quillon joins it to the game.
///
/// A season is open between two dates, for players from some level on. Its dates and tables are read
/// once in a run; what the makers change then counts from the next start. The player's record is read
/// whenever the season opens, also after one came from the cloud.
class CollectCardSystem : public Singleton<CollectCardSystem>,
                          public CollectCardRecord,
                          public CollectCardNames {
 public:
  using RewardPackContainer = Osprey::RewardPacks::RewardPackContainer;

  /// `Success` while a season runs.
  ActivityModuleState collectActivityState = ActivityModuleState::None;
  /// After each change of the state.
  Multicast<> StateChanged;

  // --- The tables, by name in their order. Filled once a season runs ------------------------------

  /// All cards and the jokers.
  OrderedMap<std::string, CardRef> totalCardDic;
  /// A pack's name is also that of its item on the board.
  OrderedMap<std::string, CardRef> cardPackageDic;
  OrderedMap<std::string, CardGroupData> cardGroupDic;
  OrderedMap<std::string, std::vector<std::string>> cardListByTag;
  OrderedMap<std::string, PondDefinition> pondDic;
  /// What a full group pays, and under `FinalReward` the full album. A group without an entry never
  /// counts as full.
  static constexpr const char* FinalReward = "final";
  OrderedMap<std::string, RewardPackContainer> totalRewardDic;

  int32_t startLevel = 15;
  DateTime startTime;
  /// In days.
  int32_t lastDay = 60;
  /// In seconds.
  int32_t jokeyCardLastTime = 86400;

  // --- What the game provides -------------------------------------------------------------------------

  std::function<Wording(const std::string& term)> GetNameByKey;
  std::function<std::string(const std::string& sprite)> GetSpriteNameWithAtlas;
  std::function<void(const RewardPackContainer& rewards, bool showPopup)> GiveRewardsAction;
  std::function<void()> RefreshCardGroupView;
  /// What is left of the season before is worth nothing now.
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
  /// The key of the album's picture.
  std::string seasonBookName() const { return curSeason + "_Book"; }
  /// In its two largest units; never below 0.
  Wording GetFormatTime(int64_t totalSecond) const;
  /// How long something still lasts. Empty for what ends so late that nobody waits for it.
  Wording TimeUntil(const DateTime& end) const;
  void SaveData() const;

  // --- Cards ----------------------------------------------------------------------------------------------

  /// A card or a joker; none when the tables have no such one.
  CardRef Find(const std::string& cardName) const;
  /// One joker at a time, whatever the count.
  void AddCardByNameAndCount(const std::string& cardName, int32_t count);
  bool ReduceCard(const std::string& cardName, int32_t count);
  bool Owns(const std::string& cardName) const { return saveCardDic.Has(cardName); }
  /// Without the jokers.
  OrderedMap<std::string, CardRef> GetCommonCardDic() const;
  /// Only what the tables have counts.
  int32_t OwnedInAlbum() const;
  int32_t OwnedIn(const CardGroupData& group) const;
  bool IsAlbumFull() const;

  bool IsNewCard(const std::string& cardName) const;
  bool IsOwnNewThisGroup(const std::string& groupName) const;
  /// The player has seen the group's new cards.
  void TrySetCardNotNew(const std::string& groupName);
  /// Cards are no longer new.
  Multicast<> newCardPointAction;
  void SetOnlyShowDontHaveCard(bool isOn);

  // --- Packs ----------------------------------------------------------------------------------------------

  /// Draws what the pack holds and adds it to the album. Outside a season nothing is added.
  std::vector<std::string> OpenCardPackage(const std::string& packageName);
  void AddCardByList(const std::vector<std::string>& cardNameList);
  /// Offers the rewards of the groups that the last pack has filled. Whoever opens a pack calls it once
  /// the player has seen the cards; a second call does nothing.
  std::function<void()> CheckCompleteGroupByOpenPackage;
  /// The gems that the player gets in place of a pack or joker that can bring no new card; 0 for a pack or
  /// joker that can, and for any other name.
  int32_t GemsInsteadOf(const std::string& packOrJoker) const;
  /// From 1 on.
  int32_t WeekOfNow() const;
  std::vector<std::string> ScreenCardListByWeek(const std::vector<std::string>& cardNames) const;
  /// Empty when all weights are 0.
  static std::string GetRandomCardTagFromPond(const std::vector<RandomCardWithWidget>& entries);

  // --- Jokers ---------------------------------------------------------------------------------------------

  bool IsJokeyCard(const std::string& cardName) const;
  bool IsGoldJokeyCard(const std::string& cardName) const;
  /// Whether one is held that hasn't run out, of any kind or of this one.
  bool HasJokeyCard() const;
  bool HasJokeyCard(bool isGold) const;
  /// True while one of this name can be used.
  bool CheckJokeyCardOutOfTime(const std::string& cardName) const;
  /// When the oldest one runs out; `DateTime::Min` without one.
  DateTime GetRecentJokeyCardLeftTime() const;
  std::string GetRecentJokeyCardName() const;
  /// Whether the joker can still become a card that the player misses.
  bool FindsMissingCard(const std::string& jokerName) const;
  /// The oldest one that finds a missing card, else the oldest one; empty without one.
  std::string JokerToUse() const;
  void ExchangeJokeyToCard(bool isGoldJokey, const std::string& cardName);

  // --- Rewards --------------------------------------------------------------------------------------------

  /// These raise the events that offer a reward to whoever has earned it.
  void CheckOnGetCard(const std::string& cardName) const;
  void CheckGiveGroupReward(const std::string& groupName) const;
  void CheckGiveFinalReward() const;
  void TryGiveGroupAndFinalRewardOnInitSystem() const;
  bool HasClaimed(const std::string& groupName) const;
  /// Each pays once.
  void ClaimGroupReward(const std::string& groupName, const RewardPackContainer& rewards);
  void ClaimFinalReward();

  // --- Cards between the players of a league. This game has none, so nobody can send or ask -------------

  static constexpr int32_t canMaxSendEveryday = 2;
  std::function<bool()> IsInLeague;
  std::function<void(const std::string& cardName)> RequestCardaction;
  std::function<void(const std::string& cardName)> SendCardAction;
  std::function<bool()> IsRequestInCD;
  void InitLeagueCard(decltype(IsInLeague) isInLeague, decltype(RequestCardaction) requestCardAction,
                      decltype(SendCardAction) sendCardAction, decltype(IsRequestInCD) isRequestInCD);
  int32_t HasSendCountToday();
  bool CanSend(const std::string& cardName) const;
  void SendCard(const std::string& cardName);
  void SendCardCallBack();
  bool CanRequest(const std::string& cardName) const;
  void AskForCard(const std::string& cardName);

  // --- The record as one text, for the cloud --------------------------------------------------------------

  static std::string GetSaveDataToFirestore();
  /// Counts from the next opening. No text changes nothing.
  void SetSaveDataFromFirestore(const std::string& record);

 private:
  void SetState(ActivityModuleState state);
  /// False when there is no season that could be read.
  bool AnalysisRemoteConfig();
  void AnalysisCardJson(const std::string& cardJson);
  void AnalysisPondJson(const std::string& pondJson);
  void LoadData();
  /// Keeps the latest jokers that have run out: if the clock is wrong, they can be used once it is right
  /// again.
  void ForgetOldJokers(std::vector<JokeyCardSaveData>& jokers) const;

  /// A card or a joker that the tables have. Tells whether there is such a one.
  bool Add(const std::string& cardName, int32_t count);
  bool CanBeUsed(const JokeyCardSaveData& joker) const;
  using JokerTest = std::function<bool(const std::string& jokerName)>;
  /// The oldest that can be used, among those that fit; null without one.
  const JokeyCardSaveData* OldestJoker(const JokerTest& fits = nullptr) const;
  const JokeyCardSaveData* OldestJoker(bool isGold) const;
  enum class Among { AllCards, MissingCards };
  /// Adds one of the cards that carry the tag and aren't drawn yet.
  void DrawByTag(const std::string& tag, Among among, bool heedsWeek, std::vector<std::string>& drawn) const;
  /// The tag at which chance arrives, through the pools that lie in the pool; empty for none.
  std::string DrawTag(const PondDefinition& pond) const;

  /// The tables of this run are read.
  bool hasInitSystem = false;
  /// What the last pack held.
  std::vector<std::string> needCheckCardList;
};

}  // namespace tansy
