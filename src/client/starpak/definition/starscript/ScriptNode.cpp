/*
 * Looks up a node's package tag by its runtime class and fills the node from a record. Evaluation
 * is rejected unless a node class overrides apply().
 */
#include "starpak/definition/starscript/ScriptNode.h"

#include "starpak/definition/RaraPakTagId.h"
#include "starpak/definition/starscript/ScriptLayouts.h"

Ref<RaraPakTagId> ScriptNode::getPakTagId()
{
    // Built once from all tag constants. at() throws for a class that has no tag.
    static const auto& tags = *[] {
        auto* all = new std::unordered_map<const Class*, Ref<RaraPakTagId>>;
        for (auto tag : constantsOf<RaraPakTagId>())
            all->emplace(tag->clazz().get(), tag);
        return all;
    }();
    return tags.at(&classOf());
}

void ScriptNode::readFromStream(Ref<RaraPakInputStream> stream)
{
    RecordReader reader(*stream);
    withScriptNode(*this, [&](auto& node) { ScriptLayouts::of(reader, node); });
}

Value ScriptNode::apply(FunctionInvocationContext&, Values)
{
    throw Error(classOf().simpleName() + " can't be used here");
}
