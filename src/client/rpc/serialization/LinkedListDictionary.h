#pragma once

#include "runtime/Runtime.h"

// One key of a LinkedListDictionary. Those that are done with wait in one list for the next to need them.
struct LinkedListDictionaryNode {
    Text key;
    Value value;
    LinkedListDictionaryNode* next = nullptr;

    static LinkedListDictionaryNode* fromPool()
    {
        if (!_pool) [[unlikely]]
            fillPool();
        return std::exchange(_pool, _pool->next);
    }
    static void toPool(LinkedListDictionaryNode* node)
    {
        node->key = nullptr;
        node->value = nullptr;
        node->next = std::exchange(_pool, node);
    }

private:
    static void fillPool();
    static inline LinkedListDictionaryNode* _pool = nullptr;
};

// Values by key. A new key goes to the head; a replaced value keeps its place.
class LinkedListDictionary : public Object {
    CLASS()
public:
    using Node = LinkedListDictionaryNode;

    ~LinkedListDictionary() override { removeAll(); }

    // Answers the value that the key had.
    Value putValue(const Text& key, Value value);
    Value getValue(const Text& key, Value defaultValue = nullptr) const;
    bool containsKey(const Text& key) const { return find(key); }
    Value removeKey(const Text& key);
    void removeAll();

    PROPERTY int length() const { return _length; }
    // From the head on.
    PROPERTY Ref<List<Text>> keys() const;
    PROPERTY Ref<List<Text>> keysArray() const { return keys(); }
    // The oldest key becomes the head.
    void reverseListOrder();

    UNLISTED const Node* head() const { return _nodes.head; }
    // The value of a key, until that is removed; null without the key.
    UNLISTED const Value* find(const Text& key) const;

private:
    struct Nodes {
        Node* head = nullptr;
        void visitReferences(ReferenceVisitor& visitor)
        {
            for (Node* node = head; node; node = node->next)
                visitor.visit(node->value);
        }
    };
    static uint64_t markOf(const Text& key) { return uint64_t(1) << (key.hash() & 63); }

    Nodes _nodes;
    int _length = 0;
    // A bit for each key that came: most searches for a key that isn't there end here.
    uint64_t _marks = 0;
};
