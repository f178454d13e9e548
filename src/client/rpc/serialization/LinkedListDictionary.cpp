#include "rpc/serialization/LinkedListDictionary.h"

void LinkedListDictionaryNode::fillPool()
{
    constexpr int count = 1024;
    auto* nodes = new LinkedListDictionaryNode[count];
    for (int i = 0; i + 1 < count; ++i)
        nodes[i].next = &nodes[i + 1];
    _pool = nodes;
}

const Value* LinkedListDictionary::find(const Text& key) const
{
    if (!(_marks & markOf(key)))
        return nullptr;
    // Most keys differ in their length or their first letter.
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
    ++_length;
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
    // Off the list first: what a value lets go of may look here.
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
