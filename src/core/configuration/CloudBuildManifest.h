#pragma once

#include <string>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// What the build writes about itself.
class CloudBuildManifest : public Object {
public:
    std::string scmCommitId = "BuildCommitId";
    std::string scmBranch = "LocalBranch";
    std::string buildNumber = "0";
    std::string buildStartTime;
    std::string projectId = "local-build";
    std::string bundleId;
    std::string engineVersion;
    std::string xcodeVersion;
    std::string cloudBuildTargetName = "local-target";

    // Read once. A build without git has no file, and these defaults.
    static const CloudBuildManifest& GetLocalManifest();
    // As "3.2.1b45 production".
    static std::string GetInfoText();

    WENDLOW_DESCRIBE(CloudBuildManifest, (),
                     (scmCommitId, scmBranch, buildNumber, buildStartTime, projectId, bundleId, engineVersion,
                      xcodeVersion, cloudBuildTargetName))
};

}  // namespace wendlow
