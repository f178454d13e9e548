/*
 * Fills the fields of a record from the options and child lines of one description line. For each
 * field, the layout calls the operator() for its type, which looks up the option through option()
 * and passes its word to the parse() for that type. A field without an option keeps the value it
 * had. Words that can stand for records or files are resolved by _names, and a word that doesn't
 * fit its field ends in _line.fail().
 */
#include "tools/starpak/RecordDescriber.h"

#include <nlohmann/json.hpp>

#include <numbers>
#include <sstream>

const DescriptionLine::Word* RecordDescriber::option(const char* name)
{
    // A field without a name can't be given as an option, and must not show up in known().
    if (!*name)
        return nullptr;
    // The name is noted before the lookup, so known() also contains the options that this line
    // leaves out.
    _known.insert(name);
    return _line.option(name);
}

void RecordDescriber::failWord(const std::string& word, const std::set<std::string>& known) const
{
    std::string all;
    for (auto& name : known)
        all += (all.empty() ? "" : ", ") + name;
    _line.fail("\"" + word + "\" must be one of: " + all);
}

double RecordDescriber::number(const std::string& name, const std::string& text) const
{
    double number = wholeNumber(text);
    // Empty text is refused separately, so it fails whatever wholeNumber() returns for it.
    if (text.empty() || std::isnan(number))
        _line.fail(name + " must be a number, not \"" + text + "\"");
    return number;
}

std::vector<std::string> RecordDescriber::pieces(const std::string& text, char separator) const
{
    // std::getline() keeps empty pieces in the middle but adds none at the end: "1,,2" gives three
    // pieces, "1,2," gives two, and empty text gives none.
    std::vector<std::string> pieces;
    std::istringstream in(text);
    for (std::string piece; std::getline(in, piece, separator);)
        pieces.push_back(piece);
    return pieces;
}

void RecordDescriber::parse(const char* name, const DescriptionLine::Word& word, bool& value)
{
    if (word.text != "true" && word.text != "false")
        _line.fail(std::string(name) + " must be true or false, not \"" + word.text + "\"");
    value = word.text == "true";
}

void RecordDescriber::parse(const char* name, const DescriptionLine::Word& word, int& value)
{
    value = _names.number(_line, name, word.text);
}

void RecordDescriber::parse(const char* name, const DescriptionLine::Word& word, double& value)
{
    value = number(name, word.text);
}

void RecordDescriber::parse(const char* name, const DescriptionLine::Word& word, Text& value)
{
    value = std::string_view(name) == "xml" ? _names.fileText(_line, word.text) : word.text;
}

static Value valueOf(const nlohmann::json& json)
{
    if (json.is_boolean())
        return json.get<bool>();
    // Integers must be tested first, because is_number() is true for them as well and would turn 5
    // into a double.
    if (json.is_number_integer())
        return json.get<int64_t>();
    if (json.is_number())
        return json.get<double>();
    if (json.is_string())
        return Text(json.get<std::string>());
    if (json.is_array()) {
        auto list = make<Array>();
        for (auto& item : json)
            list->push(valueOf(item));
        return list;
    }
    if (json.is_object()) {
        auto map = make<Dictionary>();
        for (auto& [key, item] : json.items())
            map->set(Text(key), valueOf(item));
        return map;
    }
    // JSON null ends up here.
    return nullptr;
}

void RecordDescriber::parse(const char*, const DescriptionLine::Word& word, Value& value)
{
    // A value that isn't valid JSON is a text, as in value=click.
    bool isList = word.text.starts_with("[") || word.text.starts_with("{");
    // Quotes keep a plain value as text: 5 becomes a number, but "5" stays a text. Lists and
    // objects are parsed even in quotes. The last argument makes the parser return a discarded
    // value instead of throwing.
    auto json = word.quoted && !isList ? nlohmann::json(word.text) : nlohmann::json::parse(word.text, nullptr, false);
    if (json.is_discarded() && isList)
        _line.fail("this isn't valid JSON: " + word.text);
    value = json.is_discarded() ? Value(Text(word.text)) : valueOf(json);
}

