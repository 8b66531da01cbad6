#include "features/growth/favour/FavorPanelControl.h"

#include <set>

#include "assets/AtlasPool.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvCV.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantFavorability.h"
#include "config/TypeCsvServantImage.h"
#include "config/TypeCsvSound.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/render/Texture.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextureWidget.h"
#include "features/growth/development/DevelopmentViews.h"
#include "features/growth/reveals/PropertyIconData.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/RewardRoom.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace Data::Entity;

namespace {

constexpr Color kReached = Kit::kCream, kNotReached = Kit::kMist;
constexpr const char *kLock = "Attribute_Icon_Lock_01", *kDot = "Icon_Dot_1", *kOtherDot = "Icon_Dot_2";

int ExpOfLevel() { return Constants::Number("FAVORABILITY_VALUE"); }

// Shows one of a button's two looks.
void Toggle(const Ref<ButtonEx>& first, const Ref<ButtonEx>& second, bool showsFirst) {
  Show(first, showsFirst);
  Show(second, !showsFirst);
}

// The parts of a row of the conditions, which has them in this order.
struct Condition {
  explicit Condition(const Ref<SceneObject>& row)
      : claim(ChildAt(row, 0)),
        done(ChildAt(row, 1)),
        count(ChildAt<engine::Label>(row, 2)),
        text(ChildAt<engine::Label>(row, 3)) {}

  void Show(const std::string& description, int reward, bool isReached, bool canClaim) const {
    SetText(count, "x" + Grouped(reward));
    SetText(text, description);
    for (const auto& label : {count, text}) SetTint(label, isReached ? kReached : kNotReached);
    ScreenTools::Show(claim, canClaim);
    ScreenTools::Show(done, isReached && !canClaim);
  }

  Ref<SceneObject> claim, done;
  Ref<engine::Label> count, text;
};

}  // namespace

// A heart

void FavorHead::Awake() { OnClick(Btn, {this, &FavorHead::ClickHead}); }

void FavorHead::SetInfo(int newLevel, int64_t exp, bool isSelected, bool isUnlocked) {
  level = newLevel;
  unLock = isUnlocked;
  SetText(label, std::to_string(level));
  SetFill(headIcon, static_cast<float>(exp) / static_cast<float>(std::max(ExpOfLevel(), 1)));
  Show(SelectIcon, isSelected);
  if (!isSelected) return;
  current = this;
  FavorPanelControl::current->SelectFavHead(level, unLock);
}

void FavorHead::ClickHead() {
  if (current) Hide(current->SelectIcon);
  current = this;
  Show(SelectIcon);
  FavorPanelControl::current->SelectFavHead(level, unLock);
}

void FavorHead::Describe(engine::TypeInfo<FavorHead>& type) { FIELDS(Btn, headIcon, SelectIcon, label); }

// The panel

void FavorPanelControl::Awake() {
  current = this;
  HubPanel::Awake();
  view = Owner()->Get<ServantChangeImageView>();
  OnClick(NextBtn, {this, [this] { ReDraw(currentIndex + 1); }});
  OnClick(LastBtn, {this, [this] { ReDraw(currentIndex - 1); }});
  OnClick(SettingBtn, {this, &FavorPanelControl::ChangeImage});
  OnClick(DisSettingBtn, [] { Warn(GlobalErrorCode::SERVAN_IMAGE_LOCK); });
  OnClick(UseIngBnt, [] { Warn(GlobalErrorCode::SERVAN_IMAGE_IN_USE); });
  OnClick(OpenFashionBtn, {this, [this] { OpenFashion(true); }});
  OnClick(CloseFashionBtn, {this, [this] { OpenFashion(false); }});
  OnClick(servantIconBtn, {this, [this] {
                             Show(fashionDetailView);
                             detailScroll->ResetPosition();
                           }});
  OnClick(CloseFashionDetail, {this, [this] { Hide(fashionDetailView); }});
  OnClick(questBtn, {this, &FavorPanelControl::FinishQuest});
  const Ref<ButtonEx> claims[] = {image2Btn, image3Btn, image4Btn};
  for (int serial = 2; const Ref<ButtonEx>& claim : claims)
    OnClick(claim, {this, [this, serial = serial++] { ReceiveImageFav(serial); }});
  bar->onChange.Add({this, &FavorPanelControl::DragConditions});
}

