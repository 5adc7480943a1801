#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

/// A listener for the debug mode. It is called whenever the mode is set, even if that doesn't change it.
class TamsinCheatListener {
 public:
  virtual void OnAuthorChanged(bool beforeAuthorized, bool newAuthorized) = 0;

 protected:
  ~TamsinCheatListener() = default;
};

/// Decides whether this device may use the testers' debug mode. A tester enters a tap code, which is a
/// sequence of taps on certain parts of the screen. A server then sends a text that grants the mode to the
/// tester's user id, and the text is stored in a file. Only one instance exists at a time; it survives a
/// change of scene. Unused by this game.
class TamsinCheat : public Component {
 public:
  /// The URL of the server. Requests are only sent if it begins with "https://".
  std::string baseUrl;
  std::string appId = "ap";
  /// `remoteCheckBase` and `remoteCheckBaseCode` are the first two parts of the URL that `GetAuthorBase`
  /// returns. The requests for the debug mode don't use them.
  std::string remoteCheckBase = "https://";
  int32_t remoteCheckBaseCode = 5867096;
  /// The path of the file that stores the text with which the server grants the debug mode. It is relative to
  /// the folder that the game may write to.
  std::string localFileName = "/author.db";
  /// The number of taps in a tap code.
  int32_t codeCount = 10;
  /// The MD5 digest of the text with which the server grants the debug mode. The game only contains the
  /// digest, so that nobody can find the text in it. If the digest is empty, the debug mode is never granted.
  std::string grantDigest;

  static Ref<TamsinCheat> Instance();

  void SetUserId(std::string userId);
  void SetCode(std::string code);
  bool Authorized() const { return _authorized; }

  /// Asks the server to grant the debug mode.
  void TryGetAuth();
  /// Switches the debug mode on if the file `localFileName` contains a grant, and off if not.
  void TryLocalGetAuth();
  /// Adds a listener, which is removed when `owner` is destroyed.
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

  /// Whether the current user id and tap code still have to be sent to the server.
  bool _dirty = false;
  std::string _userId;
  std::string _code;
  bool _authorized = false;
  std::vector<Listener> _listeners;
};

}  // namespace tansy
