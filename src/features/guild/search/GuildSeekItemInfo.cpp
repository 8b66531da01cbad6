#include "features/guild/search/GuildSeekItemInfo.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstallation.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/ui/TextLayout.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GuildImg.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using engine::TextLayout;
using Mirel::Data::Entity::GuildBuff;
using Mirel::Data::Entity::GuildInfoHelper;
using Mirel::View::Panel::GuildRequestPanel;

void GuildSeekItemInfo::Awake() { OnClick(Btn, {this, &GuildSeekItemInfo::ItemClick}); }

void GuildSeekItemInfo::SetInfo(const GuildSimple& info, BtnType type) {
  data_ = info;
  isRequestItem_ = type == BtnType::request;
  Show(time, isRequestItem_);
  Show(fighting, !isRequestItem_);
  Show(number, !isRequestItem_);
  CancelCalls("ShowRemainTime");
  if (isRequestItem_) {
    const int64_t now = GUtilTime::toUtcTimestamp();
    if (info.RequestTime > now) UtilLog::Log("UtcTimestamp is later than server time");
    data_.RequestTime = std::min(info.RequestTime, now);
    CallEvery("ShowRemainTime", 0, 1);
  }

  const GuildRequestPanel& screen = *GuildRequestPanel::current;
  const bool hasRoom = screen.CanRequest(info.Count);
  const TypeCsvInstallation* row = GuildInfoHelper::GetInstance().GetGuildLevelCsv();
  SetText(Name, TextLayout::Escape(info.Name));
  SetText(FightingValue, Grouped(info.CombatEffectiveness));
  IconWidget->SetView(info);
  SetText(NumberValue, fmt::format("{}/{}", info.Count, row ? row->population_upper_limit : 0));
  SetTint(NumberValue, hasRoom ? Kit::kCream : Kit::kRose);
  Show(LockIcon, !hasRoom);
  Show(requestIcon, !isRequestItem_ && screen.IsRequest(info.ID));
  Hide(SelectIcon);
}

void GuildSeekItemInfo::ShowRemainTime() {
  const int64_t end = data_.RequestTime + Constants::Number("ASSOCIATION_ADMITTANCE_TIME");
  const int64_t left = end - GUtilTime::toUtcTimestamp();
  if (left > 0) return SetText(timeValue, StaticText("TimeLeft", UIUtil::GetTimeFormat(left)));
  CancelCalls("ShowRemainTime");
  GuildRequestPanel::current->ReFreshRequestList();
}

void GuildSeekItemInfo::ItemClick() {
  if (isRequestItem_) return;
  if (current) current->DisSelect();
  current = this;
  Select();
}

void GuildSeekItemInfo::Select() {
  GuildRequestPanel::current->OpenInfoView(data_.ID, data_);
  Show(SelectIcon);
}

void GuildSeekItemInfo::DisSelect() { Hide(SelectIcon); }

void GuildSeekItemInfo::OnDisable() { CancelCalls("ShowRemainTime"); }

void GuildSeekItemInfo::Describe(engine::TypeInfo<GuildSeekItemInfo>& type) {
  FIELDS(Btn, IconWidget, Name, FightingValue, NumberValue, timeValue, fighting, number, time, SelectIcon, LockIcon,
         requestIcon);
  METHODS(ShowRemainTime);
}

// The chosen guild

void GuildSelectedInfoView::SetInfo(const GuildSimple& info) {
  SetText(Name, TextLayout::Escape(info.Name));
  SetText(Slogan, TextLayout::Escape(info.Slogan));
  SetText(bossInfo, TextLayout::Escape(info.PresidentName));
  SetText(guildLv, fmt::format("Lv.{}", info.PresidentLevel));
  IconWidget->SetView(info);

  const TypeCsvInstallation* row = GuildInfoHelper::GetInstance().GetGuildLevelCsv();
  const bool isBlessed = row && info.Buff >= 1 && info.Buff <= GuildBuff::kCount;
  Show(blessing, isBlessed);
  if (!isBlessed) return;
  SetSpriteName(BuffIcon, row->buff_icon(info.Buff));
  SetText(BuffText, GameTables().GetName(row->buff_name(info.Buff)));
}

void GuildSelectedInfoView::Describe(engine::TypeInfo<GuildSelectedInfoView>& type) {
  FIELDS(IconWidget, Name, Slogan, bossInfo, guildLv, BuffText, BuffIcon, blessing, requestRemainTime);
}

}  // namespace Tolvane