void FavorPanelControl::OpenPanel(UIDataPtr) {
  HubPanel::OpenPanel(nullptr);
  OpenFashion(false);
}

void FavorPanelControl::UpdatePanel() {
  HubPanel::UpdatePanel();
  InitMain();
}

SingleServantViewModel& FavorPanelControl::Shown() const { return view->Model(); }
const TypeCsvServant* FavorPanelControl::Row() const {
  return NeededRow(&ManagerCsv::GetServant, Shown().ServantCardID);
}
ObservableSingleServant* FavorPanelControl::Record() const {
  return CurrentUser().GetServantInfo().GetObservableServantsByID(Shown().ServantCardID);
}

void FavorPanelControl::InitMain() {
  if (!Row() || !Record()) return;
  ReSetRemind();
  ReSetFavorHeads();
  ReSetFavorConditions();
  ReSetFashion();
}

void FavorPanelControl::ReSetRemind() { Show(remindIcon, Shown().ShowNewImage); }

// The levels

void FavorPanelControl::ReSetFavorHeads() {
  currentServantMaxFavorLevel = Row()->favorability_level;
  const Ref<SceneObject> heads = headGrid->Owner();
  CreatePrefab(heads, currentServantMaxFavorLevel, heads->ChildCount(), headPrefab);
  const int reached = static_cast<int>(Shown().FavLv);
  const bool isComplete = reached == currentServantMaxFavorLevel;
  for (int i = 0; i < heads->ChildCount(); ++i) {
    const int64_t exp = i < reached ? ExpOfLevel() : i == reached ? Shown().FavExp.Get() : 0;
    if (const auto head = ChildAt<FavorHead>(heads, i))
      head->SetInfo(i + 1, exp, isComplete ? i == 0 : i == reached, i < reached);
  }
  headScroll->ScrollTo(heads->Child(isComplete ? 0 : reached));
}

void FavorPanelControl::SelectFavHead(int level, bool isUnlocked) {
  const TypeCsvServantFavorability* row =
      NeededRow(&ManagerCsv::GetServantFavorability, GMath::IdOfLevel(Row()->favorability_info, level, 100));
  const auto draw = [&](int place, int kind, const std::string& text) {
    const Ref<SceneObject> reward = rewards->Child(place);
    const PropertyIconData& look = PropertyIconData::GetInstance().GetSpriteForProperty(kind);
    const auto icon = ChildAt<engine::Sprite>(reward, 0);
    const auto label = ChildAt<engine::Label>(reward, 1);
    Show(reward);
    SetText(label, look.property_label + text);
    SetSpriteName(icon, isUnlocked ? look.sprite_name : kLock);
    for (const Ref<engine::Widget>& part : {Ref<engine::Widget>(icon), Ref<engine::Widget>(label)})
      SetTint(part, isUnlocked ? kReached : kNotReached);
  };
  constexpr int kVoice = -1;
  const std::vector<std::string> lines = GetCVDesc(level);
  if (row) draw(0, row->attribute_type, std::to_string(row->attribute_value));
  for (int i = 1; i < rewards->ChildCount(); ++i) {
    if (i <= std::ssize(lines))
      draw(i, kVoice, lines[static_cast<size_t>(i) - 1]);
    else
      Hide(rewards->Child(i));
  }
  rewards->Get<engine::Grid>()->Reposition();
}

std::vector<std::string> FavorPanelControl::GetCVDesc(int level) const {
  constexpr int kLastWithLines = 3;
  const TypeCsvCV* row = GameTables().GetCharVoice(Shown().ServantCardID);
  if (!row || level > kLastWithLines) return {};
  const auto& [with, without] = level == 1   ? std::tie(row->favorability1, row->favorability0)
                                : level == 2 ? std::tie(row->favorability2, row->favorability1)
                                             : std::tie(row->favorability3, row->favorability2);
  const std::vector<std::string> known = engine::Text::Split(without, "|");
  std::set<std::string> met(known.begin(), known.end());
  std::vector<std::string> lines;
  for (const std::string& id : engine::Text::Split(with, "|")) {
    if (!met.insert(id).second) continue;
    if (const TypeCsvSound* sound = GameTables().GetSound(engine::Text::ToInt64(id).value_or(0)))
      lines.push_back(GameTables().GetName(sound->desc));
  }
  return lines;
}

