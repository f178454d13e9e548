// Tests which mistakes in headers the build reports, and how.

#include "tests/Test.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

struct TheBuild : testing::Test {
    // A template for mkdtemp, which replaces the six X in this very string. The field holds the
    // real path only after SetUp.
    std::string folder = (std::filesystem::temp_directory_path() / "build-test-XXXXXX").string();

    void SetUp() override { std::filesystem::create_directory(std::string(mkdtemp(folder.data())) + "/src"); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    // Returns the error message for this header, or "" if the build accepts it.
    std::string objectionTo(const std::string& header, bool compiles = true)
    {
        std::ofstream(folder + "/src/Trap.h") << "#include \"runtime/Runtime.h\"\n" << header << "\n";
        // The steps are joined with &&, so the first one that fails ends the check. The paths of
        // the tools are relative, so the test must run from the root of the project.
        std::string command = "tools/names.py $F/stamp $F/src && python3 tools/classes.py $F/src $F/out all";
        if (compiles)
            command += " && " COMPILER " -std=c++20 -fsyntax-only -Isrc -I$F/src $(find $F/out -name classes.cpp)";
        // The parentheses send the output of all steps to one file.
        int failure = std::system(("F=" + folder + "; (" + command + ") >$F/said 2>&1").c_str());
        // The prefix makes the result differ from "" even if the failing step printed nothing.
        return failure ? "refused: " + sample::readFile(folder + "/said") : "";
    }
};

TEST_F(TheBuild, RefusesFieldsThatTheCollectorCannotSee)
{
    auto said = objectionTo(R"(
#include <functional>
class Box : public Object {
    CLASS()
    std::function<void()> hidden;
};
class Forgetful : public Box {
    Ref<Box> inner;
};
inline void use() { make<Forgetful>(); })");
    EXPECT_THAT(said, HasSubstr("the cycle collector can't look into this type"));
    EXPECT_THAT(said, HasSubstr("a class with fields must begin with CLASS()"));
    // The same field is accepted once it is marked UNSEEN.
    EXPECT_EQ(objectionTo("#include <functional>\nclass Box : public Object {\n    CLASS()\n    UNSEEN "
                          "std::function<void()> hidden;\n};"),
        "");
}

TEST_F(TheBuild, NamesTheLineThatItCannotRead)
{
    // A field before CLASS() is reported at the line of CLASS(), and a brace that is never closed
    // at the line where the class begins.
    std::pair<const char*, const char*> cases[] = {
        {"class A : public Object {\n    CLASS()\npublic:\n    void (*call)(int);\n};", "Trap.h:5"},
        {"class A : public Object {\n    CLASS()\npublic:\n    void f(int);\n    void f(Text);\n};", "Trap.h:6"},
        {"class A : public Object {\n    int x;\n    CLASS()\n};", "Trap.h:4"},
        {"class A : public Object {\n    CLASS()\n    void f() {\n};", "Trap.h:2"},
    };
    // The scripts already refuse these headers, so the slow compiler isn't needed.
    for (auto [header, place] : cases)
        EXPECT_THAT(objectionTo(header, false), HasSubstr(place)) << header;
}

TEST_F(TheBuild, RefusesTwoClassesOfOneName)
{
    std::ofstream(folder + "/src/Other.cpp") << "struct Row {\n    int a;\n};\n";
    EXPECT_THAT(objectionTo("struct Row {\n    Text b;\n};", false), HasSubstr("Row is also defined in"));
}

TEST_F(TheBuild, RefusesAnEngineThatKnowsTheGame)
{
    std::filesystem::create_directories(folder + "/src/client/rpc");
    std::filesystem::create_directories(folder + "/src/client/pm");
    std::ofstream(folder + "/src/client/pm/Player.h") << "class Player {};\n";
    std::ofstream(folder + "/src/client/rpc/Call.cpp") << "#include \"runtime/Runtime.h\"\n#include \"pm/Player.h\"\n";
    std::string check = "tools/layers.py $F/stamp $F/src";
    // Stops the test if the check passes, since there would be no message to look at.
    ASSERT_NE(std::system(("F=" + folder + "; " + check + " 2>$F/said").c_str()), 0);
    EXPECT_THAT(sample::readFile(folder + "/said"),
        HasSubstr("client/rpc/Call.cpp:2: error: the layer \"engine\" must not include"));
}
