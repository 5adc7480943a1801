#pragma once

#include <array>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/OrderedMap.h"
#include "toolkit/json/CustomJSONObject.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Provides the configuration tables. Runs the readers of all tables once at the start of the game, in the
/// order in which they depend on one another. TableReader.h contains the functions that turn rows into
/// definitions.
class GameConfig : public SceneSingleton<GameConfig> {
 public:
  void OnCreate() override;

  /// Returns the table `name` from the configuration document. The result is null if the table is missing or
  /// malformed.
  CustomJSONObject GetConfig(const std::string& name) const;
  /// Returns the rows of a table by their ids. If the table is missing, logs an
  /// error and returns nullopt. Unused by this game.
  static std::optional<OrderedMap<std::string, CustomJSONObject>> GetConfigCompeleteScene(
      const std::string& name);

  /// Runs the readers of all tables. If a reader fails or a table is missing, logs this and continues with
  /// the other readers.
  void LoadAllConfig();
  /// Whether the table was read successfully at the start of the game and contains rows. Check this before
  /// saving progress that refers to these rows, such as the story's tasks: without the rows, the saved
  /// progress would be incomplete.
  static bool IsLoaded(std::string_view table);

  /// Whether the game should use the developers' server. Stored in the preferences of this device. No code
  /// reads it.
  static bool useCheatServer();
  static void useCheatServer(bool on);

  // --- Legacy, in GameConfig.Legacy.cpp. Unused by this game. -----------------------------------

  static constexpr int CONF_DATA_VERSION = 1;
  static constexpr std::array CONF_VERSIONS = {200000, 200001, 200002};

  // An older format of the tables had a separate version for each test group of players. These functions
  // determine the player's group and the version of the tables for this group.
  int groupID();
  int confVersion();
  int ReadLocalGroupId() const;
  void WriteLocalGroupId(int id) const;

  // Rules for boards that the player clears by matching tiles. This game has no such boards.
  static constexpr bool MATCH_FOURSQUARE = true;
  static constexpr bool MATCH_DYE_BOMB = false;
  static constexpr int DIR_INTERVAL = 20;
  static constexpr int HINT_INTERVAL = 5;
  static constexpr int BRAE_TYPE = 0;
  static std::string GetSkeletalElementResName() { return "Level/SkeletalElement"; }

  // These checks do nothing, since each reader checks its own rows.
  static void CheckConfigValid() {}
  static void CheckPond(const std::string& /*configName*/, const std::string& /*pond*/) {}
  static void CheckMergeRewardItemValid() {}
  static void CheckPrefabNameValid() {}
  static void CheckRewardNameVaild() {}

  static std::string CurrABPolicy() { return "big"; }
  static std::string GetEditorConfigPath(const std::string& name);
  int GetAllTypeOfLevelsCount() const { return AllTypeOfLevelsCount_; }

  bool enableTutor = true;
  bool debugTutor = false;

 private:
  std::string GroupFile() const;
  /// Returns the version of the configuration to use: the newest downloaded one or `shipped`. Deletes all
  /// downloaded files that aren't used.
  int NewestConfVersion(int shipped);

  /// Names of the tables whose readers succeeded and found rows.
  std::set<std::string, std::less<>> readTables_;
  int _groupID = -1;
  int _confVersion = -1;
  std::string _newConfRootPath;
  std::string _packConfRootPath;
  int AllTypeOfLevelsCount_ = 0;
};

}  // namespace tansy
