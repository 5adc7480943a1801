// Measures how long it takes to copy a template of 31 nodes, compared with plain C++ objects of the same
// shape.
#include <memory>
#include <string>
#include <vector>

#include "Compare.h"
#include "base/Json.h"
#include "engine/assets/Template.h"
#include "engine/core/Engine.h"

namespace tansy {
namespace {

// Two benchmarks time the making of 1000 equal trees: one allocates plain structs, the other
// copies a scene object built once from JSON. Both free their trees while the clock is paused.
// `Rows` shapes both, but the two children of a template row are written out in the JSON, so a
// change of `PartsOfARow` must be repeated there.
constexpr int Instances = 1000, Rows = 10, PartsOfARow = 2;

void BareObjects(benchmark::State& state) {
  struct Part {
    virtual ~Part() = default;
    std::shared_ptr<int> picture;
    std::string text = "a text of a row";
    float numbers[40] = {};
  };
  struct Object {
    std::string name;
    float place[24] = {};
    std::vector<std::unique_ptr<Part>> parts;
    std::vector<std::unique_ptr<Object>> children;
  };
  // A lambda can't name itself, so it gets itself as `self`. `make(make, 10, 2)` gives the root 10
  // children, each of these 2, and those none: 1 + 10 + 20 = 31 objects.
  const auto make = [](auto& self, int children, int grandchildren) -> std::unique_ptr<Object> {
    auto object = std::make_unique<Object>();
    object->name = "an object's name";
    object->parts.push_back(std::make_unique<Part>());
    for (int i = 0; i < children; ++i) object->children.push_back(self(self, grandchildren, 0));
    return object;
  };
  for (auto _ : state) {
    std::vector<std::unique_ptr<Object>> made;
    for (int i = 0; i < Instances; ++i) made.push_back(make(make, Rows, PartsOfARow));
    // Clearing the vector here keeps its destructor, which runs with the clock on, from freeing
    // the trees.
    state.PauseTiming();
    made.clear();
    state.ResumeTiming();
  }
}

void TemplateInstances(benchmark::State& state) {
  Engine::Start({});
  Json rows;
  for (int i = 0; i < Rows; ++i)
    rows.Set("Row" + std::to_string(i), Json::Parse(R"({"size": [800, 100], "Image": {"color": "#ffeecc"},
        "children": {"Icon": {"size": 80, "Image": {}}, "Label": {"at": "stretch", "Text": "Row"}}})"));
  const Ref<SceneObject> source =
      Template::Build("Panel", Json::Object{{"CanvasGroup", {}}, {"children", rows}}, "bench");
  for (auto _ : state) {
    std::vector<Ref<SceneObject>> made;
    for (int i = 0; i < Instances; ++i) made.push_back(source->Copy("Panel", nullptr));
    state.PauseTiming();
    for (const Ref<SceneObject>& object : made) object->DestroyNow();
    Engine::Step(0);
    state.ResumeTiming();
  }
  Engine::Quit();
}

BENCHMARK(BareObjects)->Unit(benchmark::kMillisecond);
BENCHMARK(TemplateInstances)->Unit(benchmark::kMillisecond);
COMPARE(TemplateInstances, BareObjects);

}  // namespace
}  // namespace tansy
