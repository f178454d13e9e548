/*
 * Copies values recursively into trees of the JSON library and back, with one function for each
 * direction. Both count the levels from 0 and throw a TypeError beyond level 500, so a list that
 * contains itself ends in an error and not in a stack overflow. Records keep the order of their
 * keys in the tree, because ordered_json doesn't sort them.
 */
#include "platform/data/JsonTree.h"

using Tree = nlohmann::ordered_json;

// Real data is never nested this deeply, and the stack can take more.
constexpr int kDeepest = 500;

static void checkDepth(int depth)
{
    if (depth > kDeepest)
        throw TypeError("the data is nested too deeply, or contains itself");
}

static Tree treeOf(const Value& value, int depth)
{
    checkDepth(depth);
    if (value.isNull())
        return nullptr;
    if (value.kind() == Value::Kind::Boolean)
        return value.toBoolean();
    if (value.isText())
        return std::string(value.toText().view());
    if (value.isNumber()) {
        // Up to 2^53, a double holds each whole number exactly, so the comparison below finds
        // fractions: 3.0 is written as 3, and 2.5 stays as it is. NaN fails the first test and
        // also stays a double.
        double number = value.toNumber();
        // Write whole numbers without a fraction.
        if (std::abs(number) <= 9007199254740992)
            if (auto whole = value.to<int64_t>(); double(whole) == number)
                return whole;
        return number;
    }
    if (auto list = value.as<ListBase>()) {
        // Made as an array from the start, so that an empty list becomes [] and not null.
        Tree tree = Tree::array();
        for (int i = 0; i < list->size(); ++i)
            tree.push_back(treeOf(list->valueAt(i), depth + 1));
        return tree;
    }
    if (auto map = value.as<MapBase>()) {
        Tree tree = Tree::object();
        for (Value key : map->keyValues())
            tree[key.toText().str()] = treeOf(map->valueOf(key), depth + 1);
        return tree;
    }
    throw TypeError(value.toText() + " can't be written as JSON");
}

static Value valueOf(const Tree& tree, int depth)
{
    checkDepth(depth);
    switch (tree.type()) {
    case Tree::value_t::boolean: return tree.get<bool>();
    case Tree::value_t::number_integer: return tree.get<int64_t>();
    case Tree::value_t::number_unsigned: return tree.get<uint64_t>();
    case Tree::value_t::number_float: return tree.get<double>();
    case Tree::value_t::string: return Text(tree.get_ref<const std::string&>());
    case Tree::value_t::array: {
        auto list = make<Array>();
        for (auto& item : tree)
            list->push(valueOf(item, depth + 1));
        return list;
    }
    case Tree::value_t::object: {
        auto record = make<Record>();
        for (auto& [key, item] : tree.items())
            record->set(key, valueOf(item, depth + 1));
        return record;
    }
    // Null ends here, and so do the library's binary and discarded values.
    default: return nullptr;
    }
}

Tree toJsonTree(const Value& value) { return treeOf(value, 0); }
Value fromJsonTree(const Tree& tree) { return valueOf(tree, 0); }
