#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace tansy::OspreyCore {

/// Notes which picture a designer laid a panel out by. The picture is for the
/// editor alone: in the running game its object hides itself. No template of this game has one.
class UI_ReferenceImage : public Component {
 public:
  const std::string& ReferenceImagePath() const { return m_ImagePath; }
  void SetReferenceImagePath(const std::string& path) { LoadReferenceImage(path); }
  void LoadReferenceImage(const std::string& path) { m_ImagePath = path; }
  /// For kinds of references that need preparing.
  virtual void Init() {}

  void OnBegin() override { Object().SetActive(false); }

  std::string m_ImagePath;
  Vec3 m_LastPos{-1, -1, 0};
  Vec2 m_LastSize{0, 0};

  HAS_MEMBERS(UI_ReferenceImage)
};

}  // namespace tansy::OspreyCore
