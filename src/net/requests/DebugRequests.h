// Requests for developers.
#pragma once

#include "net/requests/GameRequest.h"
