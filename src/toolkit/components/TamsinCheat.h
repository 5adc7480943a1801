#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

/// Told whenever the debug mode is granted or ends, also when nothing changes by it.
class TamsinCheatListener {
 public:
  virtual void OnAuthorChanged(bool beforeAuthorized, bool newAuthorized) = 0;

 protected:
  ~TamsinCheatListener() = default;
};

/// Whether this device may use the testers' debug mode. A server grants it to a user id
/// and a tap code; the grant is kept in a file. One lives at a time, from scene to
/// scene, where a scene holds it. None of this game's does.
class TamsinCheat : public Component {
 public:
  /// Where the server is asked. Only https addresses are.
  std::string baseUrl;
  std::string appId = "ap";
  std::string remoteCheckBase = "https://";
  int32_t remoteCheckBaseCode = 5867096;
  /// Below the folder that the game may write to.
  std::string localFileName = "/author.db";
  /// The taps in a tap code.
  int32_t codeCount = 10;
  /// The MD5 digest of the grant that the server gives, so that the game itself does not
  /// hold the grant. Without it nothing counts as one.
  std::string grantDigest;

  static Ref<TamsinCheat> Instance();

  void SetUserId(std::string userId);
  void SetCode(std::string code);
  bool Authorized() const { return _authorized; }

  void TryGetAuth();
  void TryLocalGetAuth();
  /// The listener is forgotten once `owner` is destroyed.
  void AddListener(TamsinCheatListener& listener, Ref<Component> owner);
  template <class T>
  void AddListener(Ref<T> listener) {
    AddListener(*listener, listener);
  }
  /// Ends the debug mode. False when there was no grant.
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

  /// Whether the server was not asked yet about this user and code.
  bool _dirty = false;
  std::string _userId;
  std::string _code;
  bool _authorized = false;
  std::vector<Listener> _listeners;
};

}  // namespace tansy
