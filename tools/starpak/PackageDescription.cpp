/*
 * Builds a package from the lines of package.txt. Each top line goes through add, which fills a
 * record from the options or reads a picture or script, and hands the result to the writer. The
 * ids that come back are kept by name, so a line can refer to definitions above it. Pictures
 * collect in atlases, which are packed after the last line. Clips turn their child lines into a
 * timeline, while _places keeps track of what is at each depth.
 */
#include "tools/starpak/PackageDescription.h"

#include "tools/starpak/AtlasPacker.h"
#include "tools/starpak/RecordDescriber.h"

#include <fstream>

namespace {

// RecordDescriber gets this object as its source of names: the overrides turn a word or a child
// line into a text, a number or a record. build moves the writer out, so one Builder makes one
// package.
class Builder : DescriptionNames {
public:
    explicit Builder(std::filesystem::path folder) : _folder(std::move(folder)) {}

    PackageWriter build()
    {
        for (auto& line : readDescription(_folder / "package.txt"))
            add(line);
        for (auto& [name, atlas] : _atlases)
            finishAtlas(name, atlas);
        return std::move(_writer);
    }

private:
    // The pictures of one atlas, collected while the lines are read. The definition is a blank one
    // unless a line describes the atlas itself. That line can come before or after the pictures.
    struct Atlas {
        Ref<TextureAtlasDefinition> definition = make<TextureAtlasDefinition>();
        AtlasPacker packer;
        bool hasPictures = false;
    };

    void add(const DescriptionLine& line)
    {
        const std::string& kind = line.kind();
        if (kind == "package")
            return describeHead(line);
        if (kind == "clip")
            return addNamed(line, describeClip(line));
        if (kind == "picture" || kind == "shape")
            return addPicture(line);
        if (kind == "letters")
            return addLetters(line);
        if (kind == "script")
            return _writer.addScript(read(line, nameOf(line)), (_folder / nameOf(line)).string());
        auto definition = as<MediaDefinition>(record(line));
        if (!definition)
            line.fail("unknown word " + kind + suggestion(kind, words()));
        // An atlas without sheets isn't written yet. Its definition waits in _atlases for
        // pictures, and finishAtlas leaves it out if none have come. It gets no entry in _ids.
        if (auto atlas = as<TextureAtlasDefinition>(definition); atlas && atlas->textureAtlasDatas->isEmpty()) {
            _atlases[nameOf(line)].definition = atlas;
            return;
        }
        addNamed(line, definition);
    }

    static std::string nameOf(const DescriptionLine& line)
    {
        if (!line.word(1))
            line.fail("the " + line.kind() + " needs a name");
        return line.word(1)->text;
    }

    void addNamed(const DescriptionLine& line, Ref<MediaDefinition> definition)
    {
        std::string name = nameOf(line);
        // Records, clips and fonts get here after their options are read, so they can't refer to
        // themselves by name.
        if (_ids.contains(name))
            line.fail("the name " + name + " is already used");
        _ids[name] = _writer.add(definition);
    }

    void describeHead(const DescriptionLine& line)
    {
        if (auto* name = line.option("name"))
            _writer.name = name->text;
        if (auto* id = line.option("publishId"))
            _writer.publishId = id->text;
        line.failIfUnused({"name", "publishId"});
    }

    // ---- Files ----

    std::string read(const DescriptionLine& line, const std::string& name)
    {
        // Normalizing moves a ".." that leaves the folder to the front: images/../../a.png becomes
        // ../a.png, which fails. The empty name is tested before path.begin() is read, because an
        // empty path has no first part.
        auto path = std::filesystem::path(name).lexically_normal();
        if (path.is_absolute() || name.empty() || *path.begin() == "..")
            line.fail("\"" + name + "\" is not in the folder of the package");
        std::ifstream file(_folder / path, std::ios::binary);
        if (!file || std::filesystem::is_directory(_folder / path))
            line.fail("there is no file " + (_folder / path).string());
        return {std::istreambuf_iterator<char>(file), {}};
    }
    std::string fileText(const DescriptionLine& line, const std::string& name) override { return read(line, name); }

    int bytesOf(const DescriptionLine& line, const std::string& name)
    {
        // A name that is used twice gives the same id, so its bytes are in the package once. The
        // key is the name as written: a.txt and ./a.txt count as two.
        if (auto known = _files.find(name); known != _files.end())
            return known->second;
        // A folder with its own package.txt is built by another Builder, with its own names and
        // ids, and embedded uncompressed.
        bool isPackage = std::filesystem::exists(_folder / name / "package.txt");
        auto bytes = isPackage ? describePackage(_folder / name).write() : make<Bytes>(read(line, name));
        return _files[name] = _writer.addBytes(bytes);
    }

