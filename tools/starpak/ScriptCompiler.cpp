/*
 * Compiles script source into SvmClass objects. The Lexer first splits the whole source into
 * tokens, and the Parser then walks through them by recursive descent, with one method for each
 * construct, and builds the tree of classes, statements and expressions directly. The position _at
 * is shared by all parser methods: each one starts at its first token and leaves _at behind its
 * last. The first error throws an Error with the file and line, so there is no partial result.
 */
#include "tools/starpak/ScriptCompiler.h"

#include "starpak/definition/starscript/ScriptLayouts.h"

#include <set>

namespace {

// For a String, text is the content without quotes and with escapes resolved, so only the kind
// tells the text "if" from the word if.
struct Token {
    enum Kind { Name, Number, String, Sign, End };
    Kind kind;
    std::string text;
    int line;
};

// Works on a view of the source and a reference to the file name, so both must outlive it.
class Lexer {
public:
    Lexer(std::string_view source, const std::string& file) : _rest(source), _file(file) {}

    std::vector<Token> all()
    {
        std::vector<Token> tokens;
        // The End token is added too, so the list is never empty and the parser can always look at
        // a current token.
        do
            tokens.push_back(next());
        while (tokens.back().kind != Token::End);
        return tokens;
    }

private:
    [[noreturn]] void fail(const std::string& what) const
    {
        throw Error(_file + ":" + std::to_string(_line) + ": " + what);
    }

    std::string take(size_t count)
    {
        // substr() shortens a count that is too large, so take(npos) takes the rest of the source.
        // All consumed text passes through here, which keeps _line correct even across comments
        // with several lines.
        std::string text(_rest.substr(0, count));
        _line += int(std::count(text.begin(), text.end(), '\n'));
        _rest.remove_prefix(text.size());
        return text;
    }
    template <class Is> size_t span(Is is, size_t from = 0) const
    {
        while (from < _rest.size() && is(_rest[from]))
            ++from;
        return from;
    }
    void skipBlanks()
    {
        for (;;) {
            // Blanks and comments can alternate, so the loop runs until neither is found.
            take(span([](char c) { return isspace(uint8_t(c)); }));
            if (_rest.starts_with("//")) {
                // The line break itself is left for the next round. In a comment on the last line,
                // find() returns npos and the rest is taken.
                take(_rest.find('\n'));
            } else if (_rest.starts_with("/*")) {
                size_t end = _rest.find("*/");
                if (end == _rest.npos)
                    fail("the comment has no end");
                take(end + 2);
            } else {
                return;
            }
        }
    }
    Token next()
    {
        skipBlanks();
        // The line is read after the blanks and before the token, so it is the one on which the
        // token starts.
        int line = _line;
        if (_rest.empty())
            return {Token::End, "the end", line};
        char c = _rest[0];
        auto isWord = [](char c) { return isalnum(uint8_t(c)) || c == '_' || c == '$'; };
        // Digits must be tested before names, because isWord accepts digits as well.
        if (isdigit(uint8_t(c)))
            return {Token::Number, take(numberLength()), line};
        if (isWord(c))
            return {Token::Name, take(span(isWord)), line};
        if (c == '"' || c == '\'')
            return {Token::String, string(c), line};
        // The first match wins, so a sign must come before any shorter sign with which it starts:
        // with "==" ahead of "===", the latter would be split into "==" and "=". Signs of one
        // character aren't listed, and are taken by the last line.
        static constexpr std::string_view kSigns[] = {">>>=", "===", "!==", ">>>",
            "<<=", ">>=", "&&=", "||=", "==", "!=", "<=", ">=", "&&", "||", "++", "--",
            "+=", "-=", "*=", "/=", "%=", "&=", "|=", "^=", "<<", ">>", ".<"};
        for (auto sign : kSigns)
            if (_rest.starts_with(sign))
                return {Token::Sign, take(sign.size()), line};
        return {Token::Sign, take(1), line};
    }
    size_t numberLength() const
    {
        auto isDigit = [](char c) { return isdigit(uint8_t(c)) != 0; };
        if (_rest.starts_with("0x") || _rest.starts_with("0X"))
            return span([](char c) { return isxdigit(uint8_t(c)); }, 2);
        size_t end = span(isDigit);
        // A dot belongs to the number only if a digit follows: "1.5" is one token, while "1.x"
        // gives "1", "." and "x".
        if (end + 1 < _rest.size() && _rest[end] == '.' && isDigit(_rest[end + 1]))
            end = span(isDigit, end + 1);
        if (end < _rest.size() && (_rest[end] == 'e' || _rest[end] == 'E')) {
            // Skips the "e" and a sign after it. In "2e-3", end is 1 and sign is 2, so the digits
            // are read from index 3 and the length is 4.
            size_t sign = end + 1 < _rest.size() && (_rest[end + 1] == '-' || _rest[end + 1] == '+') ? 2 : 1;
            end = span(isDigit, end + sign);
        }
        return end;
    }
    std::string string(char quote)
    {
        std::string text;
        take(1);
        for (;;) {
            // A text must end on its line. This also catches the end of the source, before
            // take(1)[0] would read from an empty string.
            if (_rest.empty() || _rest[0] == '\n')
                fail("the text has no closing quote");
            char c = take(1)[0];
            if (c == quote)
                return text;
            if (c != '\\') {
                text += c;
                continue;
            }
            char escaped = _rest.empty() ? '\0' : take(1)[0];
            if (escaped == 'u')
                text += Text::ofUnit(char16_t(std::strtol(take(4).c_str(), nullptr, 16))).view();
            else
                text += escaped == 'n' ? '\n' : escaped == 't' ? '\t' : escaped == 'r' ? '\r' : escaped;
        }
    }

