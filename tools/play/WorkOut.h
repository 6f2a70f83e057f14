#pragma once
#include "engine/Random.h"
#include "tools/play/Person.h"

// In these games people search for the answer, and most of their time goes into what is wrong.
bool IsSearched(int game);

// How long a steady person works on the board that the game shows now.
Person::Work WorkOut(int number, const SingleGameBase& game, engine::Random& chance);
