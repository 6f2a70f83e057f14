/*
 * Exposes the page's SendDepthMsg, with the full GameDepthData type included.
 */
#include "game/kit/GamePage.h"

#include "net/protocol/statistics.pb.h"

EXPOSE(GamePage, SendDepthMsg)
