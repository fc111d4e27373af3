#include "core/configuration/CloudBuildManifest.h"

#include "content/assets/AssetManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/device/SystemInfoHelper.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(CloudBuildManifest)

const CloudBuildManifest& CloudBuildManifest::GetLocalManifest() {
    static const std::unique_ptr<const CloudBuildManifest> manifest = [] {
        std::unique_ptr<CloudBuildManifest> read;
        if (const TextAsset* asset = AssetManager::instance().LoadAssetFromResources<TextAsset>("CloudBuildManifest")) {
            Log::Info("MANIFEST CREATED: " + asset->text);
            read = JsonUtil::DeserializeObject<CloudBuildManifest>(asset->text);
        }
        return read ? std::move(read) : std::make_unique<CloudBuildManifest>();
    }();
    return *manifest;
}

std::string CloudBuildManifest::GetInfoText() {
    const std::string& buildNumber = GetLocalManifest().buildNumber;
    return SystemInfoHelper::bundleVersion() + (buildNumber.empty() ? "" : "b" + buildNumber) + " " +
           EnvironmentManager::instance().GetEnvironmentName();
}

}  // namespace wendlow
