#pragma once

namespace wendlow {

// Stand-in: there are no common properties yet.
class HalvestaCommonPropsHelper {
public:
    static void RefreshCommonPropsInPlayerPrefs() {}
};

}  // namespace wendlow
