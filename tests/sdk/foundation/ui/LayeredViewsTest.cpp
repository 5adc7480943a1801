/*
 * Tests layers that open, stack, queue and close views made from templates. A test passes requests
 * to a layer, steps frames and compares the recorded callbacks, because a view is loaded when its
 * request is accepted but shown in a later frame. Requests are matched by asset name and id, which
 * is why many tests close a view with a newly made request. The fixture's templates include a view
 * that is cached and an asset without a view.
 */
#include <gmock/gmock.h>

#include "engine/assets/ContentTest.h"
#include "engine/ui/CanvasScaler.h"
#include "sdk/foundation/assets/AssetLoaderService.h"
#include "sdk/foundation/ui/layered/UIPanelBase.h"
#include "sdk/foundation/ui/layered/UIService.h"

namespace tansy::Osprey::UI2 {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

/// A view that records each of its callbacks.
class LayerTestView : public UIPanelBase {
 public:
  // Static, because the layer creates the views from templates and the tests can't hand a callback
  // to each one. It captures the running test, so the fixture sets it anew every time.
  static inline std::function<void(const std::string&)> tell;
  void Load() override { tell("load " + ToString()); }
  void Show() override { tell("show " + ToString()); }
  void Hide() override { tell("hide " + ToString()); }
  void Unload() override { tell("unload " + ToString()); }
};
COMPONENT(LayerTestView)

namespace {

class LayeredViewsTest : public ContentTest {
 protected:
  LayeredViewsTest()
      : ContentTest({{"templates/Shop.json",
                      R"({"LayerTestView": {}, "children": {"MaskGroup": {"CanvasGroup": {}}}})"},
                     {"templates/Mail.json", R"({"LayerTestView": {}})"},
                     {"templates/Kept.json", R"({"LayerTestView": {"caching": true}})"},
                     {"templates/Bare.json", R"({"Canvas": {}})"}}) {
    Addressable::AssetLoaderService::CollectedAddressableGroupSimpleName(false);
    LayerTestView::tell = [this](const std::string& what) { Note(what); };
    layer = Scene::Create("Popups")->Add<PopupLayer>();
  }
  // The id is always "1", so "Shop" has the screen id "Shop_1", and two requests with the same
  // name refer to the same screen. By default, a request waits in the queue until the layer is
  // free.
  static AUILayer::Request Ask(const std::string& name, UIPriority priority = UIPriority::Enqueue,
                               UIVisibleType visible = UIVisibleType::Exclude) {
    return std::make_shared<UIDataBase>(
        UIDataBase{.AssetId = name, .UniqueId = "1", .Prio = priority, .VisibleType = visible});
  }
  /// Returns the names of the open views, the lowest first. Names of covered views are in brackets.
  std::vector<std::string> Views() const {
    std::vector<std::string> views;
    for (const Ref<AUIView>& view : layer->GetVisibleViews())
      views.push_back(view->IsVisible() ? view->data->AssetId : "(" + view->data->AssetId + ")");
    return views;
  }

