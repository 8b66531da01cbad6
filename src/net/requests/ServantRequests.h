// Requests of servants' growth.
#pragma once

#include "net/requests/GameRequest.h"
