#pragma once
#include "engine/ui/Template.h"

namespace engine {

// Templates, pictures and clips straight from their folders, without bundles: to look at a template while it is made.
class TemplateFolder {
public:
    explicit TemplateFolder(const std::vector<std::string>& folders);
    // Throws std::runtime_error when there is none or it is faulty.
    TemplateAsset* Read(const std::string& name);
    const TemplateReader::Source& Source() const { return mSource; }

private:
    const std::string* FindXml(const std::string& name);
    Sprite* FindPicture(const std::string& name);
    Asset* FindClip(const std::string& name);

    std::map<std::string, std::string> mFiles;  // by lower-case name with ending
    std::map<std::string, std::string> mXml;
    std::map<std::string, std::unique_ptr<Sprite>> mSprites;
    std::vector<std::unique_ptr<Texture>> mTextures;
    std::map<std::string, std::unique_ptr<Asset>> mClips;
    std::vector<std::unique_ptr<TemplateAsset>> mTemplates;
    TemplateReader::Source mSource;
};

}  // namespace engine
