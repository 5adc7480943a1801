#include "device/NativeAccounts.h"

#include "base/Bytes.h"
#include "base/Log.h"
#include "engine/files/Files.h"

namespace tansy {

namespace {

/// On one machine there is one player, known to every provider by one name.
std::string NameFor(const std::string& email) { return email.empty() ? "Player" : email; }

}  // namespace

NativeAccounts::NativeAccounts(std::string file) : file_(std::move(file)) {
  const std::optional<std::string> text = Files::Read(file_);
  if (!text) return;
  try {
    book_ = ReadRecord<Book>(Json::Parse(*text));
  } catch (const JsonError& error) {
    Log::Error("[NativeAccounts] " + file_ + ": " + error.Message());
    Files::SetAside(file_);
  }
}

void NativeAccounts::Save() const { Files::Write(file_, WriteRecord(book_).IndentedText()); }

NativeAccounts::Account* NativeAccounts::Current() const {
  for (Account& account : book_.accounts)
    if (account.id == book_.current) return &account;
  return nullptr;
}

NativeAccounts::Account* NativeAccounts::OwnerOf(const std::string& provider, const std::string& name) {
  for (Account& account : book_.accounts)
    if (const std::string* known = account.providers.Find(provider); known && *known == name) return &account;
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
std::string NativeAccounts::DisplayName(const std::string& provider) const { return IsLinked(provider) ? Current()->providers.At(provider) : ""; }
bool NativeAccounts::CanUnlink(const std::string& provider) const { return IsLinked(provider) && Current()->providers.Count() > 1; }

void NativeAccounts::Choose(const std::string& provider, const std::string& email) {
  chosenProvider_ = provider;
  chosenName_ = NameFor(email);
}

void NativeAccounts::SignIn() {
  const std::string provider = std::exchange(chosenProvider_, "");
  if (const Account* owner = provider.empty() ? nullptr : OwnerOf(provider, chosenName_)) {
    book_.current = owner->id;
  } else {
    if (!Current()) {
      book_.accounts.push_back({NewGuid(), {}});
      book_.current = book_.accounts.back().id;
    }
    if (!provider.empty()) Current()->providers.Set(provider, chosenName_);
  }
  Save();
}

bool NativeAccounts::Link(const std::string& provider, const std::string& email) {
  const std::string name = NameFor(email);
  const Account* const owner = OwnerOf(provider, name);
  if (owner && owner->id != book_.current && Current()) return false;
  if (owner) book_.current = owner->id;
  else SignIn();
  Current()->providers.Set(provider, name);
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
