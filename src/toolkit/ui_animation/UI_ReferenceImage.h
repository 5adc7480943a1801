#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace tansy::OspreyCore {

/// Stores which picture a designer used as a model for a panel. The picture is only
/// for the editor, so its object hides itself in the game. Unused by this game.
class UI_ReferenceImage : public Component {
 public:
  const std::string& ReferenceImagePath() const { return m_ImagePath; }
  void SetReferenceImagePath(const std::string& path) { LoadReferenceImage(path); }
  void LoadReferenceImage(const std::string& path) { m_ImagePath = path; }
  /// For subclasses that need to prepare something.
  virtual void Init() {}

  void OnBegin() override { Object().SetActive(false); }

  std::string m_ImagePath;
  Vec3 m_LastPos{-1, -1, 0};
  Vec2 m_LastSize{0, 0};

  HAS_MEMBERS(UI_ReferenceImage)
};

}  // namespace tansy::OspreyCore
