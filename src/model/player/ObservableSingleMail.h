// One mail.
#pragma once

#include <memory>
#include <string>

#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"
#include "model/bag/LootList.h"

namespace mailmod {
class MailDetail;
}

namespace Tolvane::Mirel::Data::Entity {

class ObservableSingleMail : public PropertyChangeedObservable {
 public:
  ObservableSingleMail();
  explicit ObservableSingleMail(const mailmod::MailDetail& content);
  void Update(const mailmod::MailDetail& content);  // status and whether it was read; tells only what is new

  const std::string& MailContentID() const { return mailID_; }
  const std::string& Title() const { return title_; }
  const std::string& From() const { return from_; }
  const std::string& Content() const { return content_; }
  const std::string& ReceiveTime() const { return receiveTime_; }
  PUBLISHED(std::string, Status);
  PUBLISHED(bool, Readed);

  // What it brings
  bool HaveAttach() const { return haveAttach_; }
  const std::string& AttachID() const { return attachID_; }
  const LootObjects& Loots() const { return *loots_; }
  Entity::LootList& LootList() { return lootList_; }  // the same, sorted

  static void Describe(engine::TypeInfo<ObservableSingleMail>& type);

 private:
  std::string mailID_, title_, from_, content_, receiveTime_, attachID_;
  bool haveAttach_ = false;
  std::shared_ptr<const LootObjects> loots_;
  Entity::LootList lootList_;
};

}  // namespace Tolvane::Mirel::Data::Entity
