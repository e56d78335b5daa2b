#pragma once
#include "standard.h"

namespace VurBaseFramework {

// The kinds of data files; each has a folder of its own.
enum class EBytesFileType { Table = 0, BTSkillData = 1, Code = 2 };

// The folders that the client reads from and writes to.
class PathHelper {
public:
    // The folder that the development mode reads. It lies beside the package, which lies beside the program.
    static constexpr std::string_view RUN_TIME_RES_PATH = "products/RunTimeResources";
    static std::string RunTimeResPath();

    // Sets the folders from the configuration; they stay as they are from then on.
    static void Initalize();
    static const std::string& AppHotfixResPath() { return msPersistentPath; }  // the update folder
    static const std::string& AppStreamAssetsPath();
    // Returns the folder's name for a kind of data files; an empty name for a kind without a folder.
    static std::string GetBytesFileFoldNameByType(EBytesFileType kind);
    static std::string BundleName2ResPath(const std::string& bundleName);

private:
    static inline std::string msPersistentPath, smNoPublicAssetBundlePath;
};

}  // namespace VurBaseFramework
