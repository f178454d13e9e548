/*
 * Reaches members by name, creates objects through their class records, lets a script answer for a
 * native object, and wires objects together in contexts. Calls by name end in the ordinary C++
 * members, so overridden setters and default arguments still apply. A native part asks its bound
 * script first and uses its own member when the script doesn't know the name. The header included
 * near the end needs the classes above it, so the test reaches the proxy class through a function
 * that is defined after it.
 */
#include "tests/Test.h"

// ---- A class whose setter is overridden ----

class Symbol : public Object {
    CLASS()
public:
    PROPERTY double y() const { return _y; }
    PROPERTY virtual void setY(double y) { _y = y; }
    void scroll(double by, int times = 2) { setY(_y + by * times); }
    static Text register_() { return "registered"; }
    // The underscore lets this stand beside the member function scroll in C++; by name both are
    // called scroll, one on the class record and one on the object.
    static Text scroll_(Text symbol) { return "scrolled " + symbol; }
    static constexpr const char* ALIGN = "left";
    static int count(Ref<Array> of = nullptr) { return of ? of->size() : made; }
    Text land(Text where, Rest beside = {}) { return where + ":" + beside->toString(); }

    static inline int made = 3;

private:
    double _y = 0;
    Text _misspeltNmae = "kept";
};

class BentSymbol : public Symbol {
    CLASS(scriptable)
public:
    explicit BentSymbol(double shear = 0.5) : shear(shear) {}
    void setY(double y) override
    {
        Symbol::setY(y);
        skew = y * shear;
    }
    virtual Text say(Text word, int times) { return word + times; }
    PROPERTY virtual int size() const { return 1; }

    double skew = 0;
    double shear;
};

TEST(Class, KnowsItsMembersByName)
{
    auto symbol = make<BentSymbol>();
    // The text becomes the number 10, and the setter computes 10 * 0.5 = 5.
    symbol->setReflectedProperty("y", "10");
    EXPECT_EQ(symbol->skew, 5) << "the property goes through the setter of the subclass";
    // Private fields can be read too, under the name the code has.
    EXPECT_EQ(symbol->getReflectedProperty("_misspeltNmae"), Value("kept"));
    EXPECT_EQ(symbol->getReflectedProperty("made"), Value(3));
    EXPECT_EQ(symbol->getReflectedProperty("ALIGN"), Value("left"));
    EXPECT_TRUE(symbol->hasReflectedProperty("register")) << "the C++ name is register_, because register is a keyword";
    EXPECT_FALSE(symbol->hasReflectedProperty("z"));
    EXPECT_THROW(symbol->getReflectedProperty("z"), Error);
    EXPECT_EQ(symbol->toString(), "[class BentSymbol]");

    auto scroll = symbol->getReflectedProperty("scroll").as<Callable>();
    const Value by[] = {1, 5};
    // Passing one value leaves times at 2, so y is 10 + 1 * 2 = 12; the next call passes both and
    // adds 1 * 5.
    scroll->call({by, 1});
    EXPECT_EQ(symbol->y(), 12) << "a missing parameter has its default value";
    scroll->call(by);
    EXPECT_EQ(symbol->y(), 17);

    const Value cherry = "cherry";
    EXPECT_EQ(Symbol::record().getStatic("scroll").as<Callable>()->call({&cherry, 1}), Value("scrolled cherry"))
        << "the class has its own operation of that name";

    auto land = symbol->getReflectedProperty("land").as<Callable>();
    const Value places[] = {"left", "middle", 3};
    EXPECT_EQ(land->call(places), Value("left:middle,3")) << "the last parameter gets all remaining values";
    EXPECT_EQ(land->call({places, 1}), Value("left:"));
    EXPECT_EQ(symbol->land("left", {"middle", 3}), "left:middle,3");
}

TEST(Class, IsFoundByEitherSpellingAndMakesObjects)
{
    for (auto name : {"com.orvanta.client.common.tasks.AbstractTask", "com.orvanta.client.common.tasks::AbstractTask"})
        EXPECT_EQ(Class::named(name).qualifiedName(), "com.orvanta.client.common.tasks::AbstractTask");
    EXPECT_THROW(Class::named("no.such.Thing"), Error);
    EXPECT_THROW(Class::named("runtime.ScriptObject").newInstance(), Error);

    const Value shear = 2;
    auto made = as<BentSymbol>(BentSymbol::record().newInstance({&shear, 1}));
    EXPECT_EQ(made->shear, 2);
    EXPECT_EQ(as<BentSymbol>(BentSymbol::record().newInstance())->shear, 0.5);
    EXPECT_TRUE(made->classOf().isA(Symbol::record()));
    Symbol::record().setStatic("made", 4);
    EXPECT_EQ(Symbol::count(), 4);
    // The static outlives this test, and another test expects 3.
    Symbol::made = 3;
}

// ---- A script that overrides a function of its native class ----

class TestScript : public Object, public virtual ScriptObject {
    CLASS()
public:
    Value invokeOverridingFunction(const Text& name, Values arguments) override
    {
        if (name != "say")
            return Value::unknownMember();
        // The proxied name leads to the native say(). Calling say() itself would ask this script
        // again, without end.
        auto past = part->getReflectedProperty("__svm_super_proxy__say").as<Callable>();
        return "script " + past->call(arguments).toText();
    }
    Value invokeOverridingGetter(const Text& name) override
    {
        return name == "size" ? Value(9) : Value::unknownMember();
    }
    // The result tells whether the script took the value; if so, the native setter isn't run. The
    // value is noted in either case.
    bool invokeOverridingSetter(const Text& name, const Value& value) override
    {
        written = value;
        return name == "y";
    }

