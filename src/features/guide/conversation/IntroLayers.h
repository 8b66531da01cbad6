// What introduces a story: titles over a background, and a narrator.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Label.h"

namespace engine {
class Typewriter;
class UiTween;
}  // namespace engine

namespace Tolvane::Mirel::Guide::Content {

class BgIntroTextUI : public engine::Component {
 public:
  Ref<engine::Label> topWordLabel, bottomWordLabel;
  Ref<engine::Typewriter> writerEffTop, writerEffBottom;

  static void Describe(engine::TypeInfo<BgIntroTextUI>& type);
};

class BgIntroManager : public engine::Component {
 public:
  struct Title {
    std::string word;
    float offset_x = 0, offset_y = 0;
    Color col{1, 1, 1, 1};
    engine::Alignment align = engine::Alignment::Automatic;
    int fontSize = 0;
    engine::Side pivot = engine::Side::Center;
  };

  void Begin(float x, float y);
  void End();
  void Clear();
  void ShowTopTitle(const Title& title);
  void ShowBottomTitle(const Title& title);
  bool GetIsRunning() const { return Owner()->ActiveSelf(); }
  bool GetIsRunningAnim() const;
  void LetInstantFinish();

  Ref<BgIntroTextUI> textUI;

  static void Describe(engine::TypeInfo<BgIntroManager>& type);
};

class AsideIntroTextUI : public engine::Component {
 public:
  void Show(std::string icon, const std::string& word);  // an empty icon is the last speaker's
  void Clear();

  Ref<engine::Label> wordLabel;
  Ref<engine::Typewriter> writer;
  Ref<engine::TextureWidget> role;
  // A new speaker slides in.
  Ref<engine::UiTween> twaBgLeft, twsBGRight, twsBgLeft, twpHead, twpBGRight;

  void Awake() override;
  static void Describe(engine::TypeInfo<AsideIntroTextUI>& type);

 private:
  static constexpr const char* rolePath = "AsideRole/role_";
  std::string lastRole_;
};

class AsideIntroLayer : public engine::Component {
 public:
  void Begin();
  void End() { Owner()->SetActive(false); }
  void Speak(const std::string& icon, const std::string& word) { textUI->Show(icon, word); }
  bool GetIsRunningAnim() const;
  void LetInstantFinish();

  Ref<AsideIntroTextUI> textUI;

  static void Describe(engine::TypeInfo<AsideIntroLayer>& type);
};

}  // namespace Tolvane::Mirel::Guide::Content
