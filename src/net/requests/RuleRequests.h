// Requests of the activity play's rule modes.
#pragma once

#include "net/requests/GameRequest.h"
