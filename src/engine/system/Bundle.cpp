#include "engine/system/Bundle.h"

#include "engine/Background.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Scene.h"
#include "engine/system/Application.h"
#include "engine/system/AssetMaker.h"
#include "engine/system/Audio.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"

namespace engine {

namespace {

// All loaded bundles, by which an asset finds the assets of other bundles. While a bundle is loaded in the
// background, somebody who cannot wait may load a second copy at once: that copy stands first in the list and stays.
std::unordered_map<std::string, std::vector<Bundle*>>& LoadedBundles() {
    static auto& loaded = *new std::unordered_map<std::string, std::vector<Bundle*>>;
    return loaded;
}

bool SameName(std::string_view one, std::string_view other) {
    return std::equal(one.begin(), one.end(), other.begin(), other.end(),
                      [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); });
}

// Whether a bundle's name ends with this path: "assets/bundles/icon/item/101001.ab" ends with "item/101001".
bool EndsWith(std::string_view bundle, std::string_view path) {
    bundle = bundle.substr(0, bundle.rfind('.'));
    if (bundle.size() < path.size() || !SameName(bundle.substr(bundle.size() - path.size()), path)) return false;
    return bundle.size() == path.size() || bundle[bundle.size() - path.size() - 1] == '/';
}

// Finds a scene's nodes among the loaded bundles. Load the scene's own bundle before you ask for the scene.
Node* FindScene(const std::string& name) {
    for (const auto& [unused, bundles] : LoadedBundles()) {
        if (!bundles.front()->IsScene()) continue;
        if (const TemplateAsset* scene = bundles.front()->Find<TemplateAsset>(name)) return scene->Root();
    }
    return nullptr;
}

}  // namespace

// The files of a bundle, and the assets that were made of them so far. Any thread may work on them.
class Bundle::Content {
public:
    explicit Content(BundleFile file) : mFile(std::make_shared<const BundleFile>(std::move(file))) {}
    static std::shared_ptr<Content> Read(const std::string& path);

    const BundleFile& File() const { return *mFile; }
    // Sets the finder of assets that other assets name. Call it before any asset is made.
    void SetFinder(AssetFinder finder) { mAssetsNamed = std::move(finder); }
    // Opens the sound device, for which sounds are decoded. Main thread only.
    void PrepareSounds() const {
        if (std::ranges::any_of(mFile->files, IsSound, &BundleFile::File::name)) AudioDevice::Open();
    }
    void Make() {
        const std::lock_guard lock(mMaking);
        if (!mIsTaken && !mAssets) mAssets = AssetMaker(mFile, mAssetsNamed).MakeAllReady();
    }
    // Hands over the assets, once; makes them now if that was not done in the background.
    std::vector<std::unique_ptr<Asset>> Take() {
        const std::lock_guard lock(mMaking);
        mIsTaken = true;
        return mAssets ? *std::exchange(mAssets, std::nullopt) : AssetMaker(mFile, mAssetsNamed).MakeAll();
    }

private:
    const std::shared_ptr<const BundleFile> mFile;
    AssetFinder mAssetsNamed;
    std::mutex mMaking;
    std::optional<std::vector<std::unique_ptr<Asset>>> mAssets;
    bool mIsTaken = false;
};

std::shared_ptr<Bundle::Content> Bundle::Content::Read(const std::string& path) {
    const std::optional<std::string> bytes = ReadFile(path);
    if (!bytes) {
        Log(LogLevel::Error, "cannot read bundle " + path);
        return nullptr;
    }
    try {
        return std::make_shared<Content>(BundleFile::Parse(*bytes));
    } catch (const std::exception& error) {
        Log(LogLevel::Error, "damaged bundle " + path + ": " + error.what());
        return nullptr;
    }
}

