// Requests of the mailbox.
#pragma once

#include "net/requests/GameRequest.h"
