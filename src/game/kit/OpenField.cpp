/*
 * Has `GamePiece::Make` build the items on the field's own object.
 */
#include "game/kit/OpenField.h"

#include "game/kit/SingleGameBase.h"

EXPOSE(OpenField, Clear)

GamePiece& OpenField::Make(const TypeInfo& item) { return GamePiece::Make(item, Host()); }
