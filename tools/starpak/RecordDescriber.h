#pragma once

#include "tools/starpak/Description.h"
#include "tools/starpak/RecordKinds.h"

// What a description can refer to.
class DescriptionNames {
public:
    virtual ~DescriptionNames() = default;
    // The number that a field of that name holds for a word: the id of a thing, or of a file's bytes.
    virtual int number(const DescriptionLine& line, const std::string& field, const std::string& word) = 0;
    virtual std::string fileText(const DescriptionLine& line, const std::string& name) = 0;
    // The record that a line describes; null when it describes none.
    virtual Ref<IRaraPakSerializationObject> record(const DescriptionLine& line) = 0;
};

// Fills the fields that a layout names from the options of a line, and from the lines below it.
class RecordDescriber {
public:
    RecordDescriber(const DescriptionLine& line, DescriptionNames& names) : _line(line), _names(names) {}

    // All of them, whatever the version.
    bool since(int, int = 0, int = 0) const { return true; }
    // The options that the record knows.
    const std::set<std::string>& known() const { return _known; }

    template <class T> void operator()(const char* name, T& value)
    {
        if (auto* word = option(name))
            parse(name, *word, value);
    }
    void operator()(const char*, Matrix& value);
    void operator()(const char* name, std::optional<Matrix>& value);
    void operator()(const char* name, std::optional<Rectangle>& value);
    template <class T> void operator()(const char* name, Ref<T>& value)
    {
        if constexpr (std::derived_from<T, Enum>) {
            if (auto* word = option(name))
                value = constantOf<T>(word->text);
        } else if constexpr (std::same_as<T, Bytes>) {
            // Bytes are given as files.
        } else {
            auto found = records<T>(name);
            if (found.size() > 1)
                _line.fail("only one record can be the " + std::string(name));
            if (!found.empty())
                value = found[0];
        }
    }
    template <class T> void operator()(const char* name, Ref<List<Ref<T>>>& value)
    {
        if (auto found = records<T>(name); !found.empty())
            value = make<List<Ref<T>>>(found);
    }
    void operator()(const char* name, Ref<List<int>>& value);
    void operator()(const char* name, Ref<List<Text>>& value);
    void operator()(const char* name, Ref<Array>& value);
    template <class T> void operator()(const char* name, fields::Optional<T> field) { (*this)(name, field.value); }
    void operator()(const char* name, fields::Twips field) { (*this)(name, field.value); }
    void operator()(const char* name, fields::WholeTwips field) { (*this)(name, field.value); }
    void operator()(const char* name, fields::Thousandths field) { (*this)(name, field.value); }
    void operator()(const char* name, fields::PoolText field) { (*this)(name, field.value); }
    void operator()(const char* name, fields::BlendMode field);
    void operator()(const char* name, fields::Word field);
    void operator()(const char* name, fields::Translations field);
    template <class E> void operator()(const char* name, fields::ByteCode<E> field) { (*this)(name, field.value); }

private:
    const DescriptionLine::Word* option(const char* name);
    double number(const std::string& name, const std::string& text) const;
    std::vector<std::string> pieces(const std::string& text, char separator) const;
    [[noreturn]] void failWord(const std::string& word, const std::set<std::string>& known) const;

    void parse(const char* name, const DescriptionLine::Word& word, bool& value);
    void parse(const char* name, const DescriptionLine::Word& word, int& value);
    void parse(const char* name, const DescriptionLine::Word& word, double& value);
    void parse(const char* name, const DescriptionLine::Word& word, Text& value);
    void parse(const char* name, const DescriptionLine::Word& word, Value& value);
    void parse(const char* name, const DescriptionLine::Word& word, Rectangle& value);

    template <class E> Ref<E> constantOf(const std::string& word)
    {
        std::set<std::string> names;
        for (auto constant : constantsOf<E>()) {
            if (constant->name().toLower() == Text(word).toLower())
                return constant;
            names.insert(constant->name().str());
        }
        failWord(word, names);
    }

    // Below a line that says the field's name, or right below if they are of its kind.
    template <class T> std::vector<Ref<T>> records(const char* name)
    {
        std::vector<Ref<T>> found;
        for (auto& child : _line.children) {
            if (child.used)
                continue;
            bool isGroup = child.kind() == name && child.words.size() == 1 && !newRecord(child.kind());
            for (auto& line : isGroup ? child.children : std::vector{child}) {
                auto record = as<T>(_names.record(line));
                if (record)
                    found.push_back(record);
                else if (isGroup)
                    line.fail(line.kind() + " can't stand below " + name);
                child.used |= record || isGroup;
            }
            child.used |= isGroup;
        }
        return found;
    }

    const DescriptionLine& _line;
    DescriptionNames& _names;
    std::set<std::string> _known;
};
