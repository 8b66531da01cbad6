#include "features/chat/window/UIChatPlayerInfo.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "config/TypeCsvTitle.h"
#include "engine/base/Text.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/TextLayout.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"
#include "model/guild/GuildSimple.h"
#include "rules/ReminderInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/GuildImg.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using engine::TextLayout;
using engine::TweenPosition;

namespace {

constexpr float kCardWay = 100, kCardTime = 0.26f, kCloseTime = 0.3f;
constexpr Vec3 kBody{472, 0, 0};

constexpr float kButtonOut = 210, kButtonIn = 70, kButtonHeight = 60;

std::string ButtonName(size_t index) { return fmt::format("btnMenu_{}", index); }

void FadeInLater(Ref<SceneObject> object, float seconds, float delay) {
  if (const auto widget = object->Get<engine::Widget>()) FadeIn(widget, seconds, delay);
}

}  // namespace

void UIChatPlayerInfo::AddButton(std::string sName, FunctionListenerEvent sEventHD, Value sArg) {
  listButton_.push_back({std::move(sName), std::move(sEventHD), std::move(sArg)});
}

Ref<SceneObject> UIChatPlayerInfo::Part(const std::string& path) const { return Child(viewOffset_, path); }

void UIChatPlayerInfo::Start() {
  GUtilUISuper::Start();
  initView();
}

void UIChatPlayerInfo::initView() {
  viewOffset_ = Owner()->FindChild("Left/offset");
  viewOffset_->SetLocalPosition(kBody - Vec3(kCardWay, 0, 0));
  TweenPosition::Begin(viewOffset_, kCardTime, kBody);
  DrawButtons();
  if (!data) return animClose();
  DrawPlayer();
  DrawGuild();
  DrawCollection();
}

void UIChatPlayerInfo::DrawButtons() {
  constexpr float kFadeTime = 0.3f, kFirstDelay = 0.16f, kStagger = 0.1f;
  constexpr int kRoom = 84;  // in the window
  const Ref<SceneObject> first = Part("btn");
  Show(first, !listButton_.empty());
  const auto window = Part("window")->Get<engine::Widget>();
  if (listButton_.empty()) window->SetHeight(window->Height() - kRoom);
  const float top = PositionOf(first).y;
  for (size_t i = 0; i < listButton_.size(); ++i) {
    const Ref<SceneObject> button = i == 0 ? first : cloneObject(first, "");
    button->SetName(ButtonName(i));
    SetText(button->GetInChildren<engine::Label>(), listButton_[i].name);
    const float y = top - kButtonHeight * float(i), delay = kStagger * float(i) + kFirstDelay;
    button->SetLocalPosition({kButtonIn, y, 0});
    TweenPosition::Begin(button, kFadeTime, {kButtonOut, y, 0})->delay = delay;
    FadeInLater(button, kFadeTime, delay);
  }
}

void UIChatPlayerInfo::DrawPlayer() {
  if (const TypeCsvHead* head = GameTables().GetHead(data->icon))
    SetIcon(Part("infoPlayer/viewIcon")->Get<engine::Sprite>(), head->head);
  if (const TypeCsvHeadBox* frame = GameTables().GetHeadBox(data->iconBack))
    SetIcon(Part("infoPlayer/viewIconBack")->Get<engine::Sprite>(), frame->head_box);
  const auto write = [this](const char* label, const std::string& text) {
    SetText(Child<engine::Label>(Part("infoPlayer"), label), text);
  };
  const TypeCsvTitle* title = GameTables().GetTitle(data->idTitle);
  write("labelName", data->name.empty() ? "UnName" : TextLayout::Escape(data->name));
  write("labelIDPlayer", data->idRole.empty() ? "" : "ID : " + TextLayout::Escape(data->idRole));
  write("labelType", title ? fmt::format("- {} -", GameTables().GetName(title->name)) : "");
}

