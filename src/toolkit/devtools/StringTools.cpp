/*
 * Joins texts, checks them for ASCII letters, digits and underscores, and takes file names out of
 * paths.
 */
#include "toolkit/devtools/StringTools.h"

#include <algorithm>

namespace tansy::OspreyCore {

std::string StringTools::Combine(const std::vector<std::string>& contents) {
  std::string all;
  for (const std::string& content : contents) all += content;
  return all;
}

bool StringTools::IsStringOnlyContainEnglishNumber(std::string_view content) {
  // Only one line feed is removed: "ab\n" passes, but "ab\n\n" and "\n" don't.
  if (content.ends_with('\n')) content.remove_suffix(1);
  return !content.empty() && std::all_of(content.begin(), content.end(), [](char c) {
    return c == '_' || (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
  });
}

std::string StringTools::GetFileNamePath(std::string path) {
  std::replace(path.begin(), path.end(), '\\', '/');
  const size_t slash = path.rfind('/');
  if (slash == std::string::npos) return "";
  const std::string name = path.substr(slash + 1);
  // The last point counts: "a/b.tar.gz" gives "b.tar", and "a/.x" gives an empty string.
  const size_t point = name.rfind('.');
  return point == std::string::npos ? "" : name.substr(0, point);
}

}  // namespace tansy::OspreyCore
