#include "assets/AssetsManager.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/hud/skills/UIBattleSkillViewSkill.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeRegistry.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/Stage.h"
#include "features/guide/hints/PicTextLayer.h"
#include "features/guide/hints/TeachingLayer.h"
#include "features/guide/lesson/GuideRound.h"
#include "features/guide/stage/FocusLayer.h"
#include "features/guide/tasks/GuideTasks.h"
#include "net/ProtocolManager.h"
#include "net/requests/StoryRequests.h"
#include "ui/framework/MngrUI.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/layout/UIFocusHelper.h"

namespace Tolvane::Mirel::Guide {
namespace {

using Content::PicTextLayer, Content::Stage;
using Data::NetIO::BuyStory, Data::NetIO::ProtocolManager;
using ExtraAction = GuideLessonExecutor::ExtraAction;

class FocusTrigger : public SentenceTask {
 public:
  int xOffset = 0, yOffset = 0;
  Stage::FocusStyle style = Stage::FocusStyle::Default;
  bool isUseInLottery = false;

  void OnExecute() override {
    const Ref<Stage> stage = Stage::GetInstance();
    stage->focusLayer->SetFocusOnLottery(isUseInLottery);
    stage->FocusTrigger(GuideRound::GetCurrTriggerObj(), Text(), style, xOffset, yOffset);
    EndAction(true);
  }
  static void Describe(engine::TypeInfo<FocusTrigger>& type) {
    type.Field("tip", &FocusTrigger::wordStr);
    FIELDS(xOffset, yOffset, style, isUseInLottery);
  }
};

// Monsters of the running battle. A fault is logged and passed over.

class MobTask : public InstantTask {
 public:
  std::string mobNameStr;

  void Run() final {
    if (!HeroEntity::instance || mobNameStr.empty()) {
      UtilLog::LogError("点击怪物指令 未正确配置");
      return LogEnemies();
    }
    for (const Ref<unit::MonsterEntity>& enemy : EntityPool::GetInstance().GetAllEnemies()) {
      if (enemy->Owner()->Name() == mobNameStr) return Use(enemy);
    }
    UtilLog::LogError("点击怪物指令 配置未正确生效");
  }
  static void Describe(engine::TypeInfo<MobTask>& type) { FIELDS(mobNameStr); }

 protected:
  virtual void Use(const Ref<unit::MonsterEntity>& monster) = 0;

 private:
  static void LogEnemies() {
    for (const Ref<unit::MonsterEntity>& enemy : EntityPool::GetInstance().GetAllEnemies())
      UtilLog::Log(enemy->Owner()->Name());
  }
};

// Lays a button over it.
class CreateMobBtnTrigger : public MobTask {
 public:
  static void Describe(engine::TypeInfo<CreateMobBtnTrigger>& type) {}

 protected:
  void Use(const Ref<unit::MonsterEntity>& monster) override {
    const Ref<Stage> stage = Stage::GetInstance();
    stage->ClearTemp();
    const Ref<SceneObject> button =
        AssetsManager::LoadAndInstantiate("UI/Prefab/Guide/MobBtnTrigger", AssetsManager::AssetsType::Guide);
    if (!button) return;
    button->SetParent(stage->tempLayerTrans, false);
    button->SetLocalScale(Vec3(1));
    const Vec3 pixel = MngrUI::cameraMain()->WorldToScreen(monster->Owner()->Position());
    button->SetLocalPosition(UIFocusHelper::GetUIRoot_localPosByScreenPos(pixel));
  }
};

// Sends the hero there, as if the player had tapped it.
class CreateMobTap : public MobTask {
 public:
  static void Describe(engine::TypeInfo<CreateMobTap>& type) {}

 protected:
  void Use(const Ref<unit::MonsterEntity>& monster) override { HeroEntity::instance->OnTapUnit(monster); }
};

// Hints and marks

class T_showPicText : public SentenceTask {
 public:
  std::string picName, arg;
  PicTextLayer::Style style = PicTextLayer::Style::Vertical;
  PicTextLayer::ArrowStyle arrowStyle = PicTextLayer::ArrowStyle::Right;
  PicTextLayer::ArrowPositionStyle arrowPositionStyle = PicTextLayer::ArrowPositionStyle::Anchor;
  engine::Side side = engine::Side::Center;
  Vec2 offset;
  float offsetArrow = 0;
  PicTextLayer::CloseStyle closeStyle = PicTextLayer::CloseStyle::Screen;
  PicTextLayer::ArrowCloseStyle arrowCloseStyle = PicTextLayer::ArrowCloseStyle::Screen;
  bool isLanguage = false;

  void OnExecute() override {
    PicTextLayer& layer = *Stage::GetInstance()->picTextLayer;
    bool stays;
    if (style == PicTextLayer::Style::Arrow) {
      layer.Show(Text(), offset.x, offset.y, arrowStyle, offsetArrow, arrowPositionStyle, arg, side, arrowCloseStyle);
      stays = arrowCloseStyle == PicTextLayer::ArrowCloseStyle::NoClose;
    } else {
      layer.Show(picName, Text(), style, offset.x, offset.y, closeStyle, isLanguage);
      stays = closeStyle == PicTextLayer::CloseStyle::NoClose;
    }
    if (stays) EndAction(true);
    hint_ = layer.Hint();
  }
  void OnUpdate() override {  // another task may hide or replace it
    const PicTextLayer& layer = *Stage::GetInstance()->picTextLayer;
    if (layer.isNext() || layer.Hint() != hint_) EndAction(true);
  }
  static void Describe(engine::TypeInfo<T_showPicText>& type) {
    type.Field("word", &T_showPicText::wordStr);
    FIELDS(picName, arg, style, arrowStyle, arrowPositionStyle, side, offset, offsetArrow, closeStyle, arrowCloseStyle,
           isLanguage);
  }

