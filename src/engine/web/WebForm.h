#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace tansy {

/// Form fields, encoded as `application/x-www-form-urlencoded`, or as `multipart/form-data` if there is a
/// file.
class WebForm {
 public:
  void Add(std::string_view name, std::string_view value) {
    fields_.push_back({std::string(name), std::string(value), ""});
  }
  void AddFile(std::string_view name, std::string_view bytes, std::string_view fileName = "file.dat");

  struct Encoded {
    std::string contentType;
    std::string body;
  };
  Encoded Encode() const;

 private:
  struct Field {
    std::string name;
    std::string value;
    /// Name of the uploaded file; empty for a plain field.
    std::string fileName;
  };
  std::vector<Field> fields_;
};

}  // namespace tansy