    std::string_view _rest;
    const std::string& _file;
    int _line = 1;
};

// Creates a node and runs the given functions on it. The parser reads tokens inside these
// functions, so the order of their assignments must follow the order in the source.
template <class T, class... Fields> Ref<T> node(Fields... set)
{
    auto made = make<T>();
    (set(*made), ...);
    return made;
}

// Holds the tokens, the position and the known class names for one source. The file name is only
// referenced, and must outlive the parser.
class Parser {
public:
    Parser(std::vector<Token> tokens, const std::string& file) : _tokens(std::move(tokens)), _file(file) {}

    std::vector<Ref<SvmClass>> classes()
    {
        Text package = "";
        if (accept("package")) {
            package = dottedName();
            expect(";");
        }
        while (accept("import")) {
            std::string name = dottedName().str();
            // The short name leads to the full one: "import a.b.Coin;" maps Coin to a.b.Coin.
            // Without a dot, rfind() returns npos, and adding 1 gives 0, so the whole name is the
            // key.
            _classes[name.substr(name.rfind('.') + 1)] = name;
            expect(";");
        }
        // A class can use those below it, so all names must be known first.
        for (size_t i = 0; i + 1 < _tokens.size(); ++i)
            if (_tokens[i].kind == Token::Name && (_tokens[i].text == "class" || _tokens[i].text == "interface"))
                _classes[_tokens[i + 1].text] =
                    ((package.isEmpty() ? Text("") : package + ".") + _tokens[i + 1].text).str();
        std::vector<Ref<SvmClass>> all;
        while (now().kind != Token::End)
            all.push_back(classBody(package));
        return all;
    }

private:
    // ---- Tokens ----

    const Token& now() const { return _tokens[_at]; }
    // Limited to the last token, so looking ahead near the end returns End instead of reading past
    // the vector.
    const Token& after(size_t count = 1) const { return _tokens[std::min(_at + count, _tokens.size() - 1)]; }
    static bool is(const Token& token, std::string_view text)
    {
        // Texts and numbers never match, so a quoted "}" can't close a block. End doesn't match
        // either, so accept() can't move past it.
        return (token.kind == Token::Name || token.kind == Token::Sign) && token.text == text;
    }
    bool accept(std::string_view text)
    {
        if (!is(now(), text))
            return false;
        ++_at;
        return true;
    }
    [[noreturn]] void fail(const std::string& what) const
    {
        throw Error(_file + ":" + std::to_string(now().line) + ": " + what);
    }
    void expect(std::string_view text)
    {
        if (!accept(text))
            fail("\"" + std::string(text) + "\" is expected, not \"" + now().text + "\"");
    }
    Text name()
    {
        // Words that aren't in this set, such as get, set and each, can still be used as names.
        // They get their special meaning only where the parser asks for them.
        static const std::set<std::string> reserved{"class", "var", "function", "if", "else", "while", "for", "return",
            "new", "null", "true", "false", "this", "super", "try", "catch", "finally", "throw", "switch", "case",
            "break", "continue"};
        if (now().kind != Token::Name || reserved.contains(now().text))
            fail("a name is expected, not \"" + now().text + "\"");
        return _tokens[_at++].text;
    }
    Text dottedName()
    {
        Text all = name();
        while (accept("."))
            all += "." + name();
        return all;
    }

