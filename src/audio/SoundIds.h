// Ids in the Sound table of the sounds that the code plays.
#pragma once

#include <array>
#include <cstdint>

namespace Tolvane::Mirel::Core::Manager::Audio {

struct SoundIds {
  static constexpr int64_t RES_ID_S_GOLD = 99170100175;
  static constexpr int64_t COMMON_CLICK_SOUNDEFF = 99120100255;
  static constexpr int64_t COMMON_RETURN_SOUNDEFF = 99120100256;
  static constexpr int64_t RELEASE_SKILL_SOUNDEFF = 99120100257;
  static constexpr int64_t UI_SNDEFF_WINDOW = 99120100353;
  static constexpr int64_t UI_SNDEFF_CANCEL = 99120100356;
  static constexpr int64_t UI_SNDEFF_CLICK = 99120100359;
  static constexpr int64_t UI_SNDEFF_CONFIRM = 99120100360;
  static constexpr int64_t UI_SNDEFF_EQUIP = 99120100362;
  static constexpr int64_t UI_SNDEFF_ERROR = 99120100363;
  static constexpr int64_t UI_SNDEFF_EXP = 99120100364;
  static constexpr int64_t UI_SNDEFF_GETNEW = 99120100365;
  static constexpr int64_t UI_SNDEFF_MAIL = 99120100367;
  static constexpr int64_t UI_SNDEFF_PAUSE = 99120100369;
  static constexpr int64_t UI_SNDEFF_RESUME = 99120100371;
  static constexpr int64_t UI_SNDEFF_SELL = 99120100374;
  static constexpr int64_t UI_SNDEFF_ENTERMAP = 99120100375;
  static constexpr int64_t UI_SNDEFF_SUMMON_CHAR = 99120100378;
  static constexpr int64_t UI_SNDEFF_SUMMON_CHAR_PICTURE = 99120100379;
  static constexpr int64_t UI_SNDEFF_SUMMON_GET = 99120100380;
  static constexpr int64_t UI_SNDEFF_SUMMON_HIGH = 99120100381;
  static constexpr int64_t UI_SNDEFF_SUMMON_LOW = 99120100382;
  static constexpr int64_t UI_SNDEFF_TAG = 99120100383;
  static constexpr int64_t UI_SNDEFF_DRAWCARD = 99120100386;
  static constexpr int64_t UI_SNDEFF_LEVEL_PROMOTED = 99120100387;
  static constexpr int64_t UI_SNDEFF_SEPHIROT_FUSION = 99120100388;
  static constexpr int64_t UI_SNDEFF_WEAPON_REFINE_ATKUP = 99120100390;
  static constexpr int64_t UI_SNDEFF_WEAPON_REFINE_UNLOCK = 99120100391;
  static constexpr int64_t UI_SNDEFF_WEAPON_SWITCH = 99120100392;
  static constexpr int64_t UI_SNDEFF_BATTLE_CLEAR = 99120100393;
  static constexpr int64_t UI_SNDEFF_ITEMDLG_CLOSE = 99120100394;
  static constexpr int64_t UI_SNDEFF_ITEMDLG_OPEN = 99120100395;
  static constexpr int64_t UI_SNDEFF_WEAPON_AWAKEN_A = 99120100396;
  static constexpr int64_t UI_SNDEFF_WEAPON_AWAKEN_B = 99120100397;
  static constexpr int64_t UI_SNDEFF_WEAPON_AWAKEN_C = 99120100398;
  static constexpr int64_t UI_SNDEFF_NEW_10DRAW = 99120100440;
  static constexpr int64_t UI_SNDEFF_NEW_ITEMSCOUNT = 99120100441;
  static constexpr int64_t UI_SNDEFF_NEW_ROTATECRYSTAL_BIG = 99120100442;
  static constexpr int64_t UI_SNDEFF_NEW_ROTATECRYSTAL_SMALL = 99120100443;
  static constexpr int64_t UI_SNDEFF_NEW_SINGLECOUNT = 99120100444;
  static constexpr int64_t UI_SNDEFF_NEW_SINGLEDRAW = 99120100445;
  static constexpr int64_t UI_SNDEFF_NEW_STARCLICK = 99120100446;
  static constexpr int64_t UI_SNDEFF_NEW_ZOOMOUT = 99120100447;
  static constexpr int64_t UI_SNDEFF_SCREEN_CLICK = 99120100647;
  static constexpr int64_t UI_SNDEFF_EXP_ADD = 99120100648;
  static constexpr int64_t UI_SNDEFF_GET_ITEM = 99120100649;
  static constexpr int64_t UI_SNDEFF_NUMBER_ADD = 99120100650;
  static constexpr int64_t UI_SNDEFF_VIREEN_LVUP = 99120100651;

  // Music
  static constexpr int64_t RES_ID_MAIN_UI_BGM = 99120110001;
  static constexpr int64_t RES_ID_SHOP_BGM = 99120110002;
  static constexpr int64_t RES_ID_DRAW_BGM = 99120110003;
  static constexpr int64_t RES_ID_PLAYMODE_ABNORMAL_BGM = 99120110004;
  static constexpr int64_t RES_ID_PLAYMODE_NORMAL_BGM = 99120110005;
  static constexpr int64_t RES_ID_PLAYMODE_MAZE_BGM = 99120110006;
  static constexpr std::array<int64_t, 8> RES_ID_FIGHT_BGM = {99120110007, 99120110008, 99120100253, 99120110009,
                                                              99120110010, 99120110011, 99120100251, 99120100252};
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
