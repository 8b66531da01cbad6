// Requests that report how a battle ended.
#pragma once

#include "net/requests/GameRequest.h"
