#pragma once

#include "runtime/Runtime.h"

class Container;

// A menu for test players: a column of buttons, the last of which is "Cancel". It closes at any choice.
class SimplePopupMenu2 : public Object {
    CLASS()
public:
    void addItem(Text label, Function<void()> handler) { _items.push_back({label, handler}); }
    // Shows the menu at this position in the parent. Replaces a menu that the parent already shows.
    void showMenu(Ref<Container> parent, double x, double y);

private:
    struct Item {
        Text label;
        Function<void()> handler;
    };
    std::vector<Item> _items;
};
