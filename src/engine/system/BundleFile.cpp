#include "engine/system/BundleFile.h"

#include <zip.h>

#include <nlohmann/json.hpp>

namespace engine {

namespace {

constexpr const char* kIndex = "bundle.json";

struct Closer {
    void operator()(zip_t* archive) const { zip_discard(archive); }
    void operator()(zip_source_t* source) const { zip_source_free(source); }
    void operator()(zip_file_t* file) const { zip_fclose(file); }
};
using Archive = std::unique_ptr<zip_t, Closer>;
using Source = std::unique_ptr<zip_source_t, Closer>;

struct Error {
    zip_error_t error;
    Error() { zip_error_init(&error); }
    ~Error() { zip_error_fini(&error); }
    [[noreturn]] void Throw() { throw std::runtime_error(zip_error_strerror(&error)); }
};

std::string ReadEntry(zip_t* archive, zip_uint64_t index, uint64_t size) {
    const std::unique_ptr<zip_file_t, Closer> file(zip_fopen_index(archive, index, 0));
    if (!file) throw std::runtime_error(zip_strerror(archive));
    std::string bytes(size, '\0');
    uint64_t read = 0;
    while (read < size) {
        const zip_int64_t got = zip_fread(file.get(), bytes.data() + read, size - read);
        if (got <= 0) throw std::runtime_error(zip_file_strerror(file.get()));
        read += static_cast<uint64_t>(got);
    }
    char end;  // reads past the last byte, which compares the checksum
    if (zip_fread(file.get(), &end, 1) != 0) throw std::runtime_error(zip_file_strerror(file.get()));
    return bytes;
}

bool IsPacked(std::string_view file) {
    return file.ends_with(".png") || file.ends_with(".ogg") || file.ends_with(".mp3");
}

void AddEntry(zip_t* archive, const std::string& name, std::string_view bytes) {
    zip_source_t* source = zip_source_buffer(archive, bytes.data(), bytes.size(), 0);
    const zip_int64_t index = source ? zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
    if (index < 0) {
        zip_source_free(source);
        throw std::runtime_error(zip_strerror(archive));
    }
    const auto entry = static_cast<zip_uint64_t>(index);
    zip_set_file_compression(archive, entry, IsPacked(name) ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 6);
    zip_file_set_dostime(archive, entry, 0, 0x21, 0);  // 1980: the time of packing must not change the bytes
}

std::string ReadBack(zip_source_t* source) {
    zip_stat_t about;
    if (zip_source_stat(source, &about) != 0 || zip_source_open(source) != 0) throw std::runtime_error("cannot pack");
    std::string bytes(about.size, '\0');
    const zip_int64_t read = zip_source_read(source, bytes.data(), bytes.size());
    zip_source_close(source);
    if (read != static_cast<zip_int64_t>(bytes.size())) throw std::runtime_error("cannot pack");
    return bytes;
}

}  // namespace

const std::string* BundleFile::Find(std::string_view file) const {
    const auto found = std::find_if(files.begin(), files.end(), [file](const File& one) { return one.name == file; });
    return found == files.end() ? nullptr : &found->bytes;
}

std::vector<BundleFile::File> BundleFile::Unpack(std::string_view bytes, uint64_t mostBytes) {
    Error error;
    zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &error.error);
    if (!source) error.Throw();
    const Archive archive(zip_open_from_source(source, ZIP_RDONLY | ZIP_CHECKCONS, &error.error));
    if (!archive) {
        zip_source_free(source);
        error.Throw();
    }

    std::vector<File> files;
    uint64_t total = 0;
    const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(archive.get(), 0));
    for (zip_uint64_t index = 0; index < count; ++index) {
        zip_stat_t about;
        if (zip_stat_index(archive.get(), index, 0, &about) != 0) throw std::runtime_error(zip_strerror(archive.get()));
        if (about.size > mostBytes || (total += about.size) > mostBytes) throw std::runtime_error("too large");
        files.push_back({about.name, ReadEntry(archive.get(), index, about.size)});
    }
    return files;
}

BundleFile BundleFile::Parse(std::string_view bytes) {
    BundleFile bundle;
    bool named = false;
    for (File& file : Unpack(bytes)) {
        if (file.name != kIndex) {
            bundle.files.push_back(std::move(file));
            continue;
        }
        const auto json = nlohmann::json::parse(file.bytes);
        bundle.name = json.at("name");
        bundle.isScene = json.value("scene", false);
        bundle.dependencies = json.value("dependencies", std::vector<std::string>());
        named = true;
    }
    if (!named) throw std::runtime_error("not a bundle");
    return bundle;
}

std::string BundleFile::Pack() const {
    Error error;
    const Source source(zip_source_buffer_create(nullptr, 0, 0, &error.error));
    if (!source) error.Throw();
    Archive archive(zip_open_from_source(source.get(), ZIP_CREATE | ZIP_TRUNCATE, &error.error));
    if (!archive) error.Throw();
    zip_source_keep(source.get());

    const std::string index = nlohmann::json{{"name", name}, {"scene", isScene}, {"dependencies", dependencies}}.dump();
    AddEntry(archive.get(), kIndex, index);
    for (const File& file : files) AddEntry(archive.get(), file.name, file.bytes);
    if (zip_close(archive.get()) != 0) throw std::runtime_error(zip_strerror(archive.get()));
    archive.release();
    return ReadBack(source.get());
}

std::string AssetName(std::string_view file) {
    for (const std::string_view end : {".skeleton.json", ".clip.json", ".list.json", ".manifest.json"})
        if (file.ends_with(end)) return std::string(file.substr(0, file.size() - end.size()));
    return std::string(file.substr(0, file.rfind('.')));
}

}  // namespace engine
