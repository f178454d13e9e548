#include "platform/store/LocalStore.h"

#include "platform/data/JsonTree.h"
#include "platform/data/Uri.h"
#include "platform/files/Directories.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"

using Tree = nlohmann::ordered_json;

static constinit Log logger(LocalStore::record);

static Value copyOf(const Value& value) { return value.isObject() ? fromJsonTree(toJsonTree(value)) : value; }

static Ref<File> fileOf(const Text& path, int version) { return make<File>(path + (version % 2 ? ".odd" : ".even")); }

// Returns the checksum of the data. It is stored in the first four bytes.
static uint32_t checkOf(const Bytes& bytes) { return Text::hashOf(bytes.view().substr(4)); }

static Ref<Bytes> bytesOf(const Tree& tree)
{
    auto bytes = make<Bytes>(std::vector<uint8_t>(4));
    Tree::to_cbor(tree, bytes->data);
    uint32_t check = checkOf(*bytes);
    std::memcpy(bytes->data.data(), &check, 4);
    return bytes;
}

// Returns the version and the values, or null if the file is damaged.
static Tree treeOf(const Bytes& bytes)
{
    uint32_t check = 0;
    if (bytes.size() < 4)
        return nullptr;
    std::memcpy(&check, bytes.data.data(), 4);
    return check == checkOf(bytes) ? Tree::from_cbor(bytes.view().substr(4), true, false) : nullptr;
}

Ref<LocalStore> LocalStore::open(Text name, Text path)
{
    static auto& stores = *new std::unordered_map<Text, Ref<LocalStore>>;
    Text file = File::storage()->resolve("store/" + encodeUriComponent(path + name))->nativePath();
    auto& store = stores[file];
    if (!store)
        store = new LocalStore(file);
    return store;
}

void LocalStore::load()
{
    if (_values)
        return;
    auto values = make<Record>();
    std::optional<Error> failure;
    _version = 0;
    for (int version : {0, 1}) {
        auto file = fileOf(_file, version);
        if (!file->exists())
            continue;
        try {
            Tree tree = treeOf(*file->read());
            if (!tree.is_array()) {
                logger.error("{0} is damaged; the values before its last write are used", file->nativePath());
            } else if (int saved = tree[0].get<int>(); saved > _version) {
                values = fromJsonTree(tree[1]).as<Record>();
                _version = saved;
            }
        } catch (const std::exception& error) {
            failure = Error::from(error);
            logger.error("{0} can't be read: {1}", file->nativePath(), failure->message());
        }
    }
    // Continuing with an empty store would overwrite values that may be readable later.
    if (failure && _version == 0)
        throw *failure;
    _values = values;
}

void LocalStore::save()
{
    _isSaved = false;
    fileOf(_file, _version + 1)->write(bytesOf(Tree::array({_version + 1, toJsonTree(_values)})));
    ++_version;
    _isSaved = true;
}

Value LocalStore::get(Text key)
{
    load();
    auto* value = _values->find(key);
    return value ? copyOf(*value) : nullptr;
}

void LocalStore::set(Text key, Value value)
{
    // Each login and each visit to a room sets values that are already stored, and writing waits for the disk.
    if (!value.isObject() && get(key) == value && _isSaved)
        return;
    load();
    if (value.isNull())
        _values->remove(key);
    else
        _values->set(key, fromJsonTree(toJsonTree(value)));
    save();
}

bool LocalStore::has(Text key)
{
    load();
    return _values->has(key);
}

void LocalStore::remove(Text key) { set(std::move(key), nullptr); }

void LocalStore::clear()
{
    load();
    _values->clear();
    // Save twice, because the store alternates between two files.
    save();
    save();
}

Ref<List<Text>> LocalStore::keys()
{
    load();
    return _values->keys();
}