    // ---- Types ----

    // Returns the name of a type. It includes the package if the type was imported or is defined in this source.
    Text typeName()
    {
        if (accept("*"))
            return "Object";
        // "Vector.<Coin>" is read as the name Vector, then ".<", then the element type by
        // recursion. The element's name is completed with its package, and the whole is put
        // together as one text again.
        Text type = dottedName();
        if (accept(".<")) {
            Text element = typeName();
            expect(">");
            return type + ".<" + element + ">";
        }
        auto known = _classes.find(type.str());
        return known == _classes.end() ? type : Text(known->second);
    }
    Ref<ClassType> optionalType() { return ClassType::getClassType(accept(":") ? typeName() : Text()); }

    // ---- Classes ----

    Ref<SvmClass> classBody(const Text& package)
    {
        // The word is optional and leaves no trace in the class.
        accept("public");
        Ref<SvmClassAbstraction> kind = SvmClassAbstraction::Class_;
        if (accept("interface"))
            kind = SvmClassAbstraction::Interface;
        else
            expect("class");
        Text className = name();
        Text superClass = accept("extends") ? typeName() : Text();
        // Stays null without "implements", as opposed to an empty list.
        Ref<List<Text>> interfaces;
        if (accept("implements")) {
            interfaces = make<List<Text>>();
            do
                interfaces->push(typeName());
            while (accept(","));
        }
        expect("{");
        auto members = make<List<Ref<IClassMember>>>();
        while (!accept("}"))
            members->push(member());
        return make<SvmClass>(0, package, className, kind, superClass, interfaces, members, Text(), Text(""));
    }

    Ref<IClassMember> member()
    {
        bool isPublic = true, isStatic = false, isOverride = false, isFinal = false;
        // Modifiers can come in any order and number. The loop ends at the first token that isn't
        // one.
        for (;;) {
            if (accept("private") || accept("protected") || accept("internal"))
                isPublic = false;
            else if (accept("static"))
                isStatic = true;
            else if (accept("override"))
                isOverride = true;
            else if (accept("final"))
                isFinal = true;
            else if (!accept("public"))
                break;
        }
        // "static" directly before a brace starts an initializer rather than a member with a name.
        if (isStatic && is(now(), "{"))
            return node<StaticInitializer>([&](auto& r) { r.commands = block(); });
        if (is(now(), "var") || is(now(), "const")) {
            // Consumes one of the two words. For "var", the first accept() fails and the second
            // succeeds, so the result is false.
            bool isConstant = accept("const") || !accept("var");
            Text fieldName = name();
            auto type = optionalType();
            auto value = accept("=") ? expression() : nullptr;
            expect(";");
            return make<SvmField>(isPublic, isStatic, isConstant, fieldName, type, value);
        }
        if (!is(now(), "function"))
            fail("a class has \"var\", \"const\" and \"function\", not \"" + now().text + "\"");
        ++_at;
        Ref<SvmPropertyType> property;
        // The next token decides: "function get size()" defines a getter, but "function get()" a
        // method with the name get.
        if ((is(now(), "get") || is(now(), "set")) && !is(after(), "("))
            property = accept("get") ? SvmPropertyType::Getter.ref() : (accept("set"), SvmPropertyType::Setter.ref());
        auto made = function(name());
        made->isPublic = isPublic;
        made->isStatic = isStatic;
        made->isOverride = isOverride;
        made->isFinal = isFinal;
        made->propertyType = property;
        return made;
    }

    // Parses a function after its name.
    Ref<SvmFunction> function(Text functionName)
    {
        auto made = make<SvmFunction>();
        made->name = functionName;
        expect("(");
        auto parameters = make<FunctionCode::Parameters>();
        // The condition is tested again after a comma, so a comma after the last parameter is
        // accepted.
        while (!is(now(), ")")) {
            Text parameter = name();
            auto type = optionalType();
            parameters->push(make<SvmFunctionParameter>(parameter, type, accept("=") ? expression() : nullptr));
            if (!accept(","))
                break;
        }
        expect(")");
        made->setParameters(parameters);
        if (accept(":"))
            made->returnType = accept("void") ? Text("void") : typeName();
        // The functions of interfaces have no body.
        made->setCommands(accept(";") ? make<Statements>() : block());
        return made;
    }

