#pragma once

#include "starpak/definition/starscript/clazz/SvmClass.h"

// The classes of a script's source, as packages hold them; README.md tells how one is written. An Error names the line
// that is wrong.
std::vector<Ref<SvmClass>> compileScript(const std::string& source, const std::string& file = "script");
