// Requests of the servants that guild members lend each other.
#pragma once

#include "net/requests/GameRequest.h"
