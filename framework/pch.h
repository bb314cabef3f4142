// What nearly every source of the game includes anyway, compiled once.
#pragma once

#include "engine/pch.h"

#include "engine/app/engine.h"
#include "framework/va_dozavu.h"
