// Requests of runes.
#pragma once

#include "net/requests/GameRequest.h"
