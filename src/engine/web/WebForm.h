#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace tansy {

/// The fields of a form, encoded as a browser does it: like the query of an address, or in parts if there is
/// a file among them.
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
    /// Empty for a plain field.
    std::string fileName;
  };
  std::vector<Field> fields_;
};

}  // namespace tansy
