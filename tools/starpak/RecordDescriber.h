#pragma once

#include "tools/starpak/Description.h"
#include "tools/starpak/RecordKinds.h"

// Finds the records and files to which a description refers by their names.
class DescriptionNames {
public:
    virtual ~DescriptionNames() = default;
    // Returns the number that a word stands for in this field. This can be the id of a record, or that of the contents
    // of a file.
    virtual int number(const DescriptionLine& line, const std::string& field, const std::string& word) = 0;
    virtual std::string fileText(const DescriptionLine& line, const std::string& name) = 0;
    // Returns the record that a line describes, or null if it describes none.
    virtual Ref<IRaraPakSerializationObject> record(const DescriptionLine& line) = 0;
};

// Sets the fields of a record. RecordLayouts::of() calls this object once for each field. The value is taken from the
// option with the field's name, or from the lines below.
class RecordDescriber {
public:
    RecordDescriber(const DescriptionLine& line, DescriptionNames& names) : _line(line), _names(names) {}

    // A description can contain the fields of all versions.
    bool since(int, int = 0, int = 0) const { return true; }
    // Returns the names of all options that the record has.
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
            // Descriptions name files instead of containing bytes.
        } else {
            auto found = records<T>(name);
            if (found.size() > 1)
                _line.fail("there can be only one record for " + std::string(name));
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

    // Returns the records for a field. They are below a child line that consists of the field's name, or they are child
    // lines themselves, if they are of the right kind.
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
                    line.fail(line.kind() + " isn't allowed below " + name);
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
