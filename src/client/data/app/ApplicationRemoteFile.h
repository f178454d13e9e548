#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A file of the server's, or a folder of them.
class ApplicationRemoteFile : public BaseOrvixRPCObject {
    CLASS()
public:
    // Empty for the root of the tree.
    RECEIVED Text name = "";
    RECEIVED Text version;
    // In bytes; -1 when not known.
    RECEIVED int length = -1;
    // Null for a file.
    RECEIVED Ref<List<Ref<ApplicationRemoteFile>>> children;
    PROPERTY Ref<ApplicationRemoteFile> parent() const { return _parent.get(); }

    bool isFile() const { return !children; }
    bool isDirectory() const { return !isFile(); }
    // What is below this folder at that path; null when there is nothing.
    Ref<ApplicationRemoteFile> resolvePath(Text path);
    PROPERTY Text absolutePath() const;
    // Of all files below this folder.
    Ref<List<Text>> listLeafFilesRecursively() const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    Weak<ApplicationRemoteFile> _parent;
};
