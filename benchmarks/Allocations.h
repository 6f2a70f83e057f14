#pragma once

// How often memory was asked for since the start; frames that only move things must not.
extern long allocations;
