#include "battle/hud/pause/UIBattlePausePageMonster.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstanceMobList.h"
#include "config/TypeCsvMob.h"
#include "config/TypeCsvMobHandbook.h"
#include "config/TypeCsvSpell.h"
#include "engine/base/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"

namespace Tolvane {
namespace {

using engine::Label;
using engine::Sprite;
using Book = TypeCsvMobHandbook;

constexpr float kFadeSeconds = 0.3f;

// The handbook's columns for one stage of a monster.
struct StageColumns {
  int64_t Book::* name;
  int64_t Book::* description;
  int64_t (Book::*spell)(int number) const;
};
constexpr StageColumns kStages[] = {{&Book::name, &Book::decs_battle, &Book::spell},
                                    {&Book::name_2, &Book::decs_battle_2, &Book::spell_2},
                                    {&Book::name_3, &Book::decs_battle_3, &Book::spell_3}};

struct HandbookEntry {
  int64_t name = 0, description = 0;
  std::vector<int64_t> spells;
};

HandbookEntry EntryOf(const Book& book, int stage) {
  if (stage > std::ssize(kStages)) return {};
  const StageColumns& columns = kStages[std::max(stage, 1) - 1];
  HandbookEntry entry{book.*columns.name, book.*columns.description, {}};
  for (int number = 1; (book.*columns.spell)(number) > 0; ++number)
    entry.spells.push_back((book.*columns.spell)(number));
  return entry;
}

std::string TextOf(int64_t id) { return id == 0 ? "" : GameTables().GetName(id); }

void FadeInText(const Ref<Label>& label, std::string_view text) {
  Hud::SetText(label, text);
  Hud::FadeIn(label, kFadeSeconds);
}

struct RankSprites {
  std::string_view mark, frame;
};

RankSprites SpritesOf(Entity::MonsterEntityHPUIType rank) {
  using enum Entity::MonsterEntityHPUIType;
  switch (rank) {
    case ELITE:
      return {"Icon_Elite", "Enemy_Head_Frame_Elite"};
    case BOSS:
      return {"Icon_Leader", "Enemy_Head_Frame_Boss"};
    case BOSS_S:
      return {"Icon_Big_Boss", "Enemy_Head_Frame_Big_Boss"};
    default:
      return {"", "Enemy_Head_Frame_Normal"};
  }
}

}  // namespace

// UIPageMonsterInfo

void UIPageMonsterInfo::Start() {
  HudWindow::Start();
  if (const Ref<SceneObject> first = Part("infoSkill/btnSkill")) btnSkillList_.push_back(first);
  DrawView(id_, true, true);
}

void UIPageMonsterInfo::DrawView(int64_t sID, bool sIsShowInfo, bool sIsShowSkill) {
  constexpr float kInfoWidth = 392;
  id_ = sID;
  if (!isStart_) return;
  Hud::Show(Part("infoMonster"), sIsShowInfo);
  Hud::Show(Part("infoSkill"), sIsShowSkill);
  Hud::SetPosition(Part("infoSkill"), {sIsShowInfo ? kInfoWidth : 0, 0, 0});

  const TypeCsvMob* mob = sID == 0 ? nullptr : GameTables().GetMob(sID);
  const Book* book = mob && !mob->model.empty() ? GameTables().GetMobHandbook(mob->model) : nullptr;
  HandbookEntry entry = book ? EntryOf(*book, mob->mob_stage) : HandbookEntry();
  FadeInText(Part<Label>("infoMonster/labelName"), TextOf(entry.name));
  FadeInText(Part<Label>("infoMonster/scrollInfoView/labelInfo"), TextOf(entry.description));
  DrawGrades(book);
  spells_ = std::move(entry.spells);
  DrawSkillButtons();
  DrawSkill(nullptr);
  SelectSkill(0);
}

void UIPageMonsterInfo::DrawGrades(const Book* book) const {
  constexpr std::pair<int64_t, int64_t Book::*> kGrades[] = {
      {10509, &Book::atk_type}, {10510, &Book::hp_type}, {10511, &Book::pd_type}, {10512, &Book::md_type}};
  for (int line = 1; const auto& [caption, grade] : kGrades) {
    const Ref<Label> label = Part<Label>(fmt::format("infoMonster/scrollInfoView/labelProperty{}", line++));
    Hud::SetText(label, book ? TextOf(caption) + " : " + TextOf(book->*grade) : "");
  }
}

void UIPageMonsterInfo::DrawSkillButtons() {
  constexpr float kSpacing = 90, kSeconds = 0.2f, kStagger = 0.064f;
  const size_t count = spells_.size();
  while (!btnSkillList_.empty() && btnSkillList_.size() < count) {
    const Ref<SceneObject> copy = cloneObject(btnSkillList_.front(), "temp");
    copy->SetLocalPosition(btnSkillList_.back()->LocalPosition() - Vec3(kSpacing, 0, 0));
    btnSkillList_.push_back(copy);
  }
  for (size_t place = 0; place < btnSkillList_.size(); ++place) {
    const Ref<SceneObject> button = btnSkillList_[place];
    button->SetActive(place < count);
    if (place >= count) continue;
    button->SetName(fmt::format("btnSkill_{}_{}", count - 1 - place, count));
    Hud::SetText(Hud::Child<Label>(button, "labelNameCh"),
                 GameTables().GetNameStatic("技能") + std::to_string(count - place));
    // First, since a button takes its colour from what it shows at its first change.
    if (const Ref<engine::Button> control = button->Get<engine::Button>()) control->SetIsEnabled(true);
    Hud::FadeIn(button->Get<engine::Widget>(), kSeconds, kStagger * static_cast<float>(place));
  }
}

void UIPageMonsterInfo::btnSkill(const std::vector<std::string>& sArg) {
  if (!sArg.empty()) SelectSkill(engine::Text::ToInt(sArg.front()).value_or(-1));
}

void UIPageMonsterInfo::SelectSkill(int index) const {
  const auto count = static_cast<int>(spells_.size());
  if (index < 0 || index >= count) return;
  for (int place = 0; const Ref<SceneObject>& object : btnSkillList_) {
    const bool isChosen = place++ == count - 1 - index;
    if (const Ref<engine::Button> button = object->Get<engine::Button>()) button->SetIsEnabled(!isChosen);
    Hud::SetTint(object->GetInChildren<Label>(true), isChosen ? Kit::kOnGold : Kit::kMist);
  }
  DrawSkill(GameTables().GetSpell(spells_[index]));
}

// A spell's icon is written "sprite|id of a caption|end of that caption"; the last two parts are optional.
void UIPageMonsterInfo::DrawSkill(const TypeCsvSpell* spell) const {
  const Ref<SceneObject> view = Part("infoSkill/scrollInfoView");
  std::vector<std::string> icon = engine::Text::Split(spell ? spell->spell_icon : "", "|");
  icon.resize(3);
  FadeInText(Hud::Child<Label>(view, "skillName"), TextOf(spell ? spell->spell_name : 0));
  FadeInText(Hud::Child<Label>(view, "skillInfo"), TextOf(spell ? spell->spell_desc_top : 0));
  // For the bar above a boss the caption may be the spell's name, which stands here already.
  const int64_t caption = engine::Text::ToInt64(icon[1]).value_or(0);
  const bool isName = spell && caption == spell->spell_name;
  FadeInText(Hud::Child<Label>(view, "skillIconLabel"), isName ? "" : TextOf(caption) + icon[2]);
  Hud::SetSpriteName(Hud::Child<Sprite>(view, "skillIcon"), icon[0]);
  Hud::FadeIn(Hud::Child<Sprite>(view, "skillIcon"), kFadeSeconds);
}

void UIPageMonsterInfo::Describe(engine::TypeInfo<UIPageMonsterInfo>& type) { METHODS(btnSkill); }

// UIBattlePausePageMonster

void UIBattlePausePageMonster::Start() {
  UIBattlePausePage::Start();
  listEntity_ = EnemyList::OfField();
  const bool hasEnemies = !listEntity_.entries.empty();
  DrawIcons();
  DrawSweepHint();
  Hud::Show(Part("scrollIconView/select"), hasEnemies);
  Hud::Show(Part("empty"), !hasEnemies);
  if (!hasEnemies) return;

  // Always a new one: the window of an earlier pause may still be fading out, and would take a shared one along.
  viewInfo_ = GUtilUISuper::show<UIPageMonsterInfo>("UIPageMonsterInfo", {}, false);
  if (viewInfo_) {
    viewInfo_->Owner()->SetParent(Part("infoPoint") ? Part("infoPoint") : Owner(), false);
    viewInfo_->Owner()->SetLocalPosition(Vec3(0));
  }
  animMonsterView();
}

void UIBattlePausePageMonster::DrawIcons() {
  constexpr Vec3 kSpacing{180, 0, 0};
  const Ref<SceneObject> templet = Part("scrollIconView/icon");
  listEntity_.CreateIcons(templet);
  Vec3 position = Hud::PositionOf(templet);
  for (const auto& [row, level, rank, view] : listEntity_.entries) {
    Hud::SetPosition(view, std::exchange(position, position + kSpacing));
    Hud::SetText(Hud::Child<Label>(view, "labelLv"), fmt::format("Lv.{}", level));
    Hud::Show(Hud::Child(view, "iconStage"), row->mob_stage > 1);
    Hud::SetSpriteName(Hud::Child<Sprite>(view, "iconStage"), fmt::format("Icon_Enemy_Level_{}", row->mob_stage - 1));
    const auto [mark, frame] = SpritesOf(rank);
    Hud::Show(Hud::Child(view, "iconType"), !mark.empty());
    Hud::SetSpriteName(Hud::Child<Sprite>(view, "iconType"), mark);
    Hud::SetSpriteName(Hud::Child<Sprite>(view, "iconBack"), frame);
  }
}

// Levels can share a file, and with it the file's condition. Whether one can be swept at all stands on its page.
void UIBattlePausePageMonster::DrawSweepHint() const {
  using Mirel::Level::BattleQuestManager;
  const auto* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  const TypeCsvInstanceMobList* page = mode ? GameTables().GetInstanceMobList(mode->GetInstanceID()) : nullptr;
  const bool hasSweep = page && page->instBonusType != 0;
  const auto* level = hasSweep ? CurrentUser().GetProgress().GetLevelByID(page->ID) : nullptr;
  const bool canSweep = level && level->CanSweep();
  const Ref<Label> label = Part<Label>("labelSweep");
  Hud::Show(Part("iconSweepV"), canSweep);
  if (canSweep) Hud::SetTint(label, Kit::kMist);
  const std::string condition =
      hasSweep ? BattleQuestManager::GetInstance().GetBonusUnlockMessage()
               : BattleQuestManager::GetSweepUnlockMessage(BattleQuestManager::LevelBonusType::None, 0);
  if (!condition.empty()) Hud::SetText(label, condition);
}

void UIBattlePausePageMonster::icon(const std::vector<std::string>& sArg) {
  if (listEntity_.Select(sArg)) animMonsterView();
}

void UIBattlePausePageMonster::animMonsterView() const {
  const EnemyList::Entry& enemy = listEntity_.Selected();
  if (viewInfo_) viewInfo_->DrawView(enemy.row->ID, true, true);
  Hud::SetPosition(Part("scrollIconView/select"), Hud::PositionOf(enemy.icon));
}

void UIBattlePausePageMonster::Describe(engine::TypeInfo<UIBattlePausePageMonster>& type) { METHODS(icon); }

}  // namespace Tolvane
