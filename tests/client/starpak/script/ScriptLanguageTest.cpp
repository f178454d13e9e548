/*
 * Checks the script language by its results: source text is compiled and run, and the value is
 * compared with a table. Other tests compare the messages of the compiler and the text that nodes
 * print, or build command trees by hand, such as nodes with a missing part. Those trees run in a
 * class made directly from them or after a round through a package.
 */
#include "starpak/definition/starscript/ScriptLayouts.h"
#include "tests/client/starpak/script/ScriptedGame.h"
#include "tools/starpak/ScriptCompiler.h"

struct ScriptLanguage : ScriptedGame {};

TEST_F(ScriptLanguage, ComputesAsTheContentRelies)
{
    struct Case {
        const char* expression;
        Value result;
    };
    // Several rows pin down order and conversion. In 5 & 3 | 8 ^ 1 the parts are 1 and 9, joined
    // to 9; from left to right it would be 8. The remainder takes the sign of its left side, so 3
    // + -3 is 0. A sum beyond int goes on as a larger number, 'coins: ' + 5 + 1.0 joins text from
    // the left, and int(3.9) drops the fraction.
    const Case cases[] = {
        {"1 + 2 * 3 - 4 / 8", 6.5},
        {"7 % 4 + -7 % 4", 0},
        {"2147483647 + 1", 2147483648.0},
        {"'coins: ' + 5 + 1.0", "coins: 51"},
        {"null + 1", 1},
        {"isNaN(undefined + 1)", true},
        {"1 < 2 && !(2 < 1) || false", true},
        {"null == undefined", true},
        {"null === undefined", false},
        {"'5' == 5", true},
        {"'5' === 5", false},
        {"0 == null", false},
        {"5 & 3 | 8 ^ 1", 9},
        {"-1 >>> 28", 15},
        {"1 << 4 >> 2", 4},
        {"true ? 'a' : 'b'", "a"},
        {"typeof 'a' + typeof null + typeof trace", "stringobjectfunction"},
        {"'Fish'.length + 'Fish'.indexOf('s')", 6},
        {"'a,b'.split(',')[1].toUpperCase()", "B"},
        {"(2.5).toFixed(2) + (255).toString(16)", "2.50ff"},
        {"[3, 4, 5].slice(1).join('-')", "4-5"},
        {"{speed: 3}.speed", 3},
        {"'speed' in {speed: 3}", true},
        {"Math.max(1, 3, 2) + Math.floor(2.7)", 5},
        {"parseInt('12px') + parseFloat('0.5')", 12.5},
        {"int(3.9) + int('4')", 7},
        {"3 is int && !(3.5 is int) && 'a' is String", true},
        {"('a' as Array) == null", true},
        {"new Vector.<int>().length + new <int>[4, 5][1]", 5},
        {"int.MAX_VALUE", 2147483647},
    };
    for (auto& one : cases)
        EXPECT_EQ(run(std::string("return ") + one.expression + ";"), one.result) << one.expression;
}

