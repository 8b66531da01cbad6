// Requests of the bag.
#pragma once

#include "net/requests/GameRequest.h"
