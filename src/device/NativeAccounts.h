#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Members.h"

namespace tansy {

/// Accounts of the pretended cloud, kept in one file. A stand-in: it tells
/// accounts apart but guards none, and keeps no passwords.
class NativeAccounts {
 public:
  explicit NativeAccounts(std::string file);

  /// Empty while signed out.
  std::string Id() const;
  bool IsAnonymous() const;
  bool IsLinked(const std::string& provider) const;
  /// Empty when the provider is not linked.
  std::string DisplayName(const std::string& provider) const;
  /// Whether another way to sign in would be left.
  bool CanUnlink(const std::string& provider) const;

  /// Signs in by what was chosen, else to the present account, else to a new anonymous one.
  void SignIn();
  void Choose(const std::string& provider, const std::string& email);
  /// Links the present account. False when the provider belongs to another one.
  bool Link(const std::string& provider, const std::string& email = "");
  bool Unlink(const std::string& provider);
  void SignOut();

 private:
  struct Account {
    std::string id;
    /// Each linked provider, with the name or address it is known by.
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