    // ---- Statements ----

    Ref<Statements> block()
    {
        auto all = make<Statements>();
        expect("{");
        while (!accept("}"))
            statement(*all);
        return all;
    }
    // Parses a block or a single statement.
    Ref<Statements> body()
    {
        // A block in braces is read by statement() as well, so both forms give the same flat list.
        // A lone ";" gives an empty one.
        auto all = make<Statements>();
        statement(*all);
        return all;
    }

    template <class T, class Set> void add(Statements& to, int line, Set set)
    {
        // The node is pushed only after its parts are parsed. Its line is passed in by the caller
        // because the current token is already further on by then.
        auto made = node<T>(set);
        made->sourceLine = line;
        to.push(made);
    }
    Ref<Expression> inParentheses()
    {
        expect("(");
        auto value = expression();
        expect(")");
        return value;
    }
    // Parses a value, if there is one, and the ";" after it.
    Ref<Expression> optionalValue()
    {
        auto value = is(now(), ";") ? nullptr : expression();
        expect(";");
        return value;
    }

    void statement(Statements& to)
    {
        const int line = now().line;
        // Braces inside a function create no node: their statements are appended to the
        // surrounding list.
        if (is(now(), "{"))
            return to.append(*block());
        if (accept(";"))
            return;
        if (is(now(), "var") || is(now(), "const")) {
            variables(to);
            return expect(";");
        }
        // Only a function with a name is a definition. Without one, it is a value, and goes
        // through simple().
        if (is(now(), "function") && after().kind == Token::Name) {
            ++_at;
            return add<DefineFunctionCommand>(to, line, [&](auto& r) { r.function = function(name()); });
        }
        if (accept("if"))
            return add<SvmIfCommand>(to, line, [&](auto& r) {
                r.condition = inParentheses();
                r.commands = body();
                // An "else" is taken by the innermost "if" that is still being parsed, so it
                // belongs to the nearest one.
                if (accept("else"))
                    r.otherwise = body();
            });
        if (accept("while"))
            return add<WhileLoopCommand>(to, line, [&](auto& r) {
                r.condition = inParentheses();
                r.commands = body();
            });
        if (accept("do"))
            return add<DoWhileCommand>(to, line, [&](auto& r) {
                r.commands = body();
                expect("while");
                r.condition = inParentheses();
                expect(";");
            });
        if (accept("for"))
            return loop(to, line);
        if (accept("switch"))
            return add<SvmSwitchCommand>(to, line, [&](auto& r) { cases(r); });
        if (accept("return"))
            return add<ReturnCommand>(to, line, [&](auto& r) { r.value = optionalValue(); });
        if (accept("throw"))
            return add<ThrowCommand>(to, line, [&](auto& r) {
                r.value = expression();
                expect(";");
            });
        // The branches from here on that don't return share the expect(";") at the end. Those that
        // return have either read their ";" or, like "try", need none.
        if (accept("break"))
            add<BreakCommand>(to, line, [](auto&) {});
        else if (accept("continue"))
            add<ContinueCommand>(to, line, [](auto&) {});
        else if (accept("try"))
            return add<TryCommand>(to, line, [&](auto& r) { tryParts(r); });
        else if (accept("delete"))
            add<DeleteCommand>(to, line, [&](auto& r) { r.target = expression(); });
        else if (is(now(), "super") && is(after(), "(")) {
            ++_at;
            add<SuperConstructorCommand>(to, line, [&](auto& r) { r.arguments = arguments(); });
        } else
            simple(to);
        expect(";");
    }

    void variables(Statements& to)
    {
        // Skips "var" or "const", which are treated alike here. Each variable becomes a command of
        // its own: "var a = 1, b;" gives two, and the second has no value set.
        ++_at;
        do
            add<VarInitCommand>(to, now().line, [&](auto& r) {
                r.name = name();
                r.type = optionalType();
                if (accept("="))
                    r.value = expression();
            });
        while (accept(","));
    }

