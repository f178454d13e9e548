#pragma once

// The language ground in one line; every file of the program may use all of it.
#include "runtime/Bytes.h"
#include "runtime/Context.h"
#include "runtime/Enum.h"
#include "runtime/Geometry.h"
#include "runtime/ISvmNativeSuperClass.h"
#include "runtime/Signal.h"
