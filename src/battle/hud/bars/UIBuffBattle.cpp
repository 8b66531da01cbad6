#include "battle/hud/bars/UIBuffBattle.h"

#include "assets/AssetsManager.h"
#include "assets/AtlasPool.h"
#include "battle/buffs/BuffEntity.h"
#include "battle/hud/HudWindow.h"
#include "battle/hud/bars/UIBattleHpEnemy.h"
#include "battle/units/StepOrder.h"
#include "battle/units/hero/HeroEntity.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvBuff.h"
#include "core/GameApp.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

constexpr float kAnimationSeconds = 0.3f;
constexpr int kIconDepth = 0, kOverlayDepth = 1, kDigitDepth = 3;

struct DigitStyle {
  int width, height, spacing;
};
constexpr DigitStyle kPlayerDigits{12, 16, 9}, kEnemyDigits{10, 13, 7};

Asset<engine::Atlas> BuffAtlas() {
  return AssetsManager::LoadResources<engine::Atlas>("UI/Atlas/Buff/Buff00", AssetsManager::AssetsType::Atlas);
}

Vec3 FirstPlaceOn(UIBattleHpEnemy::Kind kind) {
  if (kind == UIBattleHpEnemy::Kind::COMMON) return {-38, 22, 0};
  if (kind == UIBattleHpEnemy::Kind::BOSS_S) return {-455, -93, 0};
  return {-44, 26, 0};
}

float SpentShare(const BuffEntity& buff, const TypeCsvBuff& row) {
  constexpr float kEndlessSeconds = 999;
  const float seconds = buff.lifeTimeMax();
  if (seconds <= 0 || seconds >= kEndlessSeconds || row.show_cd == 0) return 0;
  return Hud::Ratio(static_cast<float>(GameApp::curFrame() - buff.StartLifeFrame()),
                    static_cast<float>(buff.TargetLifeFrame() - buff.StartLifeFrame()));
}

}  // namespace

void UIBuffBattle::Start() {
  constexpr int kPlayerSize = 32, kEnemySize = 30;
  enemyBar_ = Owner()->Get<UIBattleHpEnemy>();
  isPlayer_ = !enemyBar_ && followed_.Id() == 0;
  const auto kind = enemyBar_ ? enemyBar_->enemyType() : UIBattleHpEnemy::Kind::COMMON;
  size_ = isPlayer_ ? kPlayerSize : kEnemySize;
  offset_ = isPlayer_ ? Vec3(130, -96, 0) : FirstPlaceOn(kind);
  growsDown_ = isPlayer_ || kind == UIBattleHpEnemy::Kind::BOSS_S;
}

Vec3 UIBuffBattle::mathPosition(int index) const {
  constexpr int kGap = 2;
  const int row = index / kIconsPerRow;
  return offset_ + Vec3(index % kIconsPerRow, growsDown_ ? -row : row, 0) * static_cast<float>(size_ + kGap);
}

Ref<Entity> UIBuffBattle::Unit() const {
  if (isPlayer_) return HeroEntity::instance;
  return enemyBar_ ? enemyBar_->entity() : followed_;
}

void UIBuffBattle::LateUpdate() {
  if (PausePool::DemiPaused()) return;
  const Ref<Entity> unit = Unit();
  const bool hasAdded = unit && eventBuffData(*unit);
  if (RemoveExpired() || hasAdded) Arrange();
  for (ItemView& item : data_) {
    item.fore->SetFillAmount(SpentShare(*item.buff, *item.row));
    drawNum(item);
  }
}

bool UIBuffBattle::eventBuffData(const Entity& unit) {
  const size_t before = data_.size();
  int taken = 0;
  for (const std::shared_ptr<BuffEntity>& buff : unit.buffs) {
    if (!buff) continue;
    const auto shown = std::ranges::find(data_, Ref(buff.get()), &ItemView::buff);
    const TypeCsvBuff* row = shown != data_.end() ? shown->row : RowOf(*buff);
    if (!row || row->buff_icon.empty()) continue;
    (shown != data_.end() ? *shown : drawIcon(*buff, *row)).frame = engine::Time::Frame();
    if (++taken == kMostIcons) break;
  }
  return data_.size() > before;
}

const TypeCsvBuff* UIBuffBattle::RowOf(const BuffEntity& buff) {
  if (std::ranges::count(reportedIDs_, buff.ID()) > 0) return nullptr;
  const TypeCsvBuff* row = GameTables().GetBuff(buff.ID());
  if (row) return row;
  reportedIDs_.push_back(buff.ID());
  UtilLog::LogError("Unfind buff ID = {}", buff.ID());
  return nullptr;
}