TEST_F(ScriptLanguage, RunsStatements)
{
    // The values tell which steps ran. The first loop adds 0, 1, 2, 4 and 5, as 3 is skipped and 6
    // ends it. In the switch, 1 falls through into 2 and gives ab. A finally block runs on
    // continue and break too: 0f, f, 2f, f. A jump or return inside finally discards the pending
    // return or error. Operands are read from left to right, so a + change() + a * 10 is 1 + 1 +
    // 50. Variables belong to the function, so later survives from one round to the next.
    const std::pair<const char*, Value> cases[] = {
        {"var sum:int = 0; for (var i:int = 0; i < 10; i++) { if (i == 3) continue; if (i == 6) break; sum += i; } "
         "return sum;",
            12},
        {"var n = 0; while (true) { n++; if (n > 4) return n; }", 5},
        {"var n = 0; do { n++; } while (n < 3); return n;", 3},
        {"var all = ''; for each (var v:String in ['a', 'b']) all += v; for (var k in {x: 1, y: 2}) all += k; return "
         "all;",
            "abxy"},
        {"var all = ''; for (var i = 0; i < 5; i++) switch (i) { case 1: all += 'a'; case 2: all += 'b'; break; "
         "default: all += '-'; } "
         "return all;",
            "-abb--"},
        {"var log = ''; try { log += 'a'; throw new Error('no', 7); } catch (e) { log += e.message + e.errorID; } "
         "finally { log += 'f'; } "
         "return log;",
            "ano7f"},
        {"try { throw {coins: 5}; } catch (e) { return e.coins; }", 5},
        {"try { return 1; } finally { var x = 2; }", 1},
        {"try { return 1; } finally { return 2; }", 2},
        {"var o = {a: 1, b: 2}; delete o.a; o['c'] = o.b++ + ++o.b; return o.a + ':' + o.b + ':' + o.c;",
            "undefined:4:6"},
        {"var list = []; list[2] = 'c'; return list.length;", 3},
        {"var i:int = 7 / 2; var s:String = 5; var n:Number; var b:Boolean = 'false'; return i + s + n + b;",
            "350true"},
        {"function twice(x) { return x * 2; } var add = function (x, y = 10) { return x + y; }; return add(twice(3)) + "
         "add(1, 1);",
            18},
        {"var count = 0; var step = function () { count++; }; step(); step(); return count;", 2},
        {"var a = 1; if (a > 1) return 'big'; else if (a == 1) return 'one'; return 'small';", "one"},
        {"var log = ''; for (var i = 0; i < 4; i++) { try { if (i == 1) continue; if (i == 3) break; log += i; } "
         "finally { "
         "log += 'f'; } } return log;",
            "0ff2ff"},
        {"function f(n) { try { if (n == 0) throw 'end'; return f(n - 1) + n; } catch (e) { return e; } } return f(3);",
            "end123"},
        {"var a = 1; function change() { a = 5; return 1; } return a + change() + a * 10;", 52},
        {"var f = function (x) { return 'old' + x; }; function change() { f = null; return 1; } return f(change());",
            "old1"},
        {"var x = 0; x = x || 3; var y = x && x > 2 ? !x : x; return x + ':' + y;", "3:false"},
        {"for (var i = 0; i < 3; i++) { if (i > 0 && later != i - 1) return 'lost'; var later = i; } return later;", 2},
        {"var n = 0; for (var i = 0; i < 3; i++) { try { return 'lost'; } finally { n++; continue; } } return n;", 3},
        {"var n = 0; do { try { throw 'lost'; } finally { n++; continue; } } while (n < 3); return n;", 3},
        {"switch (1) { case 1: try { throw 'lost'; } finally { break; } } return 'on';", "on"},
        {"var last; for each (last in [1, 2]) { } return last;", 2},
        {"var x = 1;", nullptr},
    };
    for (auto& [body, result] : cases)
        EXPECT_EQ(run(body), result) << body;
}