    void setNativeBridge(Ref<ISvmNativeSuperClass> nativePart) override { part = as<BentSymbol>(nativePart); }

    Ref<BentSymbol> part;
    Value written;
};

static const Class& proxyOfBentSymbol();

TEST(NativePartOfAScript, AsksTheBoundScriptFirst)
{
    auto part = as<BentSymbol>(proxyOfBentSymbol().newInstance());
    EXPECT_EQ(part->say("a", 1), "a1");
    auto script = make<TestScript>();
    // Binding also hands the part to the script through setNativeBridge(), which
    // invokeOverridingFunction() relies on.
    as<ISvmNativeSuperClass>(part)->___$_setNativeSuperClassInstance(script);
    EXPECT_EQ(part->say("a", 1), "script a1");
    EXPECT_EQ(part->size(), 9);
    // The script doesn't override scroll(), but the setY(0 + 3 * 1) inside it goes to the script.
    part->scroll(3, 1);
    EXPECT_EQ(script->written, Value(3.0));
    EXPECT_EQ(part->y(), 0) << "the script took the value";
    EXPECT_EQ(part->getReflectedProperty("__svm_super_proxy__size"), Value(1));
}

// ---- Objects in a context ----

class Answer : public Object {
    CLASS()
public:
    int amount = 5;
};
class SpecialAnswer : public Answer {
    CLASS()
};
class Wallet : public Object {
    CLASS()
public:
    static inline Ref<Wallet> instance;
    ON_INIT void start() { instance = this; }
    ON_DESTROY void stop() { instance = nullptr; }
    HANDLES void onAnswer(Ref<Answer> answer) { log += (Text("wallet") + answer->amount).view(); }

    std::string log;
};
class Chamber : public Object {
    CLASS()
public:
    INJECT Ref<Wallet> wallet;
    INJECT_ID("chips") Ref<Object> chips;
    INJECT Ref<Context> context;
    INJECT Function<void(Ref<Object>)> send;
    // This handler has an order and so runs before the wallet's, though the wallet belongs to the
    // outer context.
    HANDLES_IN_ORDER(1) void onAnswer(Ref<Answer>) { wallet->log += "room "; }
    HANDLES void onSpecial(Ref<SpecialAnswer>) { wallet->log += " special"; }
};

TEST(Context, InjectsAndStartsObjectsAndSendsThemMessages)
{
    auto application = make<Context>();
    auto wallet = make<Wallet>();
    application->add(wallet);
    application->add(make<Array>(), "chips");
    application->build();
    EXPECT_EQ(Wallet::instance, wallet);

    // The inner context finds beans of the outer one, not the other way round.
    auto rooms = make<Context>(application);
    auto room = make<Chamber>();
    rooms->add(room, "room");
    rooms->build();
    EXPECT_EQ(room->chips, application->get("chips"));
    EXPECT_EQ(room->context, rooms);
    EXPECT_EQ(rooms->get("room"), room);
    EXPECT_FALSE(application->get("room"));

    // A handler for Answer also gets the derived SpecialAnswer, and a message sent in the inner
    // context reaches the outer one.
    room->send(make<SpecialAnswer>());
    EXPECT_EQ(wallet->log, "room wallet5 special");
    rooms->destroy();
    wallet->log = "";
    application->send(make<SpecialAnswer>());
    EXPECT_EQ(wallet->log, "wallet5");

    auto lonely = make<Context>();
    // Without an outer context there is no wallet to inject, so build() fails.
    lonely->add(make<Chamber>());
    EXPECT_THROW(lonely->build(), Error);
    application->destroy();
    EXPECT_FALSE(Wallet::instance);
}

// ---- An enumeration ----

class Fruit : public Enum {
    CLASS()
public:
    static Constant<Fruit> Cherry, Lemon;
};

TEST(Enum, ListsItsConstantsAsDeclared)
{
    // The list holds copies of the constants, and each still refers to the same object.
    for (auto fruit : {Fruit::Cherry, Fruit::Lemon})
        EXPECT_EQ(fruit->ordinal(), fruit.ref() == Fruit::Cherry ? 0 : 1) << "a copy is the same constant";
    EXPECT_EQ(constantsOf<Fruit>()->size(), 2);
    EXPECT_EQ(constantNamed<Fruit>("Lemon"), Fruit::Lemon);
    EXPECT_EQ(Fruit::Lemon->ordinal(), 1);
    // Null gives null, but an unknown name is an error, and case matters.
    EXPECT_FALSE(constantNamed<Fruit>(nullptr));
    EXPECT_THROW(constantNamed<Fruit>("lemon"), Error);
    EXPECT_EQ(Value(Fruit::Cherry).toText(), "Cherry");
    EXPECT_EQ(Fruit::record().getStatic("Lemon"), Value(Fruit::Lemon));
}

#include "tests/runtime/ClassTest.classes.h"

const Class& proxyOfBentSymbol() { return BentSymbol_SvmSuperClassProxy::record(); }
