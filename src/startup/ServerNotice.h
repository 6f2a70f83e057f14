#pragma once
#include "foundation/MiscUtils.h"

// Asks what the server has to tell about this version: a maintenance, or a newer version.
void AskServerNotice(WebCallback answered, WebCallback failed);