void UIChatPlayerInfo::DrawGuild() {
  constexpr Vec2 kLeftOfOffice{3, 2};
  const Ref<SceneObject> guild = Part("infoGuild");
  Show(guild, !data->idGuild.empty());
  if (data->idGuild.empty()) return;
  const auto office = Child<engine::Label>(guild, "labelType");
  SetText(Child<engine::Label>(guild, "labelName"), "[i]" + TextLayout::Escape(data->guildName));
  SetText(office, UIUtil::GetPrivilegeText(data->guildPrivilege));
  Place(Child(guild, "viewIconType"), PositionOf(office) + kLeftOfOffice - Vec2(office->PrintedSize().x, 0));
  Child<GuildImg>(guild, "GuildImg")
      ->SetView(EmblemIcon(data->guildEmblemBorder), EmblemIcon(data->guildEmblemBackground),
                EmblemIcon(data->guildEmblem), data->guildEmblemBorderColor, data->guildEmblemBackgroundColor,
                data->guildEmblemColor);
}

// Measured against what there is in the player's own game.
void UIChatPlayerInfo::DrawCollection() {
  using Data = Mirel::Data::Entity::ReminderInfoHelper;
  constexpr float kRowHeight = 45, kFadeTime = 0.26f, kStagger = 0.16f;
  const struct {
    std::string name;
    int count, total;
    const char* bar;
  } rows[] = {{StaticText("Vireen"), data->countServant, Data::GetServantCompleteness().total, "bar_gold"},
              {StaticText("兵器"), data->countWeapon, Data::GetWeaponCompleteness().total, "bar_violet"},
              {StaticText("剧情"), data->countStory, Data::GetStoryTotal(), "bar_sky"},
              {StaticText("成就"), data->countAchieve, Data::GetAchieveTotal(), "bar_mint"}};
  const Ref<SceneObject> first = Part("infoCollect");
  const Vec2 top = PositionOf(first);
  for (size_t i = 0; i < std::size(rows); ++i) {
    const Ref<SceneObject> row = i == 0 ? first : cloneObject(first, fmt::format("infoCollect_{}", i));
    Place(row, top - Vec2(0, kRowHeight * float(i)));
    const float share = std::clamp(float(rows[i].count) / float(std::max(rows[i].total, 1)), 0.0f, 1.0f);
    SetText(Child<engine::Label>(row, "labelInfo"), rows[i].name);
    SetText(Child<engine::Label>(row, "labelValue"), engine::Text::Fixed(share * 100, 1) + "%");
    SetSpriteName(Child<engine::Sprite>(row, "scroll/fill"), rows[i].bar);
    Child<engine::ProgressBar>(row, "scroll")->SetValue(share);
    FadeInLater(row, kFadeTime, kStagger * float(i));
  }
}

void UIChatPlayerInfo::btnMenu(const std::vector<std::string>& sArgs) {
  const auto index = sArgs.empty() ? std::nullopt : engine::Text::ToInt(sArgs[0]);
  if (!index || *index < 0 || *index >= std::ssize(listButton_)) return;
  const UIChatPlayerInfoButton& button = listButton_[*index];
  if (button.eventHD) GUtilListener::calledTime(button.eventHD, 0, {}, button.arg);
}

void UIChatPlayerInfo::animClose() {
  constexpr float kButtonTime = 0.09f, kStagger = 0.08f;
  if (!BeginClosing()) return;
  if (!viewOffset_) return destroy();  // closed before it started
  for (size_t i = 0; i < listButton_.size(); ++i) {
    const Ref<SceneObject> button = Part(ButtonName(i));
    if (!button) continue;
    TweenPosition::Begin(button, kButtonTime * float(i + 1), {kButtonIn, PositionOf(button).y, 0})->delay =
        kStagger * float(i);
  }
  TweenPosition::Begin(viewOffset_, kCloseTime, viewOffset_->LocalPosition() + Vec3(kCardWay, 0, 0))
      ->onFinished.Add({this, &UIChatPlayerInfo::destroy});
  engine::TweenAlpha::Begin(Owner(), kCloseTime, 0);
}

void UIChatPlayerInfo::Describe(engine::TypeInfo<UIChatPlayerInfo>& type) { METHODS(btnMenu, close); }

}  // namespace Tolvane