    int number(const DescriptionLine& line, const std::string& field, const std::string& word) override
    {
        // The order of the cases matters. For the field `code`, the word 7 is the character with
        // the code 55, elsewhere it is the number 7. #ffcc00 becomes 16763904. A whole number in
        // the range of an int is taken as such, so a definition named 12 can't be reached by its
        // name. Fractions and NaN differ from their toInt32 value, and are looked up as names.
        if (field == "bytes")
            return bytesOf(line, word);
        if (field == "code" && Text(word).length() == 1)
            return Text(word).unitAt(0);
        if (word.size() == 7 && word[0] == '#')
            return toInt32(wholeNumber("0x" + word.substr(1)));
        if (double number = wholeNumber(word); !word.empty() && number == toInt32(number))
            return toInt32(number);
        if (auto known = _ids.find(word); known != _ids.end())
            return known->second;
        std::set<std::string> names;
        for (auto& [name, id] : _ids)
            names.insert(name);
        line.fail("there is no \"" + word + "\" above this line" + suggestion(word, names));
    }

    // ---- Records ----

    static std::set<std::string> words()
    {
        std::set<std::string> words{"package", "clip", "picture", "shape", "letters", "script"};
        std::apply([&](auto... kind) { (words.insert(kind.word), ...); }, kRecordKinds);
        words.erase("");
        return words;
    }

    Ref<IRaraPakSerializationObject> record(const DescriptionLine& line) override
    {
        // This is null for an unknown word, which add and describeStep report. withKind passes the
        // record on with its concrete type, which fill needs to choose the layout.
        auto record = newRecord(line.kind());
        if (record)
            withKind(record, [&](auto& known) { fill(line, known); });
        return record;
    }

    // Reads the fields that the layout of this record type lists, then the short form with a
    // second word, which replaces what an option has set. The check for unused options comes last,
    // because reading them is what marks them.
    template <class Record> void fill(const DescriptionLine& line, Record& record)
    {
        RecordDescriber describer(line, *this);
        RecordLayouts::of(describer, record);
        if constexpr (std::same_as<Record, RaraClipPlaceObject>) {
            // In a `change` line, the second word names an object in the clip, not a definition.
            // So it mustn't be looked up in _ids.
            if (line.word(1) && line.kind() == "place")
                record.objectDefinitionId = number(line, "object", line.word(1)->text);
        }
        if constexpr (std::same_as<Record, Cropper>) {
            if (line.word(1))
                record.code = number(line, "code", line.word(1)->text);
        }
        if constexpr (std::same_as<Record, TextureAtlasDefinition>)
            record.name = nameOf(line);
        line.failIfUnused(describer.known());
    }

    // ---- Pictures ----

    Ref<Bitmap> readPicture(const DescriptionLine& line)
    {
        if (!line.word(2))
            line.fail("the " + line.kind() + " needs a name and a file");
        const std::string& file = line.word(2)->text;
        std::string bytes = read(line, file);
        try {
            return Bitmap::decode(make<Bytes>(bytes));
        } catch (const Error& error) {
            line.fail("the picture " + file + " can't be read: " + error.message().str());
        }
    }

    void putIntoAtlas(const DescriptionLine& line, const Text& textureName, Ref<Bitmap> picture)
    {
        auto* name = line.option("atlas");
        auto& atlas = _atlases[name ? name->text : "main"];
        atlas.packer.add(textureName.str(), picture);
        atlas.hasPictures = true;
    }

    void addPicture(const DescriptionLine& line)
    {
        auto picture = readPicture(line);
        if (line.kind() == "shape") {
            auto shape = make<VectorShapeBitmapDefinition>();
            // addNamed comes first, so the definition has its id when its texture name is asked
            // for.
            addNamed(line, shape);
            putIntoAtlas(line, shape->textureName(), picture);
        } else {
            auto bitmap = make<BitmapDataDefinition>();
            if (auto* as = line.option("as"))
                bitmap->setLinkageName(as->text);
            addNamed(line, bitmap);
            putIntoAtlas(line, bitmap->textureName(), picture);
        }
        line.failIfUnused({"as", "atlas"});
    }

