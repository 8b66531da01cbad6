#include "features/guild/search/SelectGuildImgControl.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvEmblem.h"
#include "core/GlobalConstant.h"
#include "engine/base/Random.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GuildImg.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::GlobalConstant;
using Btns = SelectGuildImgControl::Btns;

namespace {

// The table tells the kinds apart by their ids.
Btns KindOf(int64_t id) {
  constexpr int64_t kFirstGround = 2000, kFirstSign = 3000;
  if (id < kFirstGround) return Btns::frame;
  return id < kFirstSign ? Btns::shading : Btns::img;
}

const std::array<Color, 8>& ColorsOf(Btns btn) {
  if (btn == Btns::frame) return GlobalConstant::FrameColor;
  return btn == Btns::shading ? GlobalConstant::ShadingColor : GlobalConstant::ImgColor;
}

}  // namespace

int64_t SelectGuildImgControl::Choice::ID() const {
  for (const TypeCsvEmblem* row : GameTables().GetAllEmblem()) {
    if (row->icon == name) return row->ID;
  }
  return 0;
}

void SelectGuildImgControl::Awake() {
  GuildWindow::Awake();
  current = this;
  item_ = AssetsManager::LoadResources("UI/Prefab/Guild/ImgItem", AssetsType::UIPrefab);
  const std::pair<Ref<ButtonEx>, Btns> tabs[] = {
      {frameBtn, Btns::frame}, {shadingBtn, Btns::shading}, {imgBtn, Btns::img}};
  for (const auto& [button, tab] : tabs) OnClick(button, {this, [this, tab = tab] { TabBtnClick(tab); }});
  OnClick(randomBtn, {this, &SelectGuildImgControl::RandomBtnClick});
  SortParts();
}

void SelectGuildImgControl::SortParts() {
  for (const TypeCsvEmblem* row : GameTables().GetAllEmblem())
    names_[static_cast<size_t>(KindOf(row->ID))].push_back(row->icon);
}

void SelectGuildImgControl::OpenPanel(Mirel::View::Panel::UIDataPtr data) {
  GuildWindow::OpenPanel(std::move(data));
  Hide(behind);
  isRandom_ = true;
  engine::TweenScale::Begin(randomBtn->Owner(), 0, Vec3(1));  // left during its jump it would stay large
  for (size_t i = 0; i < choices_.size(); ++i) choices_[i] = {.name = names_[i].empty() ? "" : names_[i].front()};
  frameBtn->Owner()->Get<engine::Toggle>()->SetValue(true);
  TabBtnClick(Btns::frame);
  DrawGuildIcon();
}

void SelectGuildImgControl::ClosePanel(Function action) {
  Show(behind);
  GuildWindow::ClosePanel(std::move(action));
}

void SelectGuildImgControl::TabBtnClick(Btns btn) {
  currentBtn_ = btn;
  ShowParts();
  SetItemsUIColor();
  scroll->ResetPosition();
}

void SelectGuildImgControl::ShowParts() {
  const auto& names = names_[static_cast<size_t>(currentBtn_)];
  CreatePrefab(grid, static_cast<int>(names.size()), grid->ChildCount(), item_);
  const Color tint = ColorsOf(currentBtn_).at(Shown().colorIndex);
  for (int i = 0; i < std::ssize(names); ++i)
    grid->Child(i)->Get<ImgIconPrefab>()->SetItemInfo(currentBtn_, names[i], tint, names[i] == Shown().name);
}

void SelectGuildImgControl::SetItemsUIColor() {
  const auto& colors = ColorsOf(currentBtn_);
  const int count = static_cast<int>(std::min(colors.size(), colorItems.size()));
  for (int i = 0; i < count; ++i) colorItems[i]->SetInfo(colors[i], i, i == Shown().colorIndex);
}

void SelectGuildImgControl::SelectPart(const std::string& name) {
  Shown().name = name;
  ShowParts();
  DrawGuildIcon();
}

void SelectGuildImgControl::SelectColor(int index) {
  Shown().colorIndex = index;
  ShowParts();
  SetItemsUIColor();
  DrawGuildIcon();
}

void SelectGuildImgControl::DrawGuildIcon() {
  const Choice &border = Chosen(Btns::frame), &ground = Chosen(Btns::shading), &sign = Chosen(Btns::img);
  IconGo->SetView(border.name, ground.name, sign.name, border.colorIndex, ground.colorIndex, sign.colorIndex);
}

void SelectGuildImgControl::RandomBtnClick() {
  if (!isRandom_) return;
  const auto below = [](size_t count) { return engine::Random::Shared().Int(0, static_cast<int>(count)); };
  for (size_t i = 0; i < choices_.size(); ++i) {
    if (names_[i].empty()) continue;
    choices_[i] = {.name = names_[i][below(names_[i].size())], .colorIndex = below(ColorsOf(Btns(i)).size())};
  }
  ShowParts();
  SetItemsUIColor();
  DrawGuildIcon();
  StartRoutine(Jump());
}

engine::Routine SelectGuildImgControl::Jump() {
  constexpr float kSeconds = 0.1f, kSize = 1.5f;
  isRandom_ = false;
  engine::TweenScale::Begin(randomBtn->Owner(), kSeconds, Vec3(kSize));
  co_await engine::Seconds(kSeconds);
  engine::TweenScale::Begin(randomBtn->Owner(), kSeconds, Vec3(1));
  co_await engine::Seconds(kSeconds);
  isRandom_ = true;
}

void SelectGuildImgControl::Describe(engine::TypeInfo<SelectGuildImgControl>& type) {
  FIELDS(frameBtn, shadingBtn, imgBtn, randomBtn, grid, scroll, colorItems, IconGo, behind);
}

// Parts and swatches

void ImgIconPrefab::Awake() {
  OnClick(btn, {this, [this] { SelectGuildImgControl::current->SelectPart(spriteName); }});
}

void ImgIconPrefab::SetItemInfo(Btns _btn, const std::string& _name, Color tint, bool isSelected) {
  spriteName = _name;
  const bool isSign = _btn == Btns::img;
  Show(img, isSign);
  Show(texture, !isSign);
  SetTint(img, tint);
  SetTint(texture, tint);
  if (isSign)
    SetSpriteName(img, _name);
  else
    texture->SetPicture(GuildImg::Picture(_name));
  Show(selectIcon, isSelected);
}

void ImgIconPrefab::Describe(engine::TypeInfo<ImgIconPrefab>& type) { FIELDS(img, texture, btn, selectIcon); }

void GuildImgColor::Awake() {
  OnClick(btn, {this, [this] { SelectGuildImgControl::current->SelectColor(index); }});
}

void GuildImgColor::SetInfo(Color color, int _index, bool isSelected) {
  index = _index;
  btn->normal = btn->hover = color;  // comes back when a finger or the mouse has left it
  SetTint(swatch, color);
  Show(selectBg, isSelected);
}

void GuildImgColor::Describe(engine::TypeInfo<GuildImgColor>& type) { FIELDS(swatch, btn, selectBg); }

}  // namespace Tolvane
