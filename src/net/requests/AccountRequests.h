// Requests to the account server: registration, sign-in, passwords and bindings.
#pragma once

#include "net/requests/GameRequest.h"
