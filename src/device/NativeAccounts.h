#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Members.h"

namespace tansy {

/// The accounts of the simulated cloud, stored in one file. They only tell
/// players apart: nothing is protected, and no passwords are stored.
class NativeAccounts {
 public:
  explicit NativeAccounts(std::string file);

  /// The id of the current account; empty while signed out.
  std::string Id() const;
  bool IsAnonymous() const;
  bool IsLinked(const std::string& provider) const;
  /// Empty if the provider is not linked.
  std::string DisplayName(const std::string& provider) const;
  /// Whether another provider would still be linked to the account, so that the player can sign in again.
  bool CanUnlink(const std::string& provider) const;

  /// Signs in to the account that was selected with `Choose`, else to the current account, else to
  /// a new anonymous one. A selected provider that has no account yet is linked to the account.
  void SignIn();
  void Choose(const std::string& provider, const std::string& email);
  /// Links a provider to the current account. Returns false if the provider already belongs to another
  /// account. While no account is signed in, signs in to the account that the provider belongs to.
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
