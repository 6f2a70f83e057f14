/*
 * Holds the one EXPOSE line that goes with MessageListener's COMPONENT declaration.
 */
#include "net/MessageListener.h"

EXPOSE(MessageListener)
