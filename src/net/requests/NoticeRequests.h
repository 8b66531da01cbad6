// Requests for notices, and for the state of the game server.
#pragma once

#include "net/requests/GameRequest.h"