    // Adds a bitmap font: a picture of the letters, and the position of each letter in it. The letters of the option
    // `characters` are all equally wide.
    void addLetters(const DescriptionLine& line)
    {
        auto sheet = readPicture(line);
        auto bitmap = make<BitmapDataDefinition>();
        auto font = make<OrvixTextFieldDefinition>();
        font->bitmapId = _writer.add(bitmap);
        putIntoAtlas(line, bitmap->textureName(), sheet);
        font->bounds = {0, 0, double(sheet->width()), double(sheet->height())};
        auto* characters = line.option("characters");
        RecordDescriber describer(line, *this);
        RecordLayouts::of(describer, *font);
        auto known = describer.known();
        known.insert({"characters", "atlas"});
        line.failIfUnused(known);
        Text all = characters ? characters->text : "";
        // A picture of 320 pixels with 10 letters gives 32 to each, and the third letter starts at
        // 64. Without the option, the divisor is 1 and the loop adds nothing.
        double width = double(sheet->width()) / std::max(all.length(), 1);
        for (int i = 0; i < all.length(); ++i) {
            auto letter = make<Cropper>();
            letter->code = all.unitAt(i);
            letter->name = all.charAt(i);
            letter->bounds = {i * width, 0, width, double(sheet->height())};
            font->croppers->push(letter);
        }
        addNamed(line, font);
    }

    void finishAtlas(const std::string& name, Atlas& atlas)
    {
        if (!atlas.hasPictures)
            return;
        atlas.definition->name = name;
        // One atlas can need several sheets. Each is stored as a PNG with an id of its own, which
        // the part refers to.
        for (auto& sheet : atlas.packer.pack()) {
            auto part = make<TextureAtlasData>();
            part->xml = sheet.xml;
            part->binaryDefinitionId = _writer.addBytes(sheet.bitmap->toPng());
            atlas.definition->textureAtlasDatas->push(part);
        }
        _writer.add(atlas.definition);
    }

    // ---- Clips ----

    Ref<MediaDefinition> describeClip(const DescriptionLine& line)
    {
        auto clip = make<ClipRecord>();
        RecordDescriber describer(line, *this);
        RecordLayouts::beforeTimeline(describer, *clip, clip->getters);
        RecordLayouts::afterTimeline(describer, *clip);
        // The depth of each object in the clip, by its instance name.
        std::map<std::string, int> depths;
        int topDepth = 0;
        // The entries belong to one clip at a time. Those of the clip before would lead to steps
        // that remove objects which this clip doesn't have.
        _places.clear();
        for (auto& child : line.children) {
            if (child.kind() == "frame") {
                for (size_t i = 1; i < child.words.size(); ++i) {
                    auto label = make<RaraClipLabelName>();
                    label->label = child.words[i].text;
                    clip->timeline.push_back(label);
                }
                for (auto& step : child.children)
                    if (step.kind() == "clear")
                        describeClear(step, depths, *clip);
                    else
                        describeStep(step, depths, topDepth, *clip);
                clip->timeline.push_back(make<RaraClipShowFrame>());
            } else if (child.kind() == "frames") {
                int count = child.word(1) ? number(child, "frames", child.word(1)->text) : 1;
                if (count < 0 || count > 10000)
                    child.fail("a clip can have up to 10000 frames");
                for (int i = 1; i <= count; ++i) {
                    for (auto& step : child.children) {
                        // describeStep marks only the copy from onTheWay. Without a mark on the
                        // original, failIfUnused would reject it. The ranges start one step in and
                        // end exactly: x=0..50 over 5 frames gives 10, 20, 30, 40 and 50.
                        step.used = true;
                        describeStep(onTheWay(step, double(i) / count), depths, topDepth, *clip);
                    }
                    clip->timeline.push_back(make<RaraClipShowFrame>());
                }
            } else {
                // Such a line is rejected by the failIfUnused after the loop, unless the describer
                // has used it already.
                continue;
            }
            child.used = true;
            child.failIfUnused({});
        }
        line.failIfUnused(describer.known());
        return clip;
    }

    // Removes all objects from the clip that the line doesn't name.
    void describeClear(const DescriptionLine& line, std::map<std::string, int>& depths, ClipRecord& clip)
    {
        line.used = true;
        std::set<int> kept;
        for (size_t i = 1; i < line.words.size(); ++i) {
            if (!depths.contains(line.words[i].text))
                line.fail("the clip has no " + line.words[i].text + " at this point");
            kept.insert(depths[line.words[i].text]);
        }
        // This goes through _places and not `depths`. If a name was placed again at another depth,
        // the older object is no longer in `depths`, but still in the clip.
        for (auto& [depth, place] : _places)
            if (!kept.contains(depth)) {
                auto step = make<RaraClipRemoveObject>();
                step->depth = depth;
                clip.timeline.push_back(step);
            }
        std::erase_if(_places, [&](auto& place) { return !kept.contains(place.first); });
        std::erase_if(depths, [&](auto& named) { return !kept.contains(named.second); });
    }

