#pragma once

#include "runtime/Runtime.h"

// An entry of a LinkedListDictionary. Entries that aren't needed any more are kept in a pool and used again.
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

// A dictionary in which the newest key comes first. Replacing a value doesn't change the order.
class LinkedListDictionary : public Object {
    CLASS()
public:
    using Node = LinkedListDictionaryNode;

    ~LinkedListDictionary() override { removeAll(); }

    // Sets the value of the key, and returns the previous value.
    Value putValue(const Text& key, Value value);
    Value getValue(const Text& key, Value defaultValue = nullptr) const;
    bool containsKey(const Text& key) const { return find(key); }
    Value removeKey(const Text& key);
    void removeAll();

    PROPERTY int length() const { return _length; }
    // Returns the keys in their order, which begins with the newest one.
    PROPERTY Ref<List<Text>> keys() const;
    PROPERTY Ref<List<Text>> keysArray() const { return keys(); }
    // Reverses the order of the keys, so that the oldest one comes first.
    void reverseListOrder();

    UNLISTED const Node* head() const { return _nodes.head; }
    // Returns a pointer to the value, which is valid until the key is removed. Returns null if the key is missing.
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
    // Every key sets one of these bits, so that most searches for a missing key can stop early.
    uint64_t _marks = 0;
};