    // Parses an assignment or a call.
    void simple(Statements& to)
    {
        const int line = now().line;
        auto target = expression();
        // expression() has already consumed comparisons such as "==" and "<=", so a sign that ends
        // with "=" here is an assignment. For "+=", removing the "=" leaves "+" as the operation,
        // and for "=" nothing is left, which gives Operator::None.
        std::string sign = now().kind == Token::Sign ? now().text : "";
        if (sign.empty() || sign.back() != '=')
            return add<EvaluateExpressionCommand>(to, line, [&](auto& r) { r.expression = target; });
        ++_at;
        sign.pop_back();
        add<AssignmentCommand>(to, line, [&](auto& r) {
            r.target = target;
            r.operation = sign.empty() ? Operator::None : binaryOperator(sign);
            r.value = expression();
        });
        // Assignments aren't expressions, so "a = b = c" stops before the second "=". This gives a
        // clearer message than the missing ";" would.
        if (is(now(), "="))
            fail("an assignment is a statement of its own, and has no value");
    }

    void loop(Statements& to, int line)
    {
        const bool isEach = accept("each");
        expect("(");
        // Whether this is a loop over a collection shows only after the name and type, so the
        // position is kept for a second attempt. The name can't be read with expression(), because
        // "in" is also an operator, and "key in map" would become one value.
        const size_t start = _at;
        const bool declares = accept("var");
        if (now().kind == Token::Name) {
            Text variable = now().text;
            ++_at;
            // The type is null if the loop uses an existing variable instead of declaring one.
            auto type = declares ? optionalType() : nullptr;
            if (accept("in"))
                return add<ForEachCommand>(to, line, [&](auto& r) {
                    r.name = variable;
                    r.type = type;
                    // "for each" goes over the values, and plain "for" over the keys.
                    r.overKeys = !isEach;
                    r.collection = expression();
                    expect(")");
                    r.commands = body();
                });
        }
        if (isEach)
            fail("\"for each (var item in list)\" is expected");
        // Goes back to the first token after the parenthesis, so that "var" is read again by
        // variables(). All three parts can be empty: "for (;;)" gets no start, no condition and no
        // step.
        _at = start;
        add<ForLoopCommand>(to, line, [&](auto& r) {
            if (is(now(), "var"))
                variables(*r.start);
            else if (!is(now(), ";"))
                simpleOnes(*r.start);
            expect(";");
            r.condition = optionalValue();
            if (!is(now(), ")"))
                simpleOnes(*r.step);
            expect(")");
            r.commands = body();
        });
    }
    void simpleOnes(Statements& to)
    {
        do
            simple(to);
        while (accept(","));
    }

    void cases(SvmSwitchCommand& to)
    {
        to.value = inParentheses();
        expect("{");
        while (!accept("}")) {
            auto one = make<SvmSwitchCase>();
            one->sourceLine = now().line;
            // The default case is the one whose value is never set. It can stand anywhere, since
            // the cases keep their order.
            if (!accept("default")) {
                expect("case");
                one->value = expression();
            }
            expect(":");
            while (!is(now(), "case") && !is(now(), "default") && !is(now(), "}"))
                statement(*one->commands);
            to.cases->push(one);
        }
    }

    void tryParts(TryCommand& to)
    {
        to.commands = block();
        if (accept("catch")) {
            expect("(");
            to.errorName = name();
            // The type of the error is read, but not kept.
            optionalType();
            expect(")");
            to.onError = block();
        }
        if (accept("finally"))
            to.atEnd = block();
        else if (to.errorName.isNull())
            fail("\"try\" needs a \"catch\" or a \"finally\"");
    }

    // ---- Expressions ----

    static Operator binaryOperator(const std::string& sign)
    {
        // Depends on the order of the enum: the operators that are searched must lie from Add up
        // to, but not including, In. "in" is a word, and binary() handles it itself.
        for (int i = int(Operator::Add); i < int(Operator::In); ++i)
            if (signOf(Operator(i)).view() == sign)
                return Operator(i);
        return Operator::None;
    }
    // Returns the precedence of an operator between two values, or 0 if the token isn't one.
    static int rankOf(const Token& token)
    {
        // A higher number binds more tightly. 0 is kept for tokens that aren't operators, so the
        // ranks must start at 1.
        static const std::map<std::string, int> ranks{{"||", 1}, {"&&", 2}, {"|", 3}, {"^", 4}, {"&", 5}, {"==", 6},
            {"!=", 6}, {"===", 6}, {"!==", 6}, {"<", 7}, {">", 7}, {"<=", 7}, {">=", 7}, {"is", 7}, {"as", 7},
            {"in", 7}, {"<<", 8}, {">>", 8}, {">>>", 8}, {"+", 9}, {"-", 9}, {"*", 10}, {"/", 10}, {"%", 10}};
        auto rank = token.kind == Token::Sign || token.kind == Token::Name ? ranks.find(token.text) : ranks.end();
        return rank == ranks.end() ? 0 : rank->second;
    }

