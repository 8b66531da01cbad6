// Requests of stories.
#pragma once

#include "net/requests/GameRequest.h"
