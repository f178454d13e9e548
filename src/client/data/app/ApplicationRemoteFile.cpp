/*
 * Links a received file tree and answers questions about its paths. fromJSONObject sets the parent
 * links, so it must run before absolutePath, which climbs them, and before
 * listLeafFilesRecursively, which collects those paths on its way down.
 */
#include "data/app/ApplicationRemoteFile.h"

Ref<OrvixRPCObject> ApplicationRemoteFile::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    // An empty list becomes null, so isFile() then counts a folder without content as a file.
    if (children && children->isEmpty())
        children = nullptr;
    if (children)
        for (auto child : children)
            child->_parent = Ref(this);
    return this;
}

Ref<ApplicationRemoteFile> ApplicationRemoteFile::resolvePath(Text path)
{
    Ref<ApplicationRemoteFile> at = this;
    for (auto& part : path.split("/")) {
        // Empty parts are skipped: "/a//b/" finds the same node as "a/b", and a path without any
        // names returns this node.
        if (part.isEmpty())
            continue;
        Ref<ApplicationRemoteFile> next;
        if (at->children)
            for (auto child : at->children)
                if (!next && child->name == part)
                    next = child;
        if (!next)
            return nullptr;
        at = next;
    }
    return at;
}

Text ApplicationRemoteFile::absolutePath() const
{
    Text path = name;
    for (auto above = parent(); above; above = above->parent())
        if (above->name)
            path = above->name + "/" + path;
    return path;
}

Ref<List<Text>> ApplicationRemoteFile::listLeafFilesRecursively() const
{
    auto paths = make<List<Text>>();
    if (isFile())
        return paths;
    for (auto child : children)
        if (child->isFile())
            paths->push(child->absolutePath());
        else
            paths->append(*child->listLeafFilesRecursively());
    return paths;
}