  Ref<AUILayer> layer;
};

TEST_F(LayeredViewsTest, QueuedViewsOpenOneAfterAnother) {
  UIService::OnShowUIEvent->Add(
      this, [this](UILayerType type, AUIView& view) { Note(EnumText(type) + " has " + view.ToString()); });
  UIService::OnCloseUIEvent->Add(
      this, [this](UILayerType, const UIDataBase& data) { Note("closed " + data.ScreenId()); });
  UIService::OnAllUIClosed->Add(this, [this](UILayerType) { Note("all closed"); });
  // The last two requests are separate objects for the same screen, so the test can see which of
  // them is used.
  const AUILayer::Request shop = Ask("Shop"), mail = Ask("Mail"), newerMail = Ask("Mail");
  layer->Open(shop);
  layer->Open(mail);
  layer->Open(newerMail);
  EXPECT_EQ(newerMail->State, UIState::Scheduled);
  // Only "Shop" is loaded. The queued requests don't load anything before their turn.
  EXPECT_THAT(Happened(), ElementsAre("load Shop_1"));
  EXPECT_FALSE(layer->GetVisibleView("Shop_1")->IsVisible())
      << "The view must only become visible in the next frame.";
  Frame();
  EXPECT_THAT(Happened(), ElementsAre("show Shop_1", "Popup has Shop_1"));

  // `ClosePanel` closes the view and lets its layer show the next one.
  dynamic_cast<UIPanelBase&>(*layer->GetVisibleView("Shop_1")).ClosePanel();
  EXPECT_EQ(shop->State, UIState::Closed);
  EXPECT_EQ(mail->State, UIState::Scheduled) << "The newer request must be shown instead of this one.";
  EXPECT_EQ(newerMail->State, UIState::Visible);
  // The next view already loads before the closing of "Shop" is announced. "Shop" itself is
  // unloaded only in the following frame, after "Mail" is shown.
  EXPECT_THAT(Happened(), ElementsAre("hide Shop_1", "load Mail_1", "closed Shop_1"));
  Frame();
  EXPECT_THAT(Happened(), ElementsAre("show Mail_1", "Popup has Mail_1", "unload Shop_1"));
  // `UIService` finds the layer by its type and passes the request on. The final event follows
  // only now, as no view is open or queued any more.
  UIService::Close(UILayerType::Popup, newerMail);
  EXPECT_THAT(Happened(), ElementsAre("hide Mail_1", "closed Mail_1", "all closed"));
  Run(1.2f);
  EXPECT_EQ(layer->GetNode().ChildCount(), 0u) << "Closed views must be removed after a second.";
}

TEST_F(LayeredViewsTest, StackDecidesWhichViewsAreVisible) {
  // `Foreground` skips the queue, so these views open on top of each other. "Mail" covers "Shop",
  // while "Kept" with `Stand` leaves "Mail" visible. The second request for "Mail" adds no second
  // view.
  layer->Open(Ask("Shop", UIPriority::Foreground, UIVisibleType::Attach));
  layer->Open(Ask("Mail", UIPriority::Foreground, UIVisibleType::Exclude));
  layer->Open(Ask("Mail", UIPriority::Foreground));
  layer->Open(Ask("Kept", UIPriority::Foreground, UIVisibleType::Stand));
  Frame();
  EXPECT_THAT(Views(), ElementsAre("(Shop)", "Mail", "Kept"));
  layer->Close(Ask("Mail"));
  // Closing "Mail" uncovers "Shop" at once, without another frame.
  EXPECT_THAT(Views(), ElementsAre("Shop", "Kept"));
  // "Kept" must remain the last child, even though "Shop" has become visible again below it.
  EXPECT_EQ(layer->GetNode().Child(layer->GetNode().ChildCount() - 1)->Name(), "Kept(Clone)");
}

TEST_F(LayeredViewsTest, FailingViewDoesntBlockTheOthers) {
  LayerTestView::tell = [this](const std::string& what) {
    Note(what);
    // Loading still works for "Shop", but showing, hiding and unloading it throw. The layer has to
    // log each error and go on.
    if (what.ends_with("Shop_1") && !what.starts_with("load")) throw UsageError("broken");
  };
  layer->Open(Ask("Shop", UIPriority::Foreground));
  layer->Open(Ask("Mail", UIPriority::Foreground));
  ExpectError("Showing Shop_1");
  Frame();
  // This request is queued, so "Kept" only loads after both open views are closed.
  layer->Open(Ask("Kept"));
  ExpectError("Hiding Shop_1");
  layer->Close(Ask("Shop"));
  layer->Close(Ask("Mail"));
  ExpectError("Unloading Shop_1");
  Run(1.2f);
  EXPECT_THAT(Happened(),
              ElementsAre("load Shop_1", "load Mail_1", "show Shop_1", "show Mail_1", "hide Shop_1",
                          "hide Mail_1", "load Kept_1", "show Kept_1", "unload Shop_1", "unload Mail_1"));
  // Only "Kept" is left. "Shop" was removed too, although its `Unload` threw.
  EXPECT_EQ(layer->GetNode().ChildCount(), 1u);
}

TEST_F(LayeredViewsTest, ClosedViewIsReusedForTheNextRequest) {
  layer->Open(Ask("Kept"));
  const Ref<AUIView> view = layer->GetVisibleView("Kept_1");
  // A view that is closed before its first frame is never shown.
  layer->Close(Ask("Kept"));
  Frame();
  EXPECT_THAT(Happened(), ElementsAre("load Kept_1", "hide Kept_1"));
  EXPECT_FALSE(view->IsVisible());
  layer->Open(Ask("Kept"));
  Frame();
  EXPECT_EQ(layer->GetVisibleView("Kept_1"), view);
  // There is no second "load", because the template sets `caching` and the same view object is
  // taken again.
  EXPECT_THAT(Happened(), ElementsAre("show Kept_1"));
}

TEST_F(LayeredViewsTest, ViewClosedWhileAnotherShowsNeverShows) {
  // The handler runs while the layer is going through the views that are due in this frame. "Kept"
  // is one of them and must be skipped after it is closed here.
  layer->OnShowUIEvent.Add(this, [this](AUIView&) { layer->Close(Ask("Kept")); });
  layer->Open(Ask("Mail", UIPriority::Foreground, UIVisibleType::Attach));
  layer->Open(Ask("Kept", UIPriority::Foreground, UIVisibleType::Attach));
  const Ref<AUIView> kept = layer->GetVisibleView("Kept_1");
  Frame();
  EXPECT_THAT(Happened(), ElementsAre("load Mail_1", "load Kept_1", "show Mail_1", "hide Kept_1"));
  EXPECT_FALSE(kept->IsVisible());
}

TEST_F(LayeredViewsTest, UnusableOrClosedRequestsAreRejected) {
  // Opens a request and notes the reason if it is rejected.
  const auto why = [this](const AUILayer::Request& data) {
    layer->OpenView(data)->Then(nullptr, [this](const Error& error) { Note(error.Message()); });
  };
  const AUILayer::Request mail = Ask("Mail");
  // Loading now takes a few frames instead of finishing within the call.
  mail->async = true;
  layer->Open(mail);
  Frame();
  Frame();
  EXPECT_THAT(Views(), ElementsAre("Mail"));
  // Discards the notes so far, so that the next check sees only the rejection.
  Happened();
  why(mail);
  Run(0.1f);
  EXPECT_THAT(Happened(), ElementsAre(" or loading this.visibleViews existed!"));
  const AUILayer::Request shop = Ask("Shop", UIPriority::Foreground);
  shop->async = true;
  layer->Open(shop);
  // "Shop" is closed while its template is still loading. Opening the same request again is then
  // rejected, and no view may appear later.
  layer->Close(shop);
  why(shop);
  Run(0.1f);
  EXPECT_THAT(Happened(),
              ElementsAre("result.State == Statuses.Rejected || data.UIState == Statuses.Closed"));
  EXPECT_THAT(Views(), ElementsAre("Mail"));

  // "Bare" is an asset without a view, and "Nowhere" doesn't exist. Both are rejected with the
  // same message, and at once, because these requests aren't asynchronous.
  why(Ask("Bare"));
  why(Ask("Nowhere"));
  EXPECT_THAT(Happened(), ElementsAre("[AUILayer]The loaded asset 'Bare' doesn't have on it.",
                                      "[AUILayer]The loaded asset 'Nowhere' doesn't have on it."));
  Frame();
  EXPECT_EQ(layer->GetNode().ChildCount(), 1u) << "Views of rejected requests were not removed.";
}

TEST_F(LayeredViewsTest, PausedLayerHoldsRequestsBack) {
  const AUILayer::Request mail = Ask("Mail", UIPriority::Foreground);
  // Only requests with this flag are held back by a pause. "Shop" doesn't set it and opens in
  // spite of the pause.
  mail->obeyAllocation = true;
  layer->SetPauseEnterScheduled(true);
  layer->Open(mail);
  EXPECT_TRUE(layer->IsVisualEmpty());
  layer->Open(Ask("Shop"));
  // A new request object is enough for the question, since the comparison goes by screen and not
  // by address.
  EXPECT_TRUE(layer->IsVisual(*Ask("Shop")));
  // After the layer is cleared, "Mail" is requested again and held back until the pause ends.
  layer->Clear();
  layer->Open(mail);
  layer->SetPauseEnterScheduled(false);
  EXPECT_TRUE(layer->IsVisual(*mail));
}

TEST_F(LayeredViewsTest, LayerRegistersItselfAndLetsTouchesThroughWhileEmpty) {
  EXPECT_EQ(layer->ToString(), "PopupPanelLayer");
  // An empty layer must not swallow touches. It blocks them while a view is visible, and stops
  // again when its views are hidden as a whole.
  EXPECT_FALSE(layer->CanvasGroup().BlocksHits());
  layer->Open(Ask("Mail"));
  Frame();
  EXPECT_TRUE(layer->CanvasGroup().BlocksHits());
  layer->SetViewVisibility(false);
  EXPECT_FALSE(layer->CanvasGroup().BlocksHits());

  const Ref<SceneObject> object = Scene::Create("Top");
  // The canvas and its scaler come first, because the layer adjusts the scaler and remembers the
  // sorting order 7 when it is added. The reset below therefore goes from 9 back to 7.
  object->Add<Canvas>()->SetSortingOrder(7);
  object->Add<CanvasScaler>()->matchWidthOrHeight = 1;
  const Ref<AUILayer> top = object->Add<TopLayer>();
  EXPECT_EQ(object->Get<CanvasScaler>()->matchWidthOrHeight, 0)
      << "The canvas must match the width of the upright screen.";
  top->SetCanvasSortOrder(9);
  top->ResetCanvasSortOrder();
  EXPECT_EQ(top->GetCanvasSortOrder(), 7);

  // A second layer of the same type must not replace the registered one, nor unregister it when it
  // is destroyed.
  Scene::Create("Second")->Add<TopLayer>()->Object().DestroyNow();
  EXPECT_EQ(UIService::GetUILayer(UILayerType::Top), top);
  object->DestroyNow();
  EXPECT_FALSE(UIService::GetUILayer(UILayerType::Top));
}

}  // namespace
}  // namespace tansy::Osprey::UI2
