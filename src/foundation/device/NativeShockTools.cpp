#include "foundation/device/NativeShockTools.h"

EXPOSE(NativeShockTools, CallShockBothPlat, GameCallShock)
