// Requests of chapters and levels.
#pragma once

#include "net/requests/GameRequest.h"
