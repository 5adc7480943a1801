#pragma once

#include <string>

#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

/// Brings the systems of the game up, in the one order in which they need one another.
/// The first scene holds one; a single panel and the tests make theirs with `Begin`. It
/// lives for the run, and any further one ends at once.
class GameStart : public Component {
 public:
  /// On an object of its own. Once everything is up, it opens the panel or scene of this key.
  static Ref<GameStart> Begin(std::string opens = "");
  /// Everything is up, and what was to be opened is open.
  bool IsOver() const { return isOver_; }

  void OnCreate() override;
  void OnBegin() override { Start(StartAll()); }

 protected:
  /// The clock, the assets and the core interface: from here on panels can be shown.
  Routine StartInterface();
  /// The bridge with the store behind it, then the configuration: from here on the
  /// tables and everything that the player owns can be read.
  Routine StartServices();

 private:
  Routine StartAll();
  /// A panel comes as it does in the game, anything else as a scene.
  static Routine Open(std::string key);

  std::string opens_;
  bool isOver_ = false;

  static inline RunState<Ref<GameStart>> instance_;
};

}  // namespace tansy
