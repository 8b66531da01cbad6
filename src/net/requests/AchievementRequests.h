// Requests of achievements and quests.
#pragma once

#include "net/requests/GameRequest.h"
