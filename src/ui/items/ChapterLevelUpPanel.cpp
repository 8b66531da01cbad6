#include "ui/items/ChapterLevelUpPanel.h"

#include "audio/AudioManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvConstant.h"
#include "engine/ui/Label.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/SceneDecor.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Core::Manager::Audio::AudioManager;

namespace {

constexpr const char* kCloseButton = "Button_Close";
constexpr const char* kDigits = "Upgrade_Num_";
constexpr int64_t kOpenSound = 99120100387;
constexpr int64_t kUnlockSound = 99120100391;
constexpr float kBlockSeconds = 1;
constexpr int kEffectOrder = 10;

struct Opening {
  const char* level;  // a constant with the level at which it opens
  const char* text;   // and one with the text that names it
};
constexpr Opening kOpenings[] = {{"METHOD_OPEN_LEVEL_BUDOKAN", "METHOD_OPEN_TEXT_BUDOKAN"},
                                 {"METHOD_OPEN_LEVEL_VIREEN_TRIAL", "METHOD_OPEN_TEXT_VIREEN_TRIAL"},
                                 {"CORE_INSTANCE_MIN_LEVEL", "METHOD_OPEN_TEXT_BARRIER_MAZE"},
                                 {"METHOD_OPEN_LEVEL_CHAPTER2", "METHOD_OPEN_TEXT_CHAPTER2"},
                                 {"METHOD_OPEN_LEVEL_CHAPTER3", "METHOD_OPEN_TEXT_CHAPTER3"},
                                 {"METHOD_OPEN_LEVEL_CHAPTER4", "METHOD_OPEN_TEXT_CHAPTER4"},
                                 {"METHOD_OPEN_LEVEL_CHAPTER5", "METHOD_OPEN_TEXT_CHAPTER5"},
                                 {"METHOD_OPEN_LEVEL_CHAPTER6", "METHOD_OPEN_TEXT_CHAPTER6"},
                                 {"METHOD_OPEN_LEVEL_CHAPTER7", "METHOD_OPEN_TEXT_CHAPTER7"},
                                 {"METHOD_OPEN_LEVEL_CHAPTER8", "METHOD_OPEN_TEXT_CHAPTER8"}};

const TypeCsvConstant* OpeningTextAt(int level) {
  for (const Opening& opening : kOpenings) {
    const TypeCsvConstant* opensAt = GameTables().GetConstant(opening.level);
    if (opensAt && opensAt->value3 == level) return GameTables().GetConstant(opening.text);
  }
  return nullptr;
}

std::string StaminaCapAt(int level) {
  const TypeCsvCharacterLevelInfo* row = GameTables().GetCharacterLevelInfo(level);
  return row ? std::to_string(row->stamina_cap) : "";
}

}  // namespace

Ref<ChapterLevelUpPanel> ChapterLevelUpPanel::GetInstance() {
  return SharedPopup(current, "UI/Prefab/ChapterLevelUpPanel", AssetsType::Temp_ChapterLevelUpPanel);
}

void ChapterLevelUpPanel::Awake() {
  UIPanelSingle::Awake();
  closeButton->onClick.Add({this, &ChapterLevelUpPanel::Close});
  if (!effSource) return;
  eff_ = engine::AddChild(Owner(), effSource);
  SortParticles(eff_, kEffectOrder);
}

void ChapterLevelUpPanel::OnDestroy() {
  UIPanelSingle::OnDestroy();
  AssetsManager::UnloadType(AssetsType::Temp_ChapterLevelUpPanel);
}

void ChapterLevelUpPanel::OpenPanel(int prevLevel, int level, int prevVit, int vit, Closed ClickEvent) {
  prevLevel_ = prevLevel;
  level_ = level;
  prevVit_ = prevVit;
  vit_ = vit;
  clickEvent_ = std::move(ClickEvent);
  OpenPanel(nullptr);
  Hide(eff_);
  Show(eff_);
}

void ChapterLevelUpPanel::OpenPanel(UIDataPtr data) {
  UITool::DisabledInput(kBlockSeconds);
  UIPanelSingle::OpenPanel(std::move(data));
  AudioManager::PlaySound(kOpenSound);
  vitLabel->SetText(std::to_string(vit_));
  vitPrevLabel->SetText(std::to_string(prevVit_));
  vitLimitLabel->SetText(StaminaCapAt(level_));
  vitLimitPrevLabel->SetText(StaminaCapAt(prevLevel_));
  UITool::Label2ImageLabel(currentContainer, level_, kDigits);
  UITool::Label2ImageLabel(prevContainer, prevLevel_, kDigits);
  GetText();
}

// Names only what opens at the new level itself.
void ChapterLevelUpPanel::GetText() {
  const TypeCsvConstant* text = OpeningTextAt(level_);
  Show(unlockPlayMode, text != nullptr);
  if (text) unlockPlayModeLabel->SetText(GameTables().GetNameStatic("解锁：") + GameTables().GetName(text->value2));
}

void ChapterLevelUpPanel::OnButtonClick(Ref<SceneObject> object) {
  if (object->Name() != kCloseButton || !isOpen) return;
  ClosePanel({});
  std::exchange(clickEvent_, {})(this);
}

void ChapterLevelUpPanel::Close() { OnButtonClick(closeButton->Owner()); }

void ChapterLevelUpPanel::PlayUnlokSound() {
  if (IsShown(unlockPlayMode)) AudioManager::PlaySound(kUnlockSound);
}

void ChapterLevelUpPanel::Describe(engine::TypeInfo<ChapterLevelUpPanel>& type) {
  FIELDS(currentContainer, prevContainer, vitLabel, vitPrevLabel, vitLimitLabel, vitLimitPrevLabel, unlockPlayMode,
         unlockPlayModeLabel, closeButton);
  OPTIONALS(effSource);
  METHODS(PlayUnlokSound);
}

}  // namespace Tolvane::Mirel::View::Panel
