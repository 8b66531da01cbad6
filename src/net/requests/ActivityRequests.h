// Requests of activities, of the tutorial's records and of role mirrors.
#pragma once

#include "net/requests/GameRequest.h"