void RecordDescriber::parse(const char* name, const DescriptionLine::Word& word, Rectangle& value)
{
    auto sides = pieces(word.text, ',');
    if (sides.size() != 4)
        _line.fail(std::string(name) + " must be x,y,width,height");
    value = {number(name, sides[0]), number(name, sides[1]), number(name, sides[2]), number(name, sides[3])};
}

void RecordDescriber::operator()(const char* name, std::optional<Rectangle>& value)
{
    // emplace() runs only if the option exists, so the rectangle stays absent otherwise.
    if (auto* word = option(name))
        parse(name, *word, value.emplace());
}

void RecordDescriber::operator()(const char* name, Matrix& value)
{
    // The matrix that the field already has serves as the default if none of the options is given.
    std::optional<Matrix> given;
    (*this)(name, given);
    value = given.value_or(value);
}

void RecordDescriber::operator()(const char*, std::optional<Matrix>& value)
{
    bool given = false;
    auto part = [&](const char* name, double otherwise) {
        auto* word = option(name);
        given |= word != nullptr;
        return word ? number(name, word->text) : otherwise;
    };
    // scaleX and scaleY fall back to scale. For example, scale=2 scaleY=3 gives 2 and 3, and with
    // rotation=90 the matrix is about (0, 2, -3, 0). All the options are looked up even if the
    // first one is missing, so that each gets into known().
    double scale = part("scale", 1);
    double scaleX = part("scaleX", scale), scaleY = part("scaleY", scale);
    double angle = part("rotation", 0) * std::numbers::pi / 180;
    double x = part("x", 0), y = part("y", 0);
    if (given)
        value = Matrix{std::cos(angle) * scaleX, std::sin(angle) * scaleX, -std::sin(angle) * scaleY,
            std::cos(angle) * scaleY, x, y};
}

void RecordDescriber::operator()(const char* name, Ref<List<int>>& value)
{
    auto* word = option(name);
    if (!word)
        return;
    value = make<List<int>>();
    // Each piece may be a name or a number, as for a single int.
    for (auto& piece : pieces(word->text, ','))
        value->push(_names.number(_line, name, piece));
}

void RecordDescriber::operator()(const char* name, Ref<List<Text>>& value)
{
    auto* word = option(name);
    if (!word)
        return;
    value = make<List<Text>>();
    for (auto& piece : pieces(word->text, std::string_view(name) == "path" ? '.' : ','))
        value->push(piece);
}

void RecordDescriber::operator()(const char* name, Ref<Array>& value)
{
    Value given;
    (*this)(name, given);
    if (auto list = given.as<Array>())
        value = list;
    else if (!given.isUndefined())
        _line.fail(std::string(name) + " must be a list such as [1,\"two\"]");
}

void RecordDescriber::operator()(const char* name, fields::BlendMode field)
{
    static const std::set<std::string> modes{"auto", "multiply", "screen", "add", "erase", "overlay"};
    if (auto* word = option(name)) {
        if (!modes.contains(word->text))
            failWord(word->text, modes);
        field.value = word->text;
    }
}

void RecordDescriber::operator()(const char* name, fields::Word field)
{
    if (auto* word = option(name)) {
        std::set<std::string> words(field.words.begin(), field.words.end());
        if (!words.contains(word->text))
            failWord(word->text, words);
        field.value = word->text;
    }
}

void RecordDescriber::operator()(const char*, fields::Translations field)
{
    // Each child line is one string: its first word is the id, and its options are the languages,
    // as in "greeting en=Hello de=Hallo". Marking it as used keeps records() from trying it as a
    // record.
    for (auto& child : _line.children) {
        child.used = true;
        for (auto& [language, word] : child.options)
            field.value.addEntry(language, child.kind(), word.text);
    }
}
