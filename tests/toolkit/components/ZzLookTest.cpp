#include <fstream>
#include "engine/core/Screen.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Text.h"
#include "toolkit/components/LaserRay.h"
#include "toolkit/components/ModalOverlay.h"
namespace tansy {
class ZzLook : public InterfaceTest {
 public:
  void Save(const char* name) { std::ofstream(std::string("/tmp/h11/") + name, std::ios::binary) << Interface::Capture()->EncodePng(); }
};
TEST_F(ZzLook, Look) {
  Screen::SetSize(1080, 1920);
  Scene::Load("UIPanel_Letters");
  Run(0.5f);
  const Ref<SceneObject> canvas = AddCanvas("Over", 10);
  Save("before.png");
  const Ref<ModalOverlay> overlay = Scene::Create("Overlay", canvas->GetNode())->Add<ModalOverlay>();
  overlay->color = Color(0.05f, 0.02f, 0.15f, 0.6f);
  const Ref<Text> text = Scene::Create("T", overlay->GetNode())->Add<Text>();
  text->GetRect()->SetSize({800, 200});
  text->SetStyle("title");
  text->SetText("Tap to go on");
  Run(0.2f);
  Save("over.png");
  overlay->SetEnabled(false);
  text->Object().SetActive(false);
  const Ref<SceneObject> beam = Scene::Create("Beam", canvas->GetNode());
  const Ref<Particles> p = beam->Add<Particles>();
  (void)p;
  LaserRay::CreateRender(canvas->GetNode(), {0, -300, 0}, {300, 600, 0}, 0.3f, beam);
  Run(0.4f);
  Save("beam.png");
}
}
