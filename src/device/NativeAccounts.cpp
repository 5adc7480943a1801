/*
 * Keeps a list of accounts and the id of the current one, and saves both together after a sign-in,
 * link, unlink or sign-out. A sign-in first looks for the account that has the given provider and
 * name, and otherwise works on the current account or a new one. The current account is stored as
 * an id and searched for when needed, so an id that matches no account means signed out. A
 * provider chosen in advance is kept in memory until the next sign-in uses it.
 */
#include "device/NativeAccounts.h"

#include "base/Bytes.h"
#include "base/Utf.h"
#include "device/DeviceFile.h"

namespace tansy {

namespace {

/// Returns the name under which a sign-in provider, such as Google, knows the player: the email address, or
/// "Player" if there is none.
std::string NameFor(const std::string& email) { return email.empty() ? "Player" : email; }

/// Whether an id is safe to use as the name of a folder.
bool IsSound(const std::string& id) {
  // Dots and slashes are not in the list, so an id such as "../x" is rejected.
  return !id.empty() && id.find_first_not_of("0123456789abcdefABCDEF-") == std::string::npos;
}

}  // namespace

NativeAccounts::NativeAccounts(std::string file)
    : file_(std::move(file)), book_(DeviceFile::Load<Book>(file_)) {
  // The ids become folder names in the paths of the player's documents, so accounts with other ids
  // are dropped right after loading.
  std::erase_if(book_.accounts, [](const Account& account) { return !IsSound(account.id); });
  // If accounts remain but the current one is gone, the player starts signed out and gets no new
  // account here.
  if (!Current()) book_.current.clear();
  // At the first start, the player gets an anonymous account.
  if (book_.accounts.empty()) SignIn();
}

void NativeAccounts::Save() const { DeviceFile::Save(file_, book_); }

NativeAccounts::Account* NativeAccounts::Current() const {
  for (Account& account : book_.accounts)
    if (account.id == book_.current) return &account;
  return nullptr;
}

NativeAccounts::Account* NativeAccounts::OwnerOf(const std::string& provider, const std::string& name) {
  for (Account& account : book_.accounts)
    if (const std::string* known = account.providers.Find(provider);
        known && EqualsIgnoringCase(*known, name))
      return &account;
  return nullptr;
}

std::string NativeAccounts::Id() const { return book_.current; }
bool NativeAccounts::IsAnonymous() const {
  const Account* const account = Current();
  return account && account->providers.Empty();
}
bool NativeAccounts::IsLinked(const std::string& provider) const {
  const Account* const account = Current();
  return account && account->providers.Has(provider);
}
std::string NativeAccounts::DisplayName(const std::string& provider) const {
  return IsLinked(provider) ? Current()->providers.At(provider) : "";
}
bool NativeAccounts::CanUnlink(const std::string& provider) const {
  return IsLinked(provider) && Current()->providers.Count() > 1;
}

void NativeAccounts::ChooseProvider(const std::string& provider, const std::string& email) {
  chosenProvider_ = provider;
  chosenName_ = NameFor(email);
}

NativeAccounts::Account& NativeAccounts::CurrentOrNew() {
  if (Account* const account = Current()) return *account;
  // `Current` finds an account only if the new id is already taken, so the loop repeats just for a
  // duplicate.
  do book_.current = NewGuid();
  while (Current());
  // The vector may move its elements here, so pointers from earlier calls of `Current` or
  // `OwnerOf` must not be used afterwards.
  return book_.accounts.emplace_back(Account{book_.current, {}});
}

void NativeAccounts::SignIn() {
  // Takes the choice and clears it, so that a later sign-in doesn't link the same provider again.
  const std::string provider = std::exchange(chosenProvider_, "");
  if (const Account* const owner = provider.empty() ? nullptr : OwnerOf(provider, chosenName_))
    book_.current = owner->id;
  else if (Account& account = CurrentOrNew(); !provider.empty())
    account.providers.Set(provider, chosenName_);
  Save();
}

bool NativeAccounts::Link(const std::string& provider, const std::string& email) {
  const std::string name = NameFor(email);
  const Account* const owner = OwnerOf(provider, name);
  // While the player is signed out, `Current` is null, so this refusal doesn't apply and the
  // owner's account becomes the current one below.
  if (owner && Current() && owner != Current()) return false;
  if (owner)
    book_.current = owner->id;
  else
    CurrentOrNew().providers.Set(provider, name);
  Save();
  return true;
}

bool NativeAccounts::Unlink(const std::string& provider) {
  if (!CanUnlink(provider)) return false;
  Current()->providers.Remove(provider);
  Save();
  return true;
}

void NativeAccounts::SignOut() {
  book_.current.clear();
  Save();
}

}  // namespace tansy
