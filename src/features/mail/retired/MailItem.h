// Classes without behaviour, which older templates and scripts may still name.
#pragma once

namespace Tolvane {

class MailItem : public engine::Component {};
class MailSpecial : public engine::Component {};
class MailSystemManagerViewModel : public engine::Object {};

}  // namespace Tolvane