// The ways to win favour

void FavorPanelControl::ReSetFavorConditions() {
  const TypeCsvServant& servant = *Row();
  ShowQuest(servant);
  for (int i = 1; i < std::ssize(rows); ++i) {
    Show(rows[static_cast<size_t>(i)], servant.image_num > i);
    if (servant.image_num > i) ShowImageReward(i + 1);
  }
  Show(conditionsTitle, std::ranges::any_of(rows, [](const auto& row) { return IsShown(row); }));
  rows[0]->Parent()->Get<engine::Grid>()->Reposition();
  conditions->ResetPosition();
  DragConditions();
}

void FavorPanelControl::ShowQuest(const TypeCsvServant& servant) {
  const int64_t id = servant.favorability_quest;
  const TypeCsvAchievement* quest = id != 0 ? NeededRow(&ManagerCsv::GetAchievement, id) : nullptr;
  Show(rows[0], quest != nullptr);
  if (!quest) return;
  const int status = Shown().FavQuestStatus;
  std::string text = GameTables().GetName(quest->achievement_name);
  if (UIUtil::QuestProgress(quest->achievement_type) && Shown().FavQuestMeta >= quest->achievement_argu1)
    text += fmt::format("『{0}/{0}』", quest->achievement_argu1);
  Condition(rows[0]).Show(text, quest->attachment_value1, status != -1, status == 0);
}

void FavorPanelControl::ShowImageReward(int serial) {
  const TypeCsvServantImage* image = UITool::GetServantImageTableData(Shown().ServantCardID, serial);
  if (!image) return;
  const bool isTaken = Record()->getServantImageFavStateBySerial(serial);
  const bool isReached = isTaken || Record()->ChechServantImage(serial);
  const std::string text = GameTables().GetName(image->name) + (isReached ? " (1/1)" : " (0/1)");
  Condition(rows[static_cast<size_t>(serial) - 1]).Show(text, ExpOfLevel(), isReached, isReached && !isTaken);
}

void FavorPanelControl::DragConditions() {
  constexpr float kNearEnd = 0.1f;
  const bool canMove = bar->BarSize() < 1;
  Show(topImg, canMove && bar->Value() >= kNearEnd);
  Show(bottomImg, canMove && bar->Value() <= 1 - kNearEnd);
}

void FavorPanelControl::FinishQuest() {
  if (IsBusy()) return;
  const auto rewards = Data::Entity::GameDataHelper::getAchievementOrQuestRewardList(Shown().FavQuestID);
  TakeIfItFits(rewards, {this, [this] { view->ExecuteFinishFavQuest(); }});
}

void FavorPanelControl::ReceiveImageFav(int serial) {
  if (!IsBusy()) view->ExecuteReceiveImageFav(serial);
}

// The outfits

const ServantImage* FavorPanelControl::GetInfo(int serial) const {
  const auto& images = Record()->ServantImageList();
  const auto image = std::ranges::find(images, serial, &ServantImage::Serial);
  return image == images.end() ? nullptr : &*image;
}

bool FavorPanelControl::IsUnlocked(int serial) const {
  const ServantImage* image = GetInfo(serial);
  return image && image->Unlock;
}

void FavorPanelControl::OpenFashion(bool isOpen) {
  Toggle(OpenFashionBtn, CloseFashionBtn, !isOpen);
  Show(mainView, !isOpen);
  Show(fashionView, isOpen);
  UIWindowsManager& windows = UIWindowsManager::GetInstance();
  if (!isOpen) return windows.Close(*CloseFashionBtn);
  windows.Open(CloseFashionBtn, {this, [this] { OpenFashion(false); }});
  ServantInfoHelper::SetSvHaveNoNewImage(Shown().ServantCardID);
  ReSetFashion();
}

void FavorPanelControl::ReSetFashion() {
  Hide(fashionDetailView);
  ReDraw(Record()->CurrentImage());
}