TEST_F(ScriptLanguage, ALongFunctionLeavesTheStackAsItIs)
{
    // A value left behind by one statement would add up 100000 times here, and so would handling
    // that nests deeper with the length of the body.
    std::string body = "var text = 'abc'; var n = 0;";
    for (int i = 0; i < 100'000; ++i)
        body += "n = text.length;";
    EXPECT_EQ(run(body + "return n;"), 3);
}

TEST_F(ScriptLanguage, TellsWhatIsWrongInTheSource)
{
    // Gives none if the source compiles, so a mistake that is let through fails the comparison as
    // well.
    auto errorOf = [](const char* source) {
        try {
            compileScript(source, "Fish.script");
        } catch (const Error& error) {
            return error.message();
        }
        return Text("none");
    };
    EXPECT_EQ(errorOf("class Fish {\n  var speed = 3\n}"), "Fish.script:3: \";\" is expected, not \"}\"");
    EXPECT_EQ(errorOf("class Fish {\n\n  swim() {}\n}"),
        "Fish.script:3: a class has \"var\", \"const\" and \"function\", not \"swim\"");
    EXPECT_EQ(errorOf("class Fish { function swim() { a = b = c; } }"),
        "Fish.script:1: an assignment is a statement of its own, and has no value");
    EXPECT_EQ(errorOf("class Fish { var name = \"Nemo; }"), "Fish.script:1: the text has no closing quote");
}

TEST_F(ScriptLanguage, NodesTellTheirSource)
{
    auto statements = compileScript(
        "class Fish { function swim() {"
        " for (var i:int = 0; i < 3; i++) { this.speed += list[i] * 2; } return super.swim(i, -1); } }")[0]
                          ->functions()[0]
                          ->commands();
    // The parentheses around the condition and the product are not in the source; they show how
    // the parser grouped the parts.
    EXPECT_EQ(statements[0]->toString(), "for ({ var i:int = 0; } (i < 3); { i++; }) { this.speed += (list[i] * 2); }");
    EXPECT_EQ(statements[1]->toString(), "return super.swim(i, -1);");
}

// The item type is named in the call, so that references to derived types, such as SvmIfCommand,
// are converted to Ref<Command> in the braces.
template <class T> static Ref<List<Ref<T>>> listOf(std::initializer_list<Ref<T>> items)
{
    return make<List<Ref<T>>>(std::vector<Ref<T>>(items));
}

// Expressions are missing in damaged packages, and in packages for a later version of the game.
TEST_F(ScriptLanguage, AMissingExpressionIsAnErrorOnlyWhereItRuns)
{
    // These commands are left without a part that they need when they run, such as the condition
    // of the loop or the operand of count.
    auto whileLoop = make<WhileLoopCommand>();
    auto call = make<EvaluateExpressionCommand>();
    call->expression = make<InvocationExpression>();
    auto count = make<EvaluateExpressionCommand>();
    count->expression = make<PostfixExpression>();
    auto record = make<EvaluateExpressionCommand>();
    auto names = make<DynamicObjectExpression>();
    names->names->push("speed");
    record->expression = names;
    for (Ref<Command> broken : std::initializer_list<Ref<Command>>{
             whileLoop, call, count, record, make<DeleteCommand>(), make<AssignmentCommand>(), make<ThrowCommand>()}) {
        SCOPED_TRACE(broken->classOf().name().view());
        // The condition decides whether the broken command runs. With false the function has to
        // end normally with null, so building and calling it must not trip over the missing part;
        // with true it is a NullError.
        auto choice = make<SvmIfCommand>();
        choice->condition = make<VarExpression>("isNew");
        choice->commands->push(broken);
        auto function = make<SvmFunction>();
        function->name = "run";
        function->setParameters(listOf<SvmFunctionParameter>({make<SvmFunctionParameter>("isNew")}));
        function->setCommands(listOf<Command>({choice}));
        auto fish = make<SvmClass>(0, "new", "Fish", nullptr, nullptr, nullptr, listOf<IClassMember>({function}));
        auto object = fish->newInstance();
        EXPECT_EQ(ScriptedGame::call(object, "run", {false}), nullptr);
        EXPECT_THROW(ScriptedGame::call(object, "run", {true}), NullError);
    }
    // Add more values than there are names.
    names->values->push(make<IntegerExpression>(3));
    // There is one name but two values. The 3 belongs to speed, and the 4 has no name and is
    // passed over.
    names->values->push(make<IntegerExpression>(4));
    EXPECT_EQ(names->evaluateFor(nullptr).to<Ref<Record>>()->get("speed"), 3);
}

TEST_F(ScriptLanguage, OldPackagesDeclareNoVariables)
{
    auto chain = [](std::initializer_list<Ref<ChainElement>> elements) {
        auto expression = make<VarChainExpression>();
        expression->elements = listOf<ChainElement>(elements);
        return expression;
    };
    auto variable = [](Text name) {
        auto element = make<VarElement>();
        element->name = name;
        return element;
    };
    // The tree below stands for: speed = start; speed += names.length; return speed +
    // this.names[0]. speed is not declared anywhere, so the first assignment has to create it.
    // With start 3 and names [40] this gives 3, then 4, then 44.
    auto set = make<SetCommand>();
    set->target = chain({variable("speed")});
    set->value = chain({variable("start")});
    auto add = make<AddCommand>();
    add->target = chain({variable("speed")});
    add->value = chain({variable("names"), variable("length")});
    auto first = make<AssociativeGetElement>();
    first->key = make<IntegerExpression>();
    auto sum = make<ComputationalExpression>();
    sum->left = chain({variable("speed")});
    sum->right = chain({make<ThisDirectiveElement>(), variable("names"), first});
    auto giveBack = make<ReturnCommand>();
    giveBack->value = sum;
    auto function = make<SvmFunction>();
    function->name = "run";
    function->setParameters(listOf<SvmFunctionParameter>({make<SvmFunctionParameter>("start")}));
    function->setCommands(listOf<Command>({set, add, giveBack}));
    auto list = make<ArrayExpression>();
    list->items->push(make<IntegerExpression>(40));
    auto names = make<SvmField>(true, false, false, "names", nullptr, list);

    // The same class is written, read back and run for three package versions. The library is
    // cleared at the end of a round, so old.Fish in the next one comes from the new package.
    for (int version : {8, 11, 12}) {
        auto fish =
            make<SvmClass>(0, "old", "Fish", nullptr, nullptr, nullptr, listOf<IClassMember>({names, function}));
        PackageWriter writer;
        writer.setVersion(version, 0, 0);
        writer.add(fish);
        RaraPakLibrary::registerLibrary(readWhole(writer, Text("old") + version));
        EXPECT_EQ(call(create("old.Fish"), "run", {3}), Value(44)) << version;
        RaraPakLibrary::clearLibrary();
    }
}
