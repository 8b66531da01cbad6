// Requests of the guild.
#pragma once

#include "net/requests/GameRequest.h"
