// Shows the publisher's launch image in the Japanese and Korean editions.
#pragma once

namespace Tolvane {

class _DocumentFlow : public engine::Component {
 public:
  static void AllFinished();  // continues the start; the Japanese notice was accepted or is not needed

  static constexpr const char* OPEN_ONCE_KEY = "brevandor.game.openonce.3";  // the setting that records it

  Ref<engine::TextureWidget> KRLanuch, JPLanuch;

  void Awake() override;
  void Start() override;
  static void Describe(engine::TypeInfo<_DocumentFlow>& type);

 private:
  void OnLaunchOver();
};

}  // namespace Tolvane
