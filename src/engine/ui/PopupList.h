#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Value.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/EventList.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class Label;

// A drop-down list that opens below its object on a click, or above it, in as many columns as it takes. Only one is
// open at a time.
class PopupList : public Component, public UiHandler {
 public:
  void Add(std::string_view text, engine::Value data = {});
  void Clear();
  const std::vector<std::string>& Items() const { return items_; }

  const std::string& Value() const { return value_; }  // the chosen text
  void SetValue(std::string_view value);
  int Chosen() const;          // the place of its item; -1 for a text that is none
  void Choose(int item);       // of several with one text, too. As a click, it notifies even if it was chosen before.
  engine::Value Data() const;  // what was added with it

  Ref<Label> label;                                                                    // shows the chosen text
  Color background{0.13f, 0.14f, 0.18f, 0.97f}, highlight{0.25f, 0.33f, 0.5f, 0.97f};  // of the open list's lines
  int inset = 8;                                                                       // units around their texts
  Ref<SceneObject> frame;  // a widget's template, drawn around the open list; may be absent

  void Show();
  static bool Close();  // Returns false if no list is open.
  EventList onChange;
  static Ref<PopupList> Current();

  void OnClick() override;
  void Awake() override;
  void Update() override;
  void OnDisable() override;
  static void Describe(TypeInfo<PopupList>& type);

 private:
  void TakeValue(std::string_view value);  // For templates: before Awake it notifies nobody.
  void ClickLine(int item);
  void Changed();
  void AddFrame(Ref<SceneObject> list, int width, int height);
  void AddLine(Ref<SceneObject> list, int item, Vec2 place, int width, int height);

  std::vector<std::string> items_;
  std::vector<engine::Value> data_;
  std::string value_;
  int chosen_ = -1;  // of several equal texts
  bool awake_ = false;
};

}  // namespace engine
