#pragma once

// Includes the whole runtime, which every file of the program can use.
#include "runtime/Bytes.h"
#include "runtime/Context.h"
#include "runtime/Enum.h"
#include "runtime/Geometry.h"
#include "runtime/ISvmNativeSuperClass.h"
#include "runtime/Signal.h"
