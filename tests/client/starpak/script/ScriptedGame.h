/*
 * Puts script text into a package, registers that package in the shared library, then creates
 * objects of its classes and calls their functions by name. run() chains these steps: it wraps a
 * body in a class of its own, loads it, creates an instance and invokes the function. The
 * environment, signals and library are global state, so SetUp() prepares them before a test and
 * TearDown() clears the library and unsets the environment afterwards.
 */
#pragma once

#include "OrvixEnvironment.h"
#include "common/CommonSignals.h"
#include "common/utils/AspectHooks.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SvmNativeSuperClassManager.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"
#include "tests/Test.h"
#include "tests/client/starpak/SamplePackage.h"

// A test that loads scripts from a package.
struct ScriptedGame : testing::Test {
    void SetUp() override
    {
        OrvixEnvironment::current = OrvixEnvironment::Dev;
        CommonSignals::init();
        // The callback captures a plain pointer, so it holds no reference of its own to the list.
        CommonSignals::notifyError->add(errors, [list = errors.get()](Text error) { list->push(error); });
        SvmNativeSuperClassManager::instance()->registerAll();
    }
    void TearDown() override
    {
        RaraPakLibrary::clearLibrary();
        aspects::restart();
        OrvixEnvironment::current = nullptr;
        Lives::collectSoon();
    }

    // Writes the script into a package and loads it.
    Ref<RaraPak> load(const std::string& source, Text name = "modules.starpak", int version = 14)
    {
        PackageWriter writer;
        writer.setVersion(version, 0, 0);
        writer.addScript(source, "test.script");
        auto pak = readWhole(writer, name);
        RaraPakLibrary::registerLibrary(pak);
        return pak;
    }
    static Ref<Object> create(Text className, Ref<Array> arguments = nullptr)
    {
        return RaraUtils::createInstance(className, arguments);
    }
    static Value call(const Ref<Object>& object, Text function, std::vector<Value> arguments = {})
    {
        return RaraUtils::getProperty(object, function).to<Ref<SvmFunctionClosure>>()->invoke(make<Array>(arguments));
    }
    // Returns the result of a function with this body.
    Value run(const std::string& body)
    {
        // The counter rises before it is used: the first body becomes class Run1 in Run1.starpak,
        // the second Run2. Several bodies can thus be loaded in one test without sharing a name.
        Text className = Text("Run") + ++_runs;
        load("class " + className.str() + " { function run() {" + body + "} }", className + ".starpak");
        return call(create(className), "run");
    }

    Ref<List<Text>> errors = make<List<Text>>();

private:
    int _runs = 0;
};
