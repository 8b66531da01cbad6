#include "features/mail/MailContentInfo.h"

#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/player/ObservableSingleMail.h"
#include "proto/loot_info.pb.h"

namespace Tolvane {
namespace {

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

std::string MailInfo::Day() const {
  constexpr int kLength = 10;
  return engine::Text::Slice16(ReceiveTime_, 0, kLength);
}

}  // namespace Tolvane