Bundle::Bundle(std::shared_ptr<Content> content) : mContent(std::move(content)) {
    mContent->SetFinder(AssetFinder([this](const std::string& name, Fits fits) { return Resolve(name, fits); }));
    LoadedBundles()[Name()].push_back(this);
    if (IsScene()) Scene::SetSource(FindScene);
}

Bundle::~Bundle() {
    const auto found = LoadedBundles().find(Name());
    std::erase(found->second, this);
    if (found->second.empty()) LoadedBundles().erase(found);
}

const std::string& Bundle::Name() const { return mContent->File().name; }
bool Bundle::IsScene() const { return mContent->File().isScene; }

std::unique_ptr<Bundle> Bundle::Load(const std::string& path) {
    auto content = Content::Read(path);
    if (!content) return nullptr;
    std::unique_ptr<Bundle> bundle(new Bundle(std::move(content)));
    std::vector<Bundle*>& same = LoadedBundles()[bundle->Name()];
    std::swap(same.front(), same.back());
    return bundle;
}

Task<std::unique_ptr<Bundle>> Bundle::LoadAsync(std::string path) {
    const auto reading = Background::Run<std::shared_ptr<Content>>([path] { return Content::Read(path); });
    auto content = co_await reading;
    co_return content ? std::unique_ptr<Bundle>(new Bundle(std::move(content))) : nullptr;
}

const std::vector<std::unique_ptr<Asset>>& Bundle::LoadAllAssets() {
    if (std::exchange(mMade, true)) return mAssets;
    mContent->PrepareSounds();
    return mAssets = mContent->Take();
}

Task<> Bundle::LoadAllAssetsAsync() {
    if (mMade) co_return;
    mContent->PrepareSounds();
    const Ref<Bundle> bundle = this;
    const auto making = Background::Run<bool>([content = mContent] {
        content->Make();
        return true;
    });
    co_await making;
    if (bundle) bundle->LoadAllAssets();
}

Asset* Bundle::Find(std::string_view asset, Fits fits) {
    for (const auto& one : LoadAllAssets())
        if (SameName(one->Name(), asset) && fits(one.get())) return one.get();
    return nullptr;
}

// Finds the asset that a template or list names: "box" is an asset of this bundle or of one it depends on,
// "CommonImage/box" one of the bundle CommonImage, "item/101001" the main asset of that icon's bundle.
Asset* Bundle::Resolve(const std::string& reference, Fits fits) {
    if (Asset* own = Find(reference, fits)) return own;
    const size_t slash = reference.rfind('/');
    const std::string asset = slash == std::string::npos ? reference : reference.substr(slash + 1);
    for (const std::string& name : mContent->File().dependencies) {
        const auto found = LoadedBundles().find(name);
        if (found == LoadedBundles().end()) continue;
        if (slash != std::string::npos && !EndsWith(name, reference) && !EndsWith(name, reference.substr(0, slash)))
            continue;
        if (Asset* other = found->second.front()->Find(asset, fits)) return other;
    }
    return nullptr;
}

const std::vector<std::string>& BundleManifest::Dependencies(const std::string& bundle) const {
    static const std::vector<std::string> none;
    const auto found = dependencies.find(bundle);
    return found == dependencies.end() ? none : found->second;
}

AssetList::AssetList(std::string name, std::map<std::string, std::vector<std::string>> lists, AssetFinder assets)
    : Asset(std::move(name)), mLists(std::move(lists)), mAssets(std::move(assets)) {}

size_t AssetList::Count(const std::string& list) const {
    const auto found = mLists.find(list);
    return found == mLists.end() ? 0 : found->second.size();
}

Bundle* Resources::Packed() {
    static std::unique_ptr<Bundle>& packed = *new std::unique_ptr<Bundle>;
    static std::string path;
    const std::string wanted = Application::StreamingAssetsPath() + "/resources.ab";
    if (path != wanted) {
        path = wanted;
        packed = Bundle::Load(wanted);
    }
    return packed.get();
}

}  // namespace engine
