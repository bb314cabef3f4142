// What nearly every source of the game includes anyway, compiled once.
#pragma once

#include "engine/pch.h"

#include "data/records/record_json.h"
#include "engine/app/engine.h"
