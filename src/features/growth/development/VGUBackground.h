// What lies behind the pages of the growth screen: the sky with its lights, and the isle with the servant.
#pragma once

#include <vector>

#include "engine/ui/UiTween.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
struct TypeCsvServant;
}

namespace Tolvane::Mirel::View::Panel {

class ServantGiftCloth;
class UIPanelSingleContainer;

// A light that glimmers in the sky. After drifting out at the left, it comes back from the right.
class VGUBgBox : public engine::Component {
 public:
  void Play();  // drifts away, unless it is on its way
  void MoveTo(Vec3 start, Vec3 end);
  void LightFlash();
  void SetColor(Color from, Color to);

  Ref<engine::TweenAlpha> lightTweenAlpha;
  Ref<engine::TweenColor> lightTweenColor;
  Ref<engine::TweenPosition> tweenPosition;
  Ref<engine::Widget> widget;
  Vec3 positionTemp{};  // where it rests

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<VGUBgBox>& type);
};

class VGUBgBoxContainer : public engine::Component {
 public:
  void Play();
  static void Describe(engine::TypeInfo<VGUBgBoxContainer>& type);

 private:
  std::vector<Ref<VGUBgBox>> bgBoxArray_;  // found on first use
};

class VGUBgContainer : public UIPanelSingle {
 public:
  static inline Ref<VGUBgContainer> current;

  void OpenChild(const std::string& childName);  // makes room for that part of the growth screen
  void UpdatePanel() override;

  Ref<VGUBgBoxContainer> bgBoxContainer;
  Ref<UIPanelSingleContainer> watchmenPhotoContainer;
  Ref<engine::TweenPosition> stand;  // of the isle with all that stands on it; ends where the main part has it
  Ref<ServantGiftCloth> servantGiftCloth;
  Color besideParts{0.26f, 0.26f, 0.26f, 1};  // tints the servant while another part than the main one is open
  const TypeCsvServant* servantTableData = nullptr;
  int64_t servantCardID = 0;
  std::string childName;  // the part that is open

  void Awake() override;
  static void Describe(engine::TypeInfo<VGUBgContainer>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
