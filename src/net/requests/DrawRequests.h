// Requests that draw servants and weapons.
#pragma once

#include "net/requests/GameRequest.h"
