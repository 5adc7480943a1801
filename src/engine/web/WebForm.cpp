#include "engine/web/WebForm.h"

#include <algorithm>

#include "base/Bytes.h"
#include "base/Utf.h"

namespace tansy {

namespace {

/// Returns the name of a field or file in quotes, escaped for the header of its part of a multipart form.
std::string Quoted(const std::string& name) {
  return '"' + ReplaceAll(ReplaceAll(ReplaceAll(name, "\"", "%22"), "\r", "%0D"), "\n", "%0A") + '"';
}

}  // namespace

void WebForm::AddFile(std::string_view name, std::string_view bytes, std::string_view fileName) {
  fields_.push_back(
      {std::string(name), std::string(bytes), fileName.empty() ? "file.dat" : std::string(fileName)});
}

WebForm::Encoded WebForm::Encode() const {
  std::string body;
  if (std::none_of(fields_.begin(), fields_.end(),
                   [](const Field& field) { return !field.fileName.empty(); })) {
    for (const Field& field : fields_)
      body += (body.empty() ? "" : "&") + EscapeUri(field.name) + "=" + EscapeUri(field.value);
    return {"application/x-www-form-urlencoded", std::move(body)};
  }

  // The boundary, which separates the parts of the form, must not occur in any of them.
  std::string boundary;
  const auto isTaken = [&boundary](const Field& field) {
    return field.value.find(boundary) != std::string::npos;
  };
  int attempt = 0;
  do boundary = "tansy-brae-part-" + std::to_string(attempt++);
  while (std::any_of(fields_.begin(), fields_.end(), isTaken));

  for (const Field& field : fields_) {
    body += "--" + boundary + "\r\nContent-Disposition: form-data; name=" + Quoted(field.name);
    if (!field.fileName.empty())
      body += "; filename=" + Quoted(field.fileName) + "\r\nContent-Type: application/octet-stream";
    body += "\r\n\r\n" + field.value + "\r\n";
  }
  body += "--" + boundary + "--\r\n";
  return {"multipart/form-data; boundary=" + boundary, std::move(body)};
}

}  // namespace tansy
