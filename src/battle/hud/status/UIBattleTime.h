// The clock at the top of the battle screen with the zone line and the pause button, and the smaller zone counter.
#pragma once

#include <array>

#include "battle/hud/HudWindow.h"

namespace Tolvane {

class UIBattleTime : public HudWindow {
 public:
  void show() override;  // both slide
  void hide() override;
  void pause();

  // Between zones the line keeps its text once it has one. A restart clears this.
  bool isInit = false;

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UIBattleTime>& type);

 private:
  using Digits = std::array<Ref<engine::Sprite>, 2>;

  void initView();
  void eventTime();
  void eventWave();
  void ShowInfinity();

  Digits s_, m_;
  Ref<engine::Label> labelWave_;
  std::string zoneCaption_;
  bool isInfinite_ = false;
};

class UIBattleWave : public HudWindow {
 public:
  static std::string dataFormat();

  bool isInit = false;  // as for UIBattleTime

  void Start() override;
  void Update() override;

 private:
  Ref<engine::Label> label_;
};

}  // namespace Tolvane
