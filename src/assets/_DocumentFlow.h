// Shows the publisher's picture at the start of the Japanese and Korean editions.
#pragma once

namespace engine {
class TextureWidget;
}

namespace Tolvane {

class _DocumentFlow : public engine::Component {
 public:
  static void AllFinished();  // the player has seen and accepted all there is: the start goes on

  static constexpr const char* OPEN_ONCE_KEY = "brevandor.game.openonce.3";  // the setting that remembers it

  Ref<engine::TextureWidget> KRLanuch, JPLanuch;

  void Awake() override;
  void Start() override;
  static void Describe(engine::TypeInfo<_DocumentFlow>& type);

 private:
  void OnLaunchOver();
};

}  // namespace Tolvane
