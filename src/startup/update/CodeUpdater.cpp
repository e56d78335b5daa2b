#include "startup/update/CodeUpdater.h"

#include "startup/basics/Crc.h"
#include "startup/bundles/FileHelper.h"

namespace VurBaseFramework {

std::string CodeUpdater::VersionFile() const { return FileHelper::CodeVersionFile(); }

engine::Task<> CodeUpdater::LoadDescribe(std::string bytes, EPosType source) {
    const auto list = ResourcesSystem::LoadResDescInfo(bytes);
    if (!list) throw std::runtime_error("the code's file list is damaged");
    const auto* code = list->Find(Crc::Crc32("code/Hotfix.dll"));
    if (!code) co_return;
    Need(code->FileHash);
    auto kept = source == EPosType::ApkInner ? ReadPackaged(code->FileHashStr()) : ReadLocal(code->FileHashStr());
    if (!kept && source == EPosType::ApkInner) throw std::runtime_error("the package lacks its code file");
    if (!kept) kept = co_await DownloadCopy(code->FileHash);
    mCodeData = std::move(*kept);
}

}  // namespace VurBaseFramework
