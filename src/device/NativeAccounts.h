#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Members.h"

namespace tansy {

/// The player's accounts in the simulated cloud, stored in one file. They only tell players apart: nothing is
/// protected, and no passwords are stored.
class NativeAccounts {
 public:
  explicit NativeAccounts(std::string file);

  /// Returns the id of the current account; empty while the player is signed out.
  std::string Id() const;
  bool IsAnonymous() const;
  bool IsLinked(const std::string& provider) const;
  /// Returns the player's name or email address at this provider; empty if the provider is not linked to the
  /// current account.
  std::string DisplayName(const std::string& provider) const;
  /// Whether the link to this provider can be removed. The last linked provider has to stay, so that the
  /// player can sign in again.
  bool CanUnlink(const std::string& provider) const;

  /// Signs in. If the provider and email address that were selected with `ChooseProvider` belong to an
  /// account, signs in to that account. Otherwise, uses the current account or creates a new one, and links
  /// the selected provider, if any, to this account.
  void SignIn();
  void ChooseProvider(const std::string& provider, const std::string& email);
  /// Links a provider to the current account. Returns false if `email` at this provider already belongs to
  /// another account. If the player is signed out, signs in to the account that `email` belongs to, or to a
  /// new one if there is none.
  bool Link(const std::string& provider, const std::string& email = "");
  bool Unlink(const std::string& provider);
  void SignOut();

 private:
  struct Account {
    std::string id;
    /// The linked providers, each with the player's name or email address there.
    OrderedMap<std::string, std::string> providers;
    MEMBERS(Account, id, providers)
  };
  struct Book {
    std::string current;
    std::vector<Account> accounts;
    MEMBERS(Book, current, accounts)
  };

  Account* Current() const;
  Account& CurrentOrNew();
  Account* OwnerOf(const std::string& provider, const std::string& name);
  void Save() const;

  std::string file_;
  mutable Book book_;
  std::string chosenProvider_, chosenName_;
};

}  // namespace tansy
