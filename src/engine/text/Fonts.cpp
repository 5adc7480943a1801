/*
 * Finds the installed font files by name and picks a face for each character. A FontFamily answers
 * from its main face if it can, and otherwise asks Fonts for a face that has the character and
 * remembers the answer. Fonts opens each combination of file, index and slant once, and the
 * families share these faces. A change of language can change the index within a font collection,
 * so the families then have to drop the answers they remember.
 */
#include "engine/text/Fonts.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "base/Log.h"
#include "base/RunState.h"
#include "base/Utf.h"
#include "engine/text/Scripts.h"

namespace tansy {

namespace {

// The fonts of the interface, best first. They are bold, because most texts stand on coloured buttons.
constexpr std::string_view Upright[] = {"NotoSans-Bold",       "NotoSansDisplay-Bold", "DejaVuSans-Bold",
                                        "LiberationSans-Bold", "NotoSans-Regular",     "DejaVuSans"};
constexpr std::string_view Italic = "NotoSans-BoldItalic";

// Files whose names end with `Collection` contain several fonts. Their first four fonts are for the languages
// in `Collected`, in this order.
constexpr std::string_view Collection = "CJK-Bold.ttc";
constexpr std::string_view Collected[] = {"ja", "ko", "zh-CN", "zh-TW"};

struct Look {
  std::string_view name;
  float growth;
  float spacing;
};

// The fonts that texts can choose by name: "" for the interface, and "title" for headings. Both use the same
// font files, but headings get thicker letters with round corners.
constexpr Look Looks[] = {{"", 0, 0}, {"title", 0.025f, 0.035f}};

// Fonts to try, in this order, for characters that belong to no script, such as arrows, and for scripts whose
// own font is not installed.
constexpr std::string_view LastResorts[] = {"NotoSansSymbols2-Regular",
                                            "NotoSansSymbols-Bold",
                                            "NotoSansMath-Regular",
                                            "NotoMusic-Regular",
                                            "DejaVuSans-Bold",
                                            "DroidSansFallbackFull",
                                            "wqy-microhei",
                                            "wqy-zenhei",
                                            "unifont"};

// Lists the user's folders before those of the system. The order matters, because Files() keeps
// the first file that it finds under a name. A variable that is set but empty counts as unset.
std::vector<std::filesystem::path> FontFolders() {
  const auto variable = [](const char* name, const std::string& otherwise) {
    const char* const value = std::getenv(name);
    return value && *value ? std::string(value) : otherwise;
  };
  const std::string home = variable("HOME", "");
  std::vector<std::filesystem::path> folders;
  if (!home.empty()) {
    folders.emplace_back(variable("XDG_DATA_HOME", home + "/.local/share") + "/fonts");
    folders.emplace_back(home + "/.fonts");
  }
  for (const std::string& data : Split(variable("XDG_DATA_DIRS", "/usr/local/share:/usr/share"), ":"))
    if (!data.empty()) folders.emplace_back(data + "/fonts");
  return folders;
}

}  // namespace

// The upright main face is opened here, so Main(false) never returns null: OpenBest gives a closed
// face if no font is installed.
FontFamily::FontFamily(Fonts& fonts, float growth, float spacing)
    : fonts_(fonts), growth_(growth), spacing_(spacing) {
  main_[0] = fonts.OpenBest(Upright, Face::Slant::None);
}

// Opens the italic face at its first use. The real italic font needs no slant of its own; only if
// it is missing are the upright fonts slanted instead.
const std::shared_ptr<Face>& FontFamily::Main(bool italic) {
  if (!main_[italic]) main_[italic] = fonts_.Open(Italic, Face::Slant::None);
  if (!main_[italic]) main_[italic] = fonts_.OpenBest(Upright, Face::Slant::Slanted);
  return main_[italic];
}

// ASCII characters take the main face without a check, even if it lacks them. The reference may
// point into `others_`, so copy the pointer if it must outlast ForgetOthers.
const std::shared_ptr<Face>& FontFamily::FaceFor(char32_t character, bool italic) {
  const std::shared_ptr<Face>& main = Main(italic);
  if (character < 0x80 || main->Has(character)) return main;
  std::shared_ptr<Face>& other = others_[italic][character];
  if (!other) other = fonts_.OpenFor(character, italic ? Face::Slant::Slanted : Face::Slant::None);
  // Remembers the main face for characters that no font has, so that the search through all
  // fallback fonts isn't repeated for them.
  if (!other) other = main;
  return other;
}

void FontFamily::ForgetOthers() { others_ = {}; }

Fonts& Fonts::Installed() {
  static RunState<Fonts> fonts;
  return *fonts;
}

FontFamily& Fonts::Family(std::string_view name) {
  const auto known = families_.find(name);
  if (known != families_.end()) return known->second;
  const auto* look =
      std::find_if(std::begin(Looks), std::end(Looks), [name](const Look& l) { return l.name == name; });
  if (look == std::end(Looks)) {
    Log::Warning("There is no font named \"" + std::string(name) + "\"; the interface font takes its place");
    look = Looks;
  }
  // An unknown name gets an entry of its own with the look of the interface, so its warning
  // appears only once.
  return families_.try_emplace(std::string(name), *this, look->growth, look->spacing).first->second;
}

Face& Fonts::Emoji() {
  static constexpr std::string_view Files[] = {"NotoColorEmoji"};
  // OpenBest never returns null. Without an emoji font, a closed face is kept, which has no
  // characters, and the search isn't repeated.
  if (!emoji_) emoji_ = OpenBest(Files, Face::Slant::None);
  return *emoji_;
}

// The position of the code in `Collected` is the index of the font within a collection: "zh-CN"
// gives 2, and a code that isn't listed gives 0, the same as "ja". A switch between two codes with
// the same index therefore keeps all remembered faces.
void Fonts::SetLanguage(std::string_view code) {
  const auto* const found = std::find(std::begin(Collected), std::end(Collected), code);
  const int wanted = found == std::end(Collected) ? 0 : static_cast<int>(found - std::begin(Collected));
  if (wanted == eastern_) return;
  eastern_ = wanted;
  // The families may still hold faces with the old index. Those stay in `faces_` under their own
  // keys, so switching back doesn't open them again.
  for (auto& [name, family] : families_) family.ForgetOthers();
}

// Returns null if the file isn't installed or can't be opened. `file` is a name without folder and
// extension, as in the keys of Files().
std::shared_ptr<Face> Fonts::Open(std::string_view file, Face::Slant slant) {
  const auto path = Files().find(file);
  if (path == Files().end()) return nullptr;
  const int index = path->second.ends_with(Collection) ? eastern_ : 0;
  const std::string key =
      path->second + " " + std::to_string(index) + (slant == Face::Slant::Slanted ? " slanted" : "");
  // A face that failed to open stays in the map as well, so later calls return null without trying
  // the file again.
  std::shared_ptr<Face>& face = faces_[key];
  if (!face) face = std::make_shared<Face>(path->second, slant, index);
  return face->IsOpen() ? face : nullptr;
}

// Returns the first font of the list that opens, and warns if it isn't the preferred one. The list
// must not be empty. The result is never null, but may be a closed face that only estimates
// widths.
std::shared_ptr<Face> Fonts::OpenBest(std::span<const std::string_view> files, Face::Slant slant) {
  for (const std::string_view file : files) {
    std::shared_ptr<Face> face = Open(file, slant);
    if (!face) continue;
    if (file != files.front())
      Log::Warning("The font " + std::string(files.front()) + " is missing; " + std::string(file) +
                   " takes its place");
    return face;
  }
  Log::Warning("The font " + std::string(files.front()) +
               " is missing, and so is everything that could take its place");
  return std::make_shared<Face>();
}

// Tries the fonts made for the character's script first, sans before serif and bold before
// regular, then the last resorts. A font that opens is not enough: it must have this very
// character. Returns null if none has it.
std::shared_ptr<Face> Fonts::OpenFor(char32_t character, Face::Slant slant) {
  const auto fits = [character](const std::shared_ptr<Face>& face) { return face && face->Has(character); };
  if (const Script script = ScriptOf(character); script != Script::Common) {
    for (const char* const kind : {"NotoSans", "NotoSerif"})
      for (const char* const weight : {"-Bold", "-Regular"})
        if (std::shared_ptr<Face> face = Open(std::string(kind) + FontOf(script) + weight, slant); fits(face))
          return face;
  }
  for (const std::string_view file : LastResorts)
    if (std::shared_ptr<Face> face = Open(file, slant); fits(face)) return face;
  return nullptr;
}

// Maps file names without extension to full paths. The folders are read at the first call and the
// result is kept, so fonts installed later aren't noticed unless none was found before.
const std::map<std::string, std::string, std::less<>>& Fonts::Files() {
  if (!files_.empty()) return files_;
  namespace fs = std::filesystem;
  for (const fs::path& folder : FontFolders()) {
    std::error_code none;
    // With an error code, a missing or unreadable folder ends its own loop instead of throwing,
    // and the search goes on with the next folder.
    fs::recursive_directory_iterator file(folder, fs::directory_options::skip_permission_denied, none);
    for (; !none && file != fs::recursive_directory_iterator(); file.increment(none)) {
      // Only the extension is compared in lower case. "DejaVuSans.TTF" is found as "DejaVuSans",
      // but "dejavusans.ttf" is not.
      const std::string extension = ToLower(file->path().extension().string());
      if (extension == ".ttf" || extension == ".otf" || extension == ".ttc")
        files_.emplace(file->path().stem().string(), file->path().string());
    }
  }
  return files_;
}

}  // namespace tansy