    Ref<Expression> expression()
    {
        // Both branches call expression() again, so "a ? b : c ? d : e" is read as "a ? b : (c ? d
        // : e)".
        auto condition = binary(1);
        if (!accept("?"))
            return condition;
        return node<ConditionalExpression>([&](auto& r) {
            r.condition = condition;
            r.value = expression();
            expect(":");
            r.otherwise = expression();
        });
    }

    Ref<Expression> binary(int least)
    {
        // Reads operators as long as their rank is at least least, which must be 1 or more. In "1
        // + 2 * 3", "+" has rank 9, so the right side is binary(10), which takes "2 * 3" as a
        // whole. In "8 - 3 - 2", binary(10) stops after 3, and the loop continues with 8 - 3 on
        // the left. With rank instead of rank + 1, it would become 8 - (3 - 2).
        auto left = unary();
        for (int rank = rankOf(now()); rank >= least; rank = rankOf(now())) {
            const std::string sign = _tokens[_at++].text;
            auto before = left;
            // "is" and "as" have a type on their right, not a value, so the name is completed by
            // typeName().
            if (sign == "is")
                left = node<InstanceOfExpression>([&](auto& r) { r.value = before, r.type = typeName(); });
            else if (sign == "as")
                left = node<CastExpression>([&](auto& r) { r.value = before, r.type = typeName(); });
            else
                left = node<BinaryExpression>([&](auto& r) {
                    r.left = before;
                    r.operation = sign == "in" ? Operator::In : binaryOperator(sign);
                    r.right = binary(rank + 1);
                });
        }
        return left;
    }

    Ref<Expression> unary()
    {
        static const std::map<std::string, Operator> signs{{"!", Operator::Not}, {"~", Operator::BitNot},
            {"+", Operator::Plus}, {"-", Operator::Negate}, {"typeof", Operator::TypeOf}, {"void", Operator::Void},
            {"++", Operator::Increment}, {"--", Operator::Decrement}};
        // A String token must be left out, because a text such as "!" would be found in the map.
        auto sign = now().kind == Token::String ? signs.end() : signs.find(now().text);
        if (sign == signs.end())
            return postfix();
        ++_at;
        // A minus directly before a number becomes part of the constant. This way, -2147483648 is
        // an integer, although 2147483648 alone doesn't fit into one.
        if (sign->second == Operator::Negate && now().kind == Token::Number)
            return number("-");
        return node<UnaryExpression>([&](auto& r) {
            r.operation = sign->second;
            // Calls itself, so that signs can be stacked, as in "!!ready".
            r.operand = unary();
        });
    }

    Ref<Expression> postfix()
    {
        // Each round wraps the value so far: "a.b[0](x)" becomes the call of element 0 of the
        // member b of a. "++" and "--" end the chain, because nothing can follow them.
        auto value = primary();
        for (;;) {
            auto before = value;
            if (accept(".")) {
                // After a dot, reserved words can be names, too.
                if (now().kind != Token::Name)
                    fail("a name is expected, not \"" + now().text + "\"");
                value =
                    node<AssociationExpressionString>([&](auto& r) { r.owner = before, r.name = _tokens[_at++].text; });
            } else if (accept("[")) {
                value = at(before);
            } else if (is(now(), "(")) {
                value = node<InvocationExpression>([&](auto& r) { r.function = before, r.arguments = arguments(); });
            } else if (is(now(), "++") || is(now(), "--")) {
                return node<PostfixExpression>([&](auto& r) {
                    r.operand = before;
                    r.operation = accept("++") ? Operator::Increment : (accept("--"), Operator::Decrement);
                });
            } else {
                return value;
            }
        }
    }

    // Parses the key after a "[".
    Ref<Expression> at(Ref<Expression> object)
    {
        auto key = expression();
        expect("]");
        // A constant integer gets a node of its own, which holds the key as an int: list[0] takes
        // this path, and list[i] the general one.
        if (auto position = as<IntegerExpression>(key))
            return node<AssociationExpressionInteger>(
                [&](auto& r) { r.owner = object, r.key = position->value.toInt(); });
        return node<AssociationExpression>([&](auto& r) { r.owner = object, r.key = key; });
    }