bool UIBuffBattle::RemoveExpired() {
  const auto hasExpired = [frame = engine::Time::Frame()](const ItemView& item) { return item.frame != frame; };
  for (const ItemView& item : data_) {
    if (!hasExpired(item)) continue;
    engine::TweenAlpha::Begin(item.view, kAnimationSeconds, 0);
    engine::Destroy(item.view, kAnimationSeconds);
  }
  return std::erase_if(data_, hasExpired) > 0;
}

// Icons slide within their row, and jump to another.
void UIBuffBattle::Arrange() {
  std::ranges::stable_sort(data_, {}, [](const ItemView& item) { return item.row->buff_icon_priority; });
  for (int index = 0; const ItemView& item : data_) {
    const Vec3 place = mathPosition(index++);
    if (item.view->LocalPosition().y != place.y) item.view->SetLocalPosition(place);
    engine::TweenPosition::Begin(item.view, kAnimationSeconds, place);
  }
}

UIBuffBattle::ItemView& UIBuffBattle::drawIcon(BuffEntity& buff, const TypeCsvBuff& row) {
  const Ref<SceneObject> body = Owner()->FindChild("alpha");
  ItemView item{.buff = &buff, .row = &row, .view = engine::AddChild(body ? body : Owner())};
  item.view->SetName("BuffView");
  item.view->SetLocalPosition(mathPosition(static_cast<int>(data_.size())));
  item.view->Add<engine::Widget>();  // fades all parts together
  item.icon = AddSprite(item, "icon", kIconDepth, size_, size_);
  item.fore = AddSprite(item, "fore", kOverlayDepth, size_, size_);

  const Asset<engine::Atlas> atlas = AtlasPool::getInstance().getAtlast(row.buff_icon);
  const bool hasPicture = atlas && atlas->Find(row.buff_icon);
  for (const Ref<engine::Sprite>& sprite : {item.icon, item.fore}) {
    sprite->SetSheet(hasPicture ? atlas : BuffAtlas());
    sprite->SetSpriteName(hasPicture ? row.buff_icon : "Buff00_Icon_11");
  }
  item.fore->SetKind(engine::FillKind::Filled);
  item.fore->SetDirection(engine::FillDirection::Radial360);
  item.fore->SetInvert(true);
  item.fore->SetTint({0, 0, 0, 0.5f});
  return data_.emplace_back(std::move(item));
}

void UIBuffBattle::drawNum(ItemView& item) const {
  const int layers = std::max(item.buff->layerCount(), 1);
  if (std::exchange(item.shownLayers, layers) == layers) return;
  const std::string digits = layers > 1 ? std::to_string(layers) : "";
  const DigitStyle style = isPlayer_ ? kPlayerDigits : kEnemyDigits;
  for (int k = static_cast<int>(item.num.size()); k < std::ssize(digits); ++k) {
    const Ref<engine::Sprite> digit = AddSprite(item, "digit", kDigitDepth, style.width, style.height);
    digit->SetSheet(BuffAtlas());
    digit->SetPivot(engine::Side::BottomRight);
    digit->Owner()->SetLocalPosition(Vec3(size_ / 2 - k * style.spacing, -size_ / 2, 0));
    item.num.push_back(digit);
  }
  for (size_t k = 0; k < item.num.size(); ++k) {
    item.num[k]->Owner()->SetActive(k < digits.size());
    if (k < digits.size()) item.num[k]->SetSpriteName(fmt::format("Level_Num_{}", digits.rbegin()[k]));
  }
}

Ref<engine::Sprite> UIBuffBattle::AddSprite(const ItemView& item, const char* name, int depth, int width,
                                            int height) const {
  const Ref<UIBattleHp> bar = Owner()->Get<UIBattleHp>();
  const Ref<engine::Sprite> sprite = engine::AddChild(item.view)->Add<engine::Sprite>();
  sprite->Owner()->SetName(name);
  sprite->SetDepth((bar ? bar->depth() : 0) + depth);
  sprite->SetWidth(width);
  sprite->SetHeight(height);
  return sprite;
}

void UIBuffBattle::Describe(engine::TypeInfo<UIBuffBattle>& type) { type.Order(StepOrder::kDisplays); }

}  // namespace Tolvane
