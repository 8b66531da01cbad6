// Requests of the expedition that go to paths of their own.
#pragma once

#include "net/requests/GameRequest.h"
