// Screens are built up and torn down in any order, also from inside their own handlers.
#include "UiStage.h"
#include "engine/base/Random.h"
#include "engine/render/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiDrawList.h"
#include "support/TestLog.h"

namespace engine {
namespace {

class UiChaosTest : public UiStage {
 protected:
  Ref<SceneObject> Any() {
    std::erase_if(objects_, [](const Ref<SceneObject>& each) { return !each; });
    return objects_.empty() ? Add(root_) : objects_[random_.Int(0, static_cast<int>(objects_.size()))];
  }
  Vec2 AnyPlace() { return {random_.Int(-60, 60), random_.Int(-60, 60)}; }

  Ref<SceneObject> Add(Ref<SceneObject> parent) {
    Ref<SceneObject> object = objects_.emplace_back(Place(parent, AnyPlace()));
    if (random_.Int(0, 4) == 0) AddPanel(object);
    if (random_.Int(0, 5) == 0) return object;
    Ref<TextureWidget> picture = object->Add<TextureWidget>();
    picture->SetPicture(Texture::White());
    picture->SetResizeCollider(true);
    picture->OnVisible += [this](bool) { Sometimes(); };
    object->Add<BoxCollider>();
    object->Add<Button>()->onClick.Add([this] { Sometimes(); });
    object->Add<DragScrollView>();
    EventListener::Get(object)->onPress += [this](Ref<SceneObject>, bool) { Sometimes(); };
    return object;
  }
  void AddPanel(Ref<SceneObject> object) {
    Ref<Panel> panel = object->GetOrAdd<Panel>();
    panel->SetDepth(random_.Int(0, 3));
    if (random_.Int(0, 2) == 0) return;
    panel->SetClipMode(Clipping::Soft);
    panel->SetBaseRegion({0, 0, 300, 300});
    object->GetOrAdd<ScrollView>();
  }

  void Sometimes() {
    if (!calm_ && random_.Int(0, 4) == 0) Change();
  }
  void Change() {
    Ref<SceneObject> object = Any(), other = Any();
    auto rects = object->GetAll<UiRect>();
    Ref<UiRect> rect = rects.empty() ? nullptr : rects[random_.Int(0, static_cast<int>(rects.size()))];
    switch (random_.Int(0, 14)) {
      case 0:
        return object->SetActive(!object->ActiveSelf());
      case 1:
        return random_.Int(0, 2) ? Destroy(object) : DestroyNow(object);
      case 2:
        return random_.Int(0, 2) ? Destroy(rect) : DestroyNow(rect);
      case 3:
        if (rect) rect->SetEnabled(!rect->Enabled());
        return;
      case 4:
        if (rect) rect->leftAnchor = {other, 0, 0};
        return;
      case 5:
        for (auto above = other; above; above = above->Parent()) {
          if (above == object) return object->SetParent(root_, false);
        }
        return object->SetParent(other, false);
      case 6:
        return AddPanel(object);
      case 7:
        return object->SetActive(true);
      case 8:
        return void(Add(root_));
      default:
        if (objects_.size() < 40) Add(object);
    }
  }

  Random random_{1};
  bool calm_ = false;  // the handlers change nothing
  std::vector<Ref<SceneObject>> objects_;
};

TEST_F(UiChaosTest, WhatIsDrawnIsWhatStandsThere) {
  TestLog log;
  for (int frame = 0; frame < 3000; ++frame) {
    for (int i = random_.Int(0, 4); i > 0; --i) Change();
    Feed(static_cast<InputEvent::Kind>(random_.Int(0, 3)), AnyPlace());
    Step();
    if (frame % 20 != 0) continue;
    calm_ = true;
    Step(2);
    calm_ = false;

    size_t drawn = 0, visible = 0;
    for (const UiDrawPanel* panel : UiDrawList()) {
      for (const UiDrawCall& call : panel->calls) drawn += call.vertices.size() / 4;
    }
    for (const Ref<TextureWidget>& each : root_->GetAllInChildren<TextureWidget>(true)) {
      visible += each->IsVisible();
      bool takesPart = each->ActiveAndEnabled() && Panel::Of(each->Owner())->Enabled();
      ASSERT_EQ(each->FinalQueue() >= 0, takesPart) << "frame " << frame;
    }
    ASSERT_EQ(drawn, visible) << "frame " << frame;
    ASSERT_EQ(log.All(), "") << "frame " << frame;
  }
}

}  // namespace
}  // namespace engine
