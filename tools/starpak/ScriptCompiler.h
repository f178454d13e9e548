#pragma once

#include "starpak/definition/starscript/clazz/SvmClass.h"

// Compiles the source of a script to the classes that a package contains. README.md describes the language. Throws an
// Error that names the line with the mistake.
std::vector<Ref<SvmClass>> compileScript(const std::string& source, const std::string& file = "script");
