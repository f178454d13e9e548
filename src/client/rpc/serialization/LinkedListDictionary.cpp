#include "rpc/serialization/LinkedListDictionary.h"

void LinkedListDictionaryNode::fillPool()
{
    constexpr int count = 1024;
    auto* nodes = new LinkedListDictionaryNode[count];
    for (int i = 0; i + 1 < count; ++i)
        nodes[i].next = &nodes[i + 1];
    _pool = nodes;
}

// Most dictionaries have only a few keys, so a search simply follows the nodes. But a server can send a million keys in
// one object. Dictionaries that are longer than this have an additional index. It is stored outside of them, to keep
// the short ones small.
constexpr int kLong = 100;

using Places = std::map<std::string_view, LinkedListDictionaryNode*>;

static auto& placesOfLong()
{
    static auto& places = *new std::unordered_map<const LinkedListDictionary*, Places>;
    return places;
}

static LinkedListDictionaryNode* findInLong(const LinkedListDictionary& dictionary, const Text& key)
{
    auto [known, isNew] = placesOfLong().try_emplace(&dictionary);
    Places& places = known->second;
    if (isNew)
        for (auto* node = dictionary.head(); node; node = node->next)
            places.emplace(node->key.orEmpty(), const_cast<LinkedListDictionaryNode*>(node));
    auto found = places.find(key.orEmpty());
    return found == places.end() || found->second->key != key ? nullptr : found->second;
}

const Value* LinkedListDictionary::find(const Text& key) const
{
    if (!(_marks & markOf(key)))
        return nullptr;
    if (_length > kLong) {
        auto* node = findInLong(*this, key);
        return node ? &node->value : nullptr;
    }
    // Compare the lengths and the first letters first, because most keys differ there.
    std::string_view wanted = key.orEmpty();
    for (Node* node = _nodes.head; node; node = node->next)
        if (auto own = node->key.orEmpty();
            own.size() == wanted.size() && (own.empty() || own[0] == wanted[0]) && node->key == key)
            return &node->value;
    return nullptr;
}

Value LinkedListDictionary::putValue(const Text& key, Value value)
{
    if (auto* old = const_cast<Value*>(find(key)))
        return std::exchange(*old, std::move(value));
    Node* node = Node::fromPool();
    node->key = key;
    node->value = std::move(value);
    node->next = std::exchange(_nodes.head, node);
    _marks |= markOf(key);
    if (++_length > kLong)
        if (auto known = placesOfLong().find(this); known != placesOfLong().end())
            known->second.emplace(node->key.orEmpty(), node);
    return {};
}

Value LinkedListDictionary::getValue(const Text& key, Value defaultValue) const
{
    auto* value = find(key);
    return value ? *value : defaultValue;
}

Value LinkedListDictionary::removeKey(const Text& key)
{
    for (Node** link = &_nodes.head; *link; link = &(*link)->next) {
        if ((*link)->key != key)
            continue;
        placesOfLong().erase(this);
        Node* node = std::exchange(*link, (*link)->next);
        Value value = std::move(node->value);
        Node::toPool(node);
        --_length;
        return value;
    }
    return nullptr;
}

void LinkedListDictionary::removeAll()
{
    if (_length > kLong)
        placesOfLong().erase(this);
    // Empty the list first, because a value that is released here may access this dictionary.
    for (Node* node = std::exchange(_nodes.head, nullptr); node;)
        Node::toPool(std::exchange(node, node->next));
    _length = 0;
    _marks = 0;
}

Ref<List<Text>> LinkedListDictionary::keys() const
{
    auto keys = make<List<Text>>();
    for (Node* node = _nodes.head; node; node = node->next)
        keys->push(node->key);
    return keys;
}

void LinkedListDictionary::reverseListOrder()
{
    Node* reversed = nullptr;
    for (Node* node = _nodes.head; node;) {
        Node* next = std::exchange(node->next, reversed);
        reversed = std::exchange(node, next);
    }
    _nodes.head = reversed;
}
