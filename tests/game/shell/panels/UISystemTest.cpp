#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UISystem.h"
#include "support/EngineTest.h"

namespace tansy {

namespace {

/// Panels without a template: the plain layout makes them from their fields.
template <UIPanelBase::UIType Kind>
struct TestPanel : UIPanelBase {
  TestPanel() { uiType = Kind; }
};
struct UIPanel_Town final : TestPanel<UIPanelBase::UIType::BASE> {};
struct UIPanel_Shop final : TestPanel<UIPanelBase::UIType::Popup> {
  Ref<Text> Price;
  DERIVED_MEMBERS(UIPanel_Shop, UIPanelBase, Price)
};
struct UIPanel_Mail final : TestPanel<UIPanelBase::UIType::Popup> {};
struct UIPanel_Hint final : TestPanel<UIPanelBase::UIType::Tip> {};
COMPONENT(UIPanel_Town)
COMPONENT(UIPanel_Shop)
COMPONENT(UIPanel_Mail)
COMPONENT(UIPanel_Hint)

}  // namespace

class UISystemTest : public EngineTest {
 protected:
  UISystemTest() { Panels().InitSystem(); }

  static UISystem& Panels() { return UISystem::Instance(); }
  void Show(const std::string& name, UIShowLayer layer = UIShowLayer::Popup) {
    Panels().ShowUI(std::make_shared<UIPanelDataBase>(name, layer));
    Run(1);
  }
  /// From the lowest to the one on top.
  static std::string Open() {
    std::string names;
    for (const UIShowLayer layer : {UIShowLayer::Normal, UIShowLayer::Popup, UIShowLayer::Top})
      for (const Ref<Node>& panel : Panels().GetUIParent(layer)->Children())
        if (panel->Object().ActiveSelf()) names += (names.empty() ? "" : " ") + panel->Name().substr(8);
    return names;
  }
};

TEST_F(UISystemTest, APopupTakesThePlaceOfAnother) {
  Show("UIPanel_Town", UIShowLayer::Normal);
  Show("UIPanel_Shop");
  EXPECT_EQ(Open(), "Town Shop") << "nothing hides a base panel";
  Show("UIPanel_Hint", UIShowLayer::Top);
  EXPECT_EQ(Open(), "Town Shop Hint") << "a tip hides nothing";
  Panels().ExitUI();
  Run(1);
  Show("UIPanel_Mail");
  EXPECT_EQ(Open(), "Town Mail");
  Show("UIPanel_Nowhere");
  EXPECT_EQ(Open(), "Town Mail");
  EXPECT_TRUE(Panels().HasUIInShow());
}

class EarlyPanelTest : public EngineTest {};

TEST_F(EarlyPanelTest, WhoShowsAPanelBeforeTheSystemIsUpIsTold) {
  UISystem::Instance().ShowUI(std::make_shared<UIPanelDataBase>("UIPanel_Mail", UIShowLayer::Popup));
  EXPECT_EQ(log, std::vector<std::string>{
                     "[UISystem.ShowUI] UIPanel_Mail comes before InitSystem, so nobody will see it."});
}

TEST_F(UISystemTest, TheMaskAndTheBackKeyClose) {
  Show("UIPanel_Shop");
  Tap(Vec2(5, 5));
  Run(1);
  EXPECT_EQ(Open(), "");

  Show("UIPanel_Shop");
  Ref<UIPanel_Shop> shop;
  ASSERT_TRUE(Panels().TryGetUI("UIPanel_Shop", shop));
  shop->isIgnoreMask = true;
  Panels().ExitUI();
  Run(1);
  EXPECT_EQ(Open(), "Shop");
  shop->isIgnoreMask = false;
  Panels().ExitUI();
  Run(1);
  EXPECT_EQ(Open(), "");
}

}  // namespace tansy
