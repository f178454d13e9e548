#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A file or folder on the server.
class ApplicationRemoteFile : public BaseOrvixRPCObject {
    CLASS()
public:
    // The name of the file or folder. Empty for the root folder.
    RECEIVED Text name = "";
    RECEIVED Text version;
    // The length of the file in bytes; -1 if it is not known.
    RECEIVED int length = -1;
    // The files and folders in this folder. Null if this is a file.
    RECEIVED Ref<List<Ref<ApplicationRemoteFile>>> children;
    PROPERTY Ref<ApplicationRemoteFile> parent() const { return _parent.get(); }

    bool isFile() const { return !children; }
    bool isDirectory() const { return !isFile(); }
    // Finds a file or folder by its path below this folder. Returns null if there is none.
    Ref<ApplicationRemoteFile> resolvePath(Text path);
    PROPERTY Text absolutePath() const;
    // Returns the absolute paths of all files below this folder.
    Ref<List<Text>> listLeafFilesRecursively() const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

private:
    Weak<ApplicationRemoteFile> _parent;
};
