#include "engine/play/PlayScript.h"

#include <filesystem>
#include <fstream>

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/core/Camera.h"
#include "engine/core/Engine.h"
#include "engine/core/Scene.h"
#include "engine/core/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Text.h"

namespace tansy {

namespace {

constexpr float FrameTime = 1.0f / 60;
constexpr float LongestWait = 60;

float ReadSeconds(std::string_view text) {
  float seconds = 0;
  if (!TryParseFloat(text, seconds) || seconds < 0)
    throw FormatError("\"" + std::string(text) + "\" is no number of seconds");
  return seconds;
}

}  // namespace

PlayScript::PlayScript(std::string_view text) {
  int number = 0;
  for (const std::string& raw : Split(text, "\n")) {
    ++number;
    const std::string_view content = Trim(std::string_view(raw).substr(0, raw.find('#')));
    if (content.empty()) continue;
    const size_t blank = std::min(content.find(' '), content.size());
    const std::string_view word = content.substr(0, blank);
    const std::string_view rest = Trim(content.substr(blank));
    Line line{number, Kind::Wait, std::string(rest), {}, {}};
    try {
      if (word == "wait") {
        line.seconds = ReadSeconds(rest);
      } else if (word == "until") {
        line.kind = Kind::Until;
      } else if (word == "tap") {
        line.kind = Kind::Tap;
        line.from = ReadPlace(rest);
      } else if (word == "drag") {
        line.kind = Kind::Drag;
        const size_t to = rest.find(" to ");
        if (to == std::string_view::npos) throw FormatError("a drag needs \" to \"");
        line.from = ReadPlace(Trim(rest.substr(0, to)));
        line.to = ReadPlace(Trim(rest.substr(to + 4)));
      } else if (word == "back") {
        line.kind = Kind::Back;
      } else if (word == "picture") {
        line.kind = Kind::Picture;
      } else if (word == "expect") {
        line.kind = Kind::Expect;
        const size_t equals = rest.find(" = ");
        line.comparesText = equals != std::string_view::npos;
        if (line.comparesText) {
          line.text = Trim(rest.substr(0, equals));
          line.expected = Trim(rest.substr(equals + 3));
        }
      } else {
        throw FormatError("\"" + std::string(word) + "\" is nothing a player does");
      }
    } catch (const FormatError& error) {
      throw FormatError(Format("Line {0}: {1}", number, error.Message()));
    }
    lines_.push_back(std::move(line));
  }
}

PlayScript::Place PlayScript::ReadPlace(std::string_view text) {
  const size_t blank = text.find(' ');
  Place place;
  if (blank != std::string_view::npos && TryParseFloat(text.substr(0, blank), place.point.x) &&
      TryParseFloat(text.substr(blank), place.point.y))
    return place;
  place.name = text;
  return place;
}

bool PlayScript::Run(const std::string& pictureFolder) {
  for (const Line& line : lines_)
    if (!Play(line, pictureFolder)) return false;
  return true;
}

bool PlayScript::Fail(const Line& line, const std::string& reason) {
  problem_ = Format("Line {0}: {1}", line.number, reason);
  return false;
}

bool PlayScript::Find(const Place& place, Vec2& pixel) {
  if (place.name.empty()) {
    pixel = place.point * Screen::PixelsPerUnit();
    return true;
  }
  const Ref<SceneObject> object = Scene::Find(place.name);
  if (!object) return false;
  const Ref<Rect> rect = object->GetRect();
  const Vec3 middle =
      rect ? rect->ToWorld(Vec3(rect->LocalArea().Center(), 0)) : object->GetNode().Position();
  pixel = Vec2((rect ? Camera::Interface() : Camera::Main())->WorldToScreen(middle));
  return true;
}

bool PlayScript::Play(const Line& line, const std::string& pictureFolder) {
  const auto wait = [](float seconds) {
    for (float passed = 0; passed < seconds; passed += FrameTime) Engine::Step(FrameTime);
  };
  switch (line.kind) {
    case Kind::Wait:
      wait(line.seconds);
      return true;
    case Kind::Until:
      for (float passed = 0; !Scene::Find(line.text); passed += FrameTime) {
        if (passed > LongestWait) return Fail(line, line.text + " did not appear");
        Engine::Step(FrameTime);
      }
      return true;
    case Kind::Tap:
    case Kind::Drag: {
      Vec2 from, to;
      if (!Find(line.from, from)) return Fail(line, line.from.name + " can't be seen");
      if (line.kind == Kind::Drag && !Find(line.to, to)) return Fail(line, line.to.name + " can't be seen");
      Input::Press(0, from);
      Engine::Step(FrameTime);
      if (line.kind == Kind::Drag) {
        for (int step = 1; step <= 10; ++step) {
          Input::Move(0, from + (to - from) * (static_cast<float>(step) / 10));
          Engine::Step(FrameTime);
        }
      }
      Input::Release(0, line.kind == Kind::Drag ? to : from);
      Engine::Step(FrameTime);
      return true;
    }
    case Kind::Back:
      Input::Back();
      Engine::Step(FrameTime);
      return true;
    case Kind::Picture: {
      std::filesystem::create_directories(pictureFolder);
      const std::string path =
          (std::filesystem::path(pictureFolder) / std::filesystem::path(line.text).filename()).string();
      std::ofstream file(path, std::ios::binary);
      file << Interface::Capture()->EncodePng();
      return file.good() || Fail(line, path + " can't be written");
    }
    case Kind::Expect: {
      const Ref<SceneObject> object = Scene::Find(line.text);
      if (!object) return Fail(line, line.text + " can't be seen");
      if (!line.comparesText) return true;
      const Ref<Text> text = object->GetInChildren<Text>();
      const std::string shown = text ? text->GetText() : "";
      return shown == line.expected || Fail(line, line.text + " shows \"" + shown + "\"");
    }
  }
  return true;
}

}  // namespace tansy
