// Requests that fetch what a battle is made of.
#pragma once

#include "net/requests/GameRequest.h"
