// Requests of weapons and outfits.
#pragma once

#include "net/requests/GameRequest.h"