    Ref<Expressions> arguments()
    {
        expect("(");
        return listUpTo(")");
    }
    Ref<Expressions> listUpTo(const char* end)
    {
        auto all = make<Expressions>();
        // A comma before the end sign is accepted, and so is an empty list.
        while (!is(now(), end)) {
            all->push(expression());
            if (!accept(","))
                break;
        }
        expect(end);
        return all;
    }

    Ref<Expression> number(const std::string& sign = "")
    {
        std::string text = sign + _tokens[_at++].text;
        // The minus is removed before a hexadecimal number is converted, and applied afterwards:
        // "-0x10" gives -16.
        double value = text.starts_with("-0x") ? -wholeNumber(text.substr(1)) : wholeNumber(text);
        // The value must survive the conversion to 32 bits, and the text must have no dot: 1e3 is
        // an integer, while 1.0 and 4294967295 are doubles.
        if (value == toInt32(value) && text.find('.') == text.npos)
            return make<IntegerExpression>(toInt32(value));
        return make<DoubleExpression>(value);
    }

    Ref<Expression> primary()
    {
        if (now().kind == Token::Number)
            return number();
        if (now().kind == Token::String)
            return make<StringExpression>(_tokens[_at++].text);
        // Parentheses need no node, since the shape of the tree already holds the grouping.
        if (accept("(")) {
            auto value = expression();
            expect(")");
            return value;
        }
        if (accept("["))
            return node<ArrayExpression>([&](auto& r) { r.items = listUpTo("]"); });
        if (accept("{"))
            return record();
        if (is(now(), "true") || is(now(), "false"))
            return make<BooleanExpression>(_tokens[_at++].text == "true");
        if (accept("null"))
            return make<NullExpression>();
        if (accept("NaN"))
            return make<NaNExpression>();
        if (accept("this"))
            return make<VarExpression>("this");
        if (accept("super")) {
            expect(".");
            return node<SuperLookupExpression>([&](auto& r) { r.name = name(); });
        }
        if (accept("new"))
            return creation();
        if (accept("function"))
            return node<InnerFunctionExpression>(
                [&](auto& r) { r.function = function(is(now(), "(") ? Text("function") : name()); });
        Text known = name();
        // The name of a class that is imported or defined here always means the class, even if a
        // variable has the same name. Other names are left as variables.
        if (auto found = _classes.find(known.str()); found != _classes.end())
            return node<ClassExpression>([&](auto& r) { r.fqdn = found->second; });
        return make<VarExpression>(known);
    }

    Ref<Expression> creation()
    {
        // "new <int>[1, 2]" creates a vector with its items.
        if (accept("<"))
            return node<VectorInitExpression>([&](auto& r) {
                r.elementType = typeName();
                expect(">");
                expect("[");
                r.items = listUpTo("]");
            });
        return node<InstantiationExpression>([&](auto& r) {
            r.className = typeName();
            // The parentheses can be left out: "new Coin" sets no arguments.
            if (is(now(), "("))
                r.arguments = arguments();
        });
    }

    Ref<Expression> record()
    {
        return node<DynamicObjectExpression>([&](auto& r) {
            while (!is(now(), "}")) {
                if (now().kind != Token::Name && now().kind != Token::String && now().kind != Token::Number)
                    fail("a name is expected, not \"" + now().text + "\"");
                // names and values are parallel lists, so each round must add one entry to both. A
                // number is kept as a name exactly as it is written in the source.
                r.names->push(_tokens[_at++].text);
                expect(":");
                r.values->push(expression());
                if (!accept(","))
                    break;
            }
            expect("}");
        });
    }

    // Ends with the End token, on which now() and after() rely.
    const std::vector<Token> _tokens;
    size_t _at = 0;
    const std::string& _file;
    // The imported classes and those of this source, by their names without the package.
    std::map<std::string, std::string> _classes;
};

} // namespace

std::vector<Ref<SvmClass>> compileScript(const std::string& source, const std::string& file)
{
    // The tokens hold their own copies of the text, so the parser doesn't need the lexer any more.
    // It still refers to file, which lives until this call returns.
    return Parser(Lexer(source, file).all(), file).classes();
}
