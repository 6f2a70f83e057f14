/*
 * Exposes TabPanl, whose virtual methods do nothing until a panel overrides them.
 */
#include "home/TabPanl.h"

EXPOSE(TabPanl, isNeedRefresh, SendRequest, Leave, RefulshTips, ShowGuide)
