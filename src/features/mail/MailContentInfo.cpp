#include "features/mail/MailContentInfo.h"

#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/player/ObservableSingleMail.h"
#include "proto/loot_info.pb.h"

namespace Tolvane {
namespace {

constexpr int kDayLength = 10;  // of "2026-12-24"
constexpr int kKnownKinds[] = {
#define RES_TYPE(name, number) number,
#include "core/ResTypes.inc"
#undef RES_TYPE
};

}  // namespace

MailInfo::MailInfo(const Mirel::Data::Entity::ObservableSingleMail& mail)
    : MailID_(mail.MailContentID()),
      Title_(mail.Title()),
      From_(mail.From()),
      Content_(mail.Content()),
      HaveAttach_(mail.HaveAttach()),
      ReceiveTime_(mail.ReceiveTime()),
      AttachID_(mail.AttachID()) {
  for (const lootmod::LootObject& loot : mail.Loots()) {
    if (std::ranges::count(kKnownKinds, loot.type()) != 0)
      Attachs.push_back({loot.type(), loot.id(), loot.value(), GMath::Sum(0, loot.num())});
    else
      UtilLog::LogError("mail {} brings something of the unknown kind {}", MailID_, loot.type());
  }
}

int MailInfo::Date() const {
  return engine::Text::ToInt(engine::Text::Replace(ReceiveTime_.substr(0, kDayLength), "-", "")).value_or(0);
}

std::string MailInfo::Day() const { return Date() == 0 ? ReceiveTime_ : ReceiveTime_.substr(0, kDayLength); }

}  // namespace Tolvane
