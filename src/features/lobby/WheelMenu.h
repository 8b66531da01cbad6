// The older main menu: seven buttons on an arc that turns like a wheel.
#pragma once

#include <array>
#include <vector>

#include "ui/widgets/touch/GridBaseOnOffset.h"

namespace Tolvane {

class MainBtn;

// Templates write "Tolvane.Grid"; a plain "Grid" is the engine's. Its offset is an angle, in radians.
class Grid : public GridBaseOnOffset {
 public:
  static constexpr float nPANEL_RADIUS = 850;
  static constexpr float nCENTER_X = 770;
  static constexpr float nBUTTON_RADIUS = 0.18151423f;  // the angle between two buttons

  static constexpr const char* FRAGMENT = "main_btn_fragment";
  static constexpr const char* SOULS = "main_btn_souls";
  static constexpr const char* SOCIAL = "main_btn_social";
  static constexpr const char* SHOP = "main_btn_shop";
  static constexpr const char* LOTTERY = "main_btn_lottery";
  static constexpr const char* INSTANCE = "main_btn_instance";
  static constexpr const char* EQUIPMENT = "main_btn_equipment";
  static constexpr const char* MENU = "main_btn_menu";
  static constexpr const char* EXIT = "main_btn_exit";
  static constexpr std::array btnNames{LOTTERY, SOULS, EQUIPMENT, SHOP, SOCIAL, MENU, EXIT};

  void createBtn(int index);
  void btnClicked(Ref<SceneObject> go);  // turns the wheel to that button
  void autoMoveComplete();               // quits the program if the exit button is in front

  // The angle and the size of a button at this distance from the offset
  static float getCurrRad(float rad);
  static float getCurrScale(float rad);

  float spacing() const override { return nBUTTON_RADIUS; }
  void move(Vec3 vec) override;
  void refreshChildAt(int index) override;

  void Awake() override;
  void Start() override;

 private:
  std::vector<Ref<MainBtn>> btnList_;
};

}  // namespace Tolvane
