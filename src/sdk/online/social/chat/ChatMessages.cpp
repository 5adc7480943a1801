/*
 * Stores messages in a map by id, and rebuilds a sorted list from it after each successful change,
 * so both views hold the same messages.
 */
#include "sdk/online/social/chat/ChatMessages.h"

#include <algorithm>
#include <tuple>

namespace tansy::Osprey::Chat {

bool ChatMsgData::TryAddChatMessage(const ChatMsgRef& message) {
  if (!message || message->messageID.empty() || message->sendDate == DateTime::Min) return false;
  messages_.Set(message->messageID, message);
  Sort();
  return true;
}

bool ChatMsgData::TryRemoveChatMessage(const ChatMsgRef& message) {
  // Only the id counts here; the other fields may differ from the stored message.
  if (!message || !messages_.Remove(message->messageID)) return false;
  Sort();
  return true;
}

void ChatMsgData::ClearChatMessage() {
  messages_.Clear();
  inOrder_.clear();
}

void ChatMsgData::Sort() {
  inOrder_.clear();
  for (const auto& [id, message] : messages_) inOrder_.push_back(message);
  std::sort(inOrder_.begin(), inOrder_.end(), [](const ChatMsgRef& a, const ChatMsgRef& b) {
    // The id decides between messages with equal times, which keeps their order stable across
    // rebuilds.
    return std::tie(a->sendDate, a->messageID) < std::tie(b->sendDate, b->messageID);
  });
}

}  // namespace tansy::Osprey::Chat
