#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

/// A listener for the debug mode. Called whenever the mode is granted or ends,
/// even if nothing changes by that.
class TamsinCheatListener {
 public:
  virtual void OnAuthorChanged(bool beforeAuthorized, bool newAuthorized) = 0;

 protected:
  ~TamsinCheatListener() = default;
};

/// Decides whether this device may use the testers' debug mode. A server grants it
/// to a user id with a tap code; the grant is stored in a file. Only one instance
/// exists at a time, and it survives a change of scene. Unused by this game.
class TamsinCheat : public Component {
 public:
  /// The address of the server. It is only asked if the address begins with "https://".
  std::string baseUrl;
  std::string appId = "ap";
  std::string remoteCheckBase = "https://";
  int32_t remoteCheckBaseCode = 5867096;
  /// Path below the folder that the game may write to.
  std::string localFileName = "/author.db";
  /// The number of taps in a tap code.
  int32_t codeCount = 10;
  /// The MD5 digest of the server's grant, so that the game does not contain
  /// the grant itself. If empty, no grant is accepted.
  std::string grantDigest;

  static Ref<TamsinCheat> Instance();

  void SetUserId(std::string userId);
  void SetCode(std::string code);
  bool Authorized() const { return _authorized; }

  void TryGetAuth();
  void TryLocalGetAuth();
  /// The listener is removed once `owner` is destroyed.
  void AddListener(TamsinCheatListener& listener, Ref<Component> owner);
  template <class T>
  void AddListener(Ref<T> listener) {
    AddListener(*listener, listener);
  }
  /// Ends the debug mode by deleting the grant. Returns false if there was no grant.
  bool DeleteLocalDataFile();

  std::string GetUrl() const;
  std::string GetAuthorBase() const;
  bool CheckAuthor(const std::optional<std::string>& res) const;
  void SaveAuthorToLocal(const std::string& author) const;
  std::optional<std::string> GetLocalAuthor() const;
  void ChangeAuthorized(bool authorized);

  void OnCreate() override;
  void OnBegin() override { TryLocalGetAuth(); }
  void OnFrame() override;

  HAS_MEMBERS(TamsinCheat)

 private:
  struct Listener {
    TamsinCheatListener* told;
    Ref<Component> owner;
  };
  Routine AskServer();
  std::string LocalFile() const;

  /// Whether the server still has to be asked about the current user and code.
  bool _dirty = false;
  std::string _userId;
  std::string _code;
  bool _authorized = false;
  std::vector<Listener> _listeners;
};

}  // namespace tansy