    // Returns the line with a number in place of each range, such as x=0..50. `part` is how much of the range has
    // passed, from 0 to 1.
    static DescriptionLine onTheWay(DescriptionLine line, double part)
    {
        for (auto& [name, word] : line.options) {
            size_t dots = word.text.find("..");
            if (word.quoted || dots == std::string::npos)
                continue;
            double from = wholeNumber(word.text.substr(0, dots)), to = wholeNumber(word.text.substr(dots + 2));
            // If one end isn't a number, the sum is NaN and the word stays as it is. At part 0.5,
            // x=10..50 becomes 30.
            if (!std::isnan(from + to))
                word.text = Text::of(from + (to - from) * part).str();
        }
        return line;
    }

    void describeStep(const DescriptionLine& line, std::map<std::string, int>& depths, int& topDepth, ClipRecord& clip)
    {
        line.used = true;
        auto depthOf = [&] {
            auto known = line.word(1) ? depths.find(line.word(1)->text) : depths.end();
            if (known == depths.end())
                line.fail("the clip has no object with this name at this point");
            return known->second;
        };
        auto remove = [&](int depth) {
            auto step = make<RaraClipRemoveObject>();
            step->depth = depth;
            clip.timeline.push_back(step);
            std::erase_if(depths, [&](auto& named) { return named.second == depth; });
            _places.erase(depth);
        };
        if (line.kind() == "remove") {
            remove(depthOf());
        } else if (line.kind() == "change") {
            auto step = make<RaraClipPlaceObject>();
            int depth = depthOf();
            fill(withPlaceBefore(line, depth), *step);
            // The depth is set after fill, so an option can't move the change to another object.
            step->depth = depth;
            clip.timeline.push_back(step);
        } else if (line.kind() == "place") {
            auto step = make<RaraClipPlaceObject>();
            fill(line, *step);
            // Without the option, the object gets a depth above all that were used so far.
            // topDepth doesn't fall when an object is removed: after one at depth 10 is placed and
            // removed, the next gets 11.
            if (!line.option("depth"))
                step->depth = topDepth + 1;
            // Otherwise the new object would only change the old one, and keep its name, text key and opacity.
            if (_places.contains(step->depth))
                remove(step->depth);
            // The new entries must be made after the call of `remove`, which deletes the entries
            // of this depth.
            topDepth = std::max(topDepth, step->depth);
            // Without an instance name, the second word serves as one: `place ball` can be
            // followed by `change ball`.
            depths[step->instanceName.isNull() ? nameOf(line) : step->instanceName.str()] = step->depth;
            _places[step->depth] = line.options;
            clip.timeline.push_back(step);
        } else {
            auto step = make<RaraClipFrameCommand>();
            step->command = as<OrvixCommand>(record(line));
            if (!step->command)
                line.fail("a frame can't have a " + line.kind() + suggestion(line.kind(), words()));
            clip.timeline.push_back(step);
        }
    }

    // Adds the position, scale and rotation that the object had before. So a line that only changes x keeps the scale.
    DescriptionLine withPlaceBefore(DescriptionLine line, int depth)
    {
        static const std::set<std::string> place{"x", "y", "scale", "scaleX", "scaleY", "rotation"};
        auto isPlace = [](auto& option) { return place.contains(option.first); };
        if (std::ranges::none_of(line.options, isPlace))
            return line;
        // If an option is there twice, the first one counts.
        std::ranges::copy_if(_places[depth], std::back_inserter(line.options), isPlace);
        // The joined options are the start for the next change. If the object was placed with x=10
        // scale=2 and the line says x=40, the result is x=40 x=10 scale=2, of which x=40 and
        // scale=2 count.
        _places[depth] = line.options;
        // The older x behind the new one is never read. Without this mark, failIfUnused would
        // reject it.
        for (auto& option : line.options)
            option.second.used |= isPlace(option);
        return line;
    }

    std::filesystem::path _folder;
    // For each depth, the options with which its object was placed.
    std::map<int, std::vector<std::pair<std::string, DescriptionLine::Word>>> _places;
    PackageWriter _writer;
    std::map<std::string, int> _ids;
    std::map<std::string, int> _files;
    std::map<std::string, Atlas> _atlases;
};

} // namespace

PackageWriter describePackage(const std::filesystem::path& folder) { return Builder(folder).build(); }
