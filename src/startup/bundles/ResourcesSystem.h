#pragma once
#include "startup/basics/Dictionary.h"

// What the ten bytes of a version file say. An empty or cut file, or a text, leaves initalize false.
struct VersionData {
    static VersionData LoadVersionData(std::string_view bytes);
    std::string version() const;

    uint8_t major = 0;  // a server with another major version needs a new client
    uint8_t minor = 0;
    int32_t revision = 0;
    uint32_t ResDescCrc = 0;  // a checksum, by which the file list is named
    bool initalize = false;
};

// The installed file list: where the stored copy of every data file and bundle lies.
class ResourcesSystem {
public:
    enum class EResPos : uint8_t {
        Resource = 0,     // a data file in the package, stored as its hash + ".bytes"
        StreamAsset = 1,  // a bundle in the package, stored as its hash
        Persistent = 2,   // a downloaded copy in the update folder, stored as its hash
    };
    struct ResInfo {
        uint32_t FileHash = 0;
        EResPos ResPos = EResPos::Resource;
        uint16_t ResSize = 0;  // kilobytes

        std::string FileHashStr() const { return std::to_string(FileHash); }
        bool operator==(const ResInfo&) const = default;
    };
    // The key is the CRC-32 of the name that a file is asked for with: "table/ItemBase.tbl", or a bundle's name.
    using ResList = Dictionary<uint32_t, ResInfo>;

    // Reads a file list; returns none, and logs an error, when the bytes are not a whole one.
    static std::optional<ResList> LoadResDescInfo(std::string_view bytes);
    static void Install(ResList list);
    // Installs the packaged list, for a client that does not update its resources.
    static void LoadInnerRes();
    // Installs the list that the update left; called after the update, and when the game layer sets up.
    static void Init();
    // Finds a file in the list; without it, logs an error and returns hash 0 in the position Resource.
    static ResInfo FindResInfo(const std::string& fileName);

private:
    static ResList& Installed();
};