void FavorPanelControl::ReDraw(int serial) {
  const auto& images = Record()->ServantImageList();
  const TypeCsvServantImage* row = UITool::GetServantImageTableData(Shown().ServantCardID, serial);
  if (images.empty() || !row) return;
  currentIndex = serial;
  const bool isUnlocked = IsUnlocked(serial), isWorn = serial == Shown().CurrentImange;
  Toggle(LastBtn, DisLastBtn, images.begin()->Serial < serial);
  Toggle(NextBtn, DisNextBtn, serial < std::prev(images.end())->Serial);
  Toggle(SettingBtn, DisSettingBtn, isUnlocked);
  Show(UseIngBnt, isUnlocked && isWorn);
  if (isWorn) Hide(SettingBtn);
  Show(lockIcon, !isUnlocked);
  ShowPicture(serial);
  ShowActivity(row->activity_game);
  SetText(descText, GameTables().GetName(row->description));
  SetText(propertyText, GameTables().GetName(row->func_description));
  SetText(fashionText, GameTables().GetName(row->name));
  ShowDots(Row()->image_num);
}

// A large picture is placed on its own middle, or where its row puts it.
void FavorPanelControl::ShowPicture(int serial) {
  using engine::Texture;
  const TypeCsvServantClient* client = ServantClientOf(Shown().ServantCardID);
  const TypeCsvServantImage* row = UITool::GetServantImageTableData(Shown().ServantCardID, serial);
  if (!client || !row) return;
  const bool isSpecial = serial != 1;
  Show(specialImg, isSpecial);
  Show(normalImg, !isSpecial);
  if (!isSpecial)
    return normalImg->SetPicture(AtlasPool::GetServantImage<Texture>(client->image, 1, AssetsType::Temp_1));
  specialImgBg->SetPicture(row->dynamic == 1 ? AtlasPool::GetServantSpecialImageBg<Texture>(client->image, serial)
                                             : AtlasPool::GetServantImageBg<Texture>(client->image, serial));
  constexpr float kHundredths = 100;
  specialImgBg->SetUvRect({static_cast<float>(row->anchor_favor_x) / kHundredths,
                           static_cast<float>(row->anchor_favor_y) / kHundredths, 1, 1});
}

void FavorPanelControl::ShowActivity(int64_t activityID) {
  const std::string mark = UITool::GetActivityIcon(activityID);
  SetText(activityDesc, UITool::GetActivityDesc(activityID));
  Show(activityIcon, !mark.empty());
  SetIcon(activityIcon, mark);
}

void FavorPanelControl::ShowDots(int count) {
  const int shown = std::min(count, static_cast<int>(indexIcons.size()));
  const float apart = shown == 2 ? 40 : 20;
  for (int i = 0; i < std::ssize(indexIcons); ++i) {
    const Ref<engine::Sprite>& dot = indexIcons[static_cast<size_t>(i)];
    Show(dot, i < shown);
    Place(dot, {apart * (static_cast<float>(i) - static_cast<float>(shown - 1) / 2), 0});
    SetSpriteName(dot, i + 1 == currentIndex ? kDot : kOtherDot);
  }
}

void FavorPanelControl::ChangeImage() {
  if (!IsBusy()) view->ExecuteChangeImage(currentIndex);
}

void FavorPanelControl::Describe(engine::TypeInfo<FavorPanelControl>& type) {
  FIELDS(mainView, headScroll, headGrid, headPrefab, rewards, conditionsTitle, conditions, bar, rows, remindIcon,
         questBtn, image2Btn, image3Btn, image4Btn);
  OPTIONALS(topImg, bottomImg);
  FIELDS(fashionView, OpenFashionBtn, CloseFashionBtn, normalImg, specialImg, specialImgBg, LastBtn, DisLastBtn,
         NextBtn, DisNextBtn, SettingBtn, DisSettingBtn, UseIngBnt, lockIcon, indexIcons, descText, propertyText,
         fashionText, activityDesc, activityIcon);
  OPTIONALS(fashionDetailView, detailScroll, servantIconBtn, CloseFashionDetail);
}

}  // namespace Tolvane::Mirel::View::Panel