 private:
  int hint_ = 0;
};

class T_showWord : public SentenceTask {
 public:
  Vec2 offset;
  engine::Alignment align = engine::Alignment::Left;

  void OnExecute() override {
    if (GuideRound::GetCurrTriggerObj())
      Stage::GetInstance()->teachingLayer->ShowWord(Text(), GuideRound::GetCurrTriggerObjRelativeLocalPos(),
                                                    Vec3(offset, 0), align);
    else
      UtilLog::LogError("未拿到 trigger");
    EndAction(true);
  }
  static void Describe(engine::TypeInfo<T_showWord>& type) {
    type.Field("word", &T_showWord::wordStr);
    FIELDS(offset, align);
  }
};

// Locks or hides the battle's skill buttons: a number for each, such as "1,0,2".
class SetSkillIcon : public InstantTask {
 public:
  std::string settingStr;

  void Run() override {
    if (settingStr.empty()) return UtilLog::LogError("SetSkillIcon 引导任务 未配置");
    const Ref<UIBattleSkill> skills = UIBattleSkill::instance();
    if (!skills) return UtilLog::LogError("SetSkillIcon outside a battle");
    using enum UIBattleSkillViewSkill::UIBattleSkillBtnType;
    constexpr unsigned kStates[] = {isNull, isHide, isUnableWeapon, isUnableRelease, isUnableRelease | isUnableWeapon};
    const std::vector<std::string> pieces = engine::Text::Split(settingStr, ",");
    for (int i = 0; i < std::ssize(pieces); ++i) {
      const std::optional<int> state = engine::Text::ToInt(pieces[i]);
      if (!state) return UtilLog::LogError("SetSkillIcon 参数bug，e:" + pieces[i]);
      if (*state == 2) UtilLog::Log("set isUnableWeapon, but can skill");
      if (*state == 3) UtilLog::Log("set isUnableRelease, but can weapon");
      if (*state >= 0 && *state < std::ssize(kStates)) skills->SetSkillBtnType(i, kStates[*state]);
    }
  }
  static void Describe(engine::TypeInfo<SetSkillIcon>& type) { FIELDS(settingStr); }
};

// The end

// Opens the lesson's story for good, with its reward.
class FinishRelatedStory : public GuideTask {
 public:
  bool isFinish = false;  // only travels with the file

  void OnExecute() override {
    const GuideLessonTree& tree = *lessonTree();
    if (tree.IsRunningStoryMode()) return EndAction(true);
    if (!tree.HasStoryConversation()) {
      UtilLog::LogError("完成剧情的指令 无法找到关联剧情，recID：{}", tree.GetRecID());
      return EndAction(true);
    }
    const auto request = std::make_shared<BuyStory>(tree.storyID(), true, 0);
    request->DealBuyStoryResult +=
        [](int, const Data::Entity::LootObjects& reward) { ScreenTools::TakeReward(reward); };
    request->OnSuccessfulDelegate += {this, &FinishRelatedStory::OnStoryFinished};
    request->OnFailedDelegate += {this, [this](const std::string&) { EndAction(true); }};
    UtilLog::Log(" send BuyStory");
    ProtocolManager::GetInstance().SendNormalMassage(request);
  }
  static void Describe(engine::TypeInfo<FinishRelatedStory>& type) { FIELDS(isFinish); }

 private:
  void OnStoryFinished() {
    UtilLog::Log("Finished related story完毕，recID{} storyID:{}", lessonTree()->GetRecID(), lessonTree()->storyID());
    EndAction(true);
  }
};

class EndLesson : public GuideTask {
 public:
  ExtraAction actionType = ExtraAction::Empty;  // that follows, with its arguments
  std::string uiEventType;
  int64_t instanceID = 0;
  std::string settingStr;
  int back2UISceneID = 0;  // only travels with the file
  int recID = 0;

  void OnExecute() override { GuideLessonExecutor::GetInstance().EndAndClear(actionType, Arguments()); }
  static void Describe(engine::TypeInfo<EndLesson>& type) {
    FIELDS(actionType, uiEventType, instanceID, settingStr, back2UISceneID, recID);
  }

 private:
  GuideLessonExecutor::Args Arguments() const {
    switch (actionType) {
      case ExtraAction::FireGuideEvent:
        return {uiEventType};
      case ExtraAction::BeginGuideCombatBackGuide:
      case ExtraAction::BeginGuideCombatBackMain:
        return {std::to_string(instanceID), settingStr};
      case ExtraAction::StartTargetLesson:
        return {std::to_string(recID)};
      default:
        return {};
    }
  }
};

}  // namespace

void AddTriggerTasks(engine::TypeRegistry& types) {
  types.Add<MobTask>("Tolvane.Mirel.Guide.MobTask");
  types.Add<FocusTrigger>("Tolvane.Mirel.Guide.FocusTrigger");
  types.Add<CreateMobBtnTrigger>("Tolvane.Mirel.Guide.CreateMobBtnTrigger");
  types.Add<CreateMobTap>("Tolvane.Mirel.Guide.CreateMobTap");
  types.Add<T_showPicText>("Tolvane.Mirel.Guide.T_showPicText");
  types.Add<T_showWord>("Tolvane.Mirel.Guide.T_showWord");
  types.Add<SetSkillIcon>("Tolvane.Mirel.Guide.SetSkillIcon");
  types.Add<FinishRelatedStory>("Tolvane.Mirel.Guide.FinishRelatedStory");
  types.Add<EndLesson>("Tolvane.Mirel.Guide.EndLesson");
}

}  // namespace Tolvane::Mirel::Guide
