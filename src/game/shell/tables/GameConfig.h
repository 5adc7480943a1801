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

/// Gives every reader of a configuration table its rows, and runs all readers once at the
/// start, in the order in which they need one another. TableReader.h turns rows into
/// definitions.
class GameConfig : public SceneSingleton<GameConfig> {
 public:
  void OnCreate() override;

  /// The table as it stands in the configuration document; missing when there is none, or
  /// when its text does not read.
  CustomJSONObject GetConfig(const std::string& name) const;
  /// The same for a table of rows by their ids. None, with an error in the log, when it is missing.
  static std::optional<OrderedMap<std::string, CustomJSONObject>> GetConfigCompeleteScene(
      const std::string& name);

  /// A reader that fails and a table that is missing are told in the log, and the others go on.
  void LoadAllConfig();
  /// Whether the start read the table to its end and found rows, whatever document came since. What
  /// belongs to the player must not be saved by a table that is broken.
  static bool IsLoaded(std::string_view table);

  /// Kept in the preferences of this device.
  static bool useCheatServer();
  static void useCheatServer(bool on);

  // --- What only an earlier game asked of it; GameConfig.Legacy.cpp -----------------------------

  static constexpr int CONF_DATA_VERSION = 1;
  static constexpr std::array CONF_VERSIONS = {200000, 200001, 200002};

  // The numbers of an older form of the tables, recorded with the user model.
  int groupID();
  int confVersion();
  int ReadLocalGroupId() const;
  void WriteLocalGroupId(int id) const;

  // Rules of an earlier game, whose board was cleared by matching tiles.
  static constexpr bool MATCH_FOURSQUARE = true;
  static constexpr bool MATCH_DYE_BOMB = false;
  static constexpr int DIR_INTERVAL = 20;
  static constexpr int HINT_INTERVAL = 5;
  static constexpr int BRAE_TYPE = 0;
  static std::string GetSkeletalElementResName() { return "Level/SkeletalElement"; }

  // Each reader checks its own rows.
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
  int NewestConfVersion(int shipped) const;

  /// The tables that had rows for their readers, without those whose readers gave up.
  std::set<std::string, std::less<>> read_;
  int _groupID = -1;
  int _confVersion = -1;
  std::string _newConfRootPath;
  std::string _packConfRootPath;
  int AllTypeOfLevelsCount_ = 0;
};

}  // namespace tansy
