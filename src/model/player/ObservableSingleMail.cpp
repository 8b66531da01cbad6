#include "model/player/ObservableSingleMail.h"

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "proto/Reading.h"
#include "proto/mail.pb.h"

namespace Tolvane::Mirel::Data::Entity {

ObservableSingleMail::ObservableSingleMail() : loots_(std::make_shared<const LootObjects>()) {}

ObservableSingleMail::ObservableSingleMail(const mailmod::MailDetail& content)
    : Status_(content.status()),
      Readed_(content.readed()),
      mailID_(content.mailid()),
      title_(proto::Text(content.title())),
      from_(proto::Text(content.from())),
      content_(proto::Text(content.content())),
      receiveTime_(content.receivetime()),
      attachID_(std::to_string(content.attachid())),
      haveAttach_(content.haveattach()),
      loots_(std::make_shared<const LootObjects>(content.attachs())) {
  try {
    lootList_.Parse(*loots_);
  } catch (const std::exception& fault) {  // the other mails are to arrive all the same
    UtilLog::LogError("mail {}: {}", mailID_, fault.what());
  }
}

void ObservableSingleMail::Update(const mailmod::MailDetail& content) {
  auto mine = std::tie(Status_, Readed_);
  const auto given = std::tuple(content.status(), content.readed());
  if (mine == given) return;
  mine = given;
  SelfChange();
}

void ObservableSingleMail::Describe(engine::TypeInfo<ObservableSingleMail>& type) {
  using Self = ObservableSingleMail;
  type.Property("MailContentID", &Self::MailContentID, nullptr).Property("Title", &Self::Title, nullptr);
  type.Property("From", &Self::From, nullptr).Property("Content", &Self::Content, nullptr);
  type.Property("ReceiveTime", &Self::ReceiveTime, nullptr);
  PROPERTY(Status);
  PROPERTY(Readed);
  type.Property("HaveAttach", &Self::HaveAttach, nullptr).Property("AttachID", &Self::AttachID, nullptr);
}

}  // namespace Tolvane::Mirel::Data::Entity
