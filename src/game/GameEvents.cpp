/*
 * Holds the one instance of each event, so that senders and listeners share it.
 */
#include "game/GameEvents.h"

Event<const GameReadyDataModel&> GameEvents::readyPageFilled;
Event<int> GameEvents::lastLevelPassed;
Event<const GameEvents::Evaluated&> GameEvents::evaluationGameOver;
Event<> GameEvents::faultRead, GameEvents::settledLate, GameEvents::evaluationLeft;
Event<wire::GuidEnum> GameEvents::noviceStepDone;
