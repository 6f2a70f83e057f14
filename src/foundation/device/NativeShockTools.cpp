/*
 * Lists the buzzing calls for `EXPOSE`, `CallShock` with both signatures.
 */
#include "foundation/device/NativeShockTools.h"

EXPOSE(NativeShockTools, Instance, CallShockBothPlat, GameCallShock, (CallShock, int64_t),
       (CallShock, std::vector<int64_t>, int))
