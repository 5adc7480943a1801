#include "support/EngineTest.h"

#include <algorithm>
#include <filesystem>
#include <unistd.h>

#include "base/Log.h"
#include "engine/core/Camera.h"
#include "engine/input/Input.h"

namespace tansy {

namespace {

std::string NewFolder() {
  std::string pattern = (std::filesystem::temp_directory_path() / "tansy-test-XXXXXX").string();
  return mkdtemp(pattern.data()) ? pattern : std::string();
}

Ref<SceneObject> FindAnywhere(const std::vector<Ref<SceneObject>>& objects, std::string_view path) {
  for (const Ref<SceneObject>& object : objects) {
    if (object->Name() == path) return object;
    if (path.starts_with(object->Name() + "/"))
      if (const Ref<Node> child = object->GetNode().FindChild(path.substr(object->Name().size() + 1)))
        return child->Object();
    std::vector<Ref<SceneObject>> children;
    for (const Node* child : object->GetNode().ChildList()) children.push_back(child->Object());
    if (const Ref<SceneObject> found = FindAnywhere(children, path)) return found;
  }
  return {};
}

}  // namespace

EngineTest::EngineTest(std::string contentFolder) {
  options_.contentFolder = contentFolder.empty() ? TANSY_CONTENT_FOLDER : std::move(contentFolder);
  options_.persistentFolder = NewFolder();
  Listen();
  Engine::Start(options_);
}

EngineTest::~EngineTest() {
  Engine::Quit();
  Log::Listen(nullptr);
  std::error_code ignored;
  std::filesystem::remove_all(options_.persistentFolder, ignored);
  for (const std::string& text : unexpected_) ADD_FAILURE() << "Unexpected error in the log: " << text;
  for (const std::string& part : expected_) ADD_FAILURE() << "This error did not come: " << part;
}

void EngineTest::Listen() {
  Log::Listen([this](LogLevel level, std::string_view text) {
    if (level == LogLevel::Info) return;
    log.emplace_back(text);
    if (level != LogLevel::Error) return;
    const auto expected = std::find_if(expected_.begin(), expected_.end(), [text](const std::string& part) {
      return text.find(part) != std::string_view::npos;
    });
    if (expected != expected_.end())
      expected_.erase(expected);
    else
      unexpected_.emplace_back(text);
  });
}

void EngineTest::Restart() {
  Engine::Quit();
  Engine::Start(options_);
}

void EngineTest::Run(float seconds) {
  const int frames = std::max(1, static_cast<int>(std::lround(seconds * 60)));
  for (int i = 0; i < frames; ++i) Frame();
}

Ref<SceneObject> EngineTest::Object(std::string_view path) {
  const Ref<SceneObject> found = FindAnywhere(Scene::Roots(), path);
  if (!found) ADD_FAILURE() << "The scene has no object " << path;
  return found;
}

Vec2 EngineTest::MiddleOf(const SceneObject& object) {
  const Ref<Rect> rect = object.GetRect();
  const Vec3 middle = rect ? rect->ToWorld(Vec3(rect->LocalArea().Center(), 0)) : object.GetNode().Position();
  return Vec2(Camera::Interface()->WorldToScreen(middle));
}

void EngineTest::Tap(const SceneObject& object) { Tap(MiddleOf(object)); }

void EngineTest::Tap(Vec2 pixel) {
  Input::Press(0, pixel);
  Frame();
  Input::Release(0, pixel);
  Frame();
}

void EngineTest::Drag(Vec2 from, Vec2 to) {
  Input::Press(0, from);
  Frame();
  for (const float share : {0.25f, 0.5f, 0.75f, 1.0f}) {
    Input::Move(0, from + (to - from) * share);
    Frame();
  }
  Input::Release(0, to);
  Frame();
}

}  // namespace tansy
