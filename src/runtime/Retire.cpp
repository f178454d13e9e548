/*
 * Ends the callbacks of all the objects before visiting any of their references for release, so
 * that no callback finds fields already emptied.
 */
#include "runtime/Retire.h"

#include "runtime/Callbacks.h"
#include "runtime/Lives.h"

void retire(const std::vector<Ref<Object>>& objects)
{
    std::vector<const Object*> owners;
    for (auto& object : objects)
        owners.push_back(object.get());
    endCallbacks(std::move(owners));

    struct Releaser : ReferenceVisitor {
        bool reference(Object*) override { return true; }
    } releaser;
    for (auto& object : objects)
        object->visitReferences(releaser);
}
