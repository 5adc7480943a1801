#pragma once

namespace tansy {

/// Something that a map character does for a while, such as walking or playing a scene.
class IBehaviour {
 public:
  virtual ~IBehaviour() = default;
  virtual void Execute() = 0;
  /// Ends the behaviour early. `IsDone` has to return true soon after.
  virtual void Interrupt() = 0;
  virtual bool IsDone() = 0;
};

}  // namespace tansy
