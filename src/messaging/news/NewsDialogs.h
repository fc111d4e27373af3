#pragma once

#include <memory>
#include <vector>

namespace wendlow {

class GameNewsDialog;
class NewsDialog;
class NewsMessageConfig;

namespace DialogHelper {

NewsDialog* DisplayNewsDialog(const std::vector<std::shared_ptr<NewsMessageConfig>>& messages, bool hideCurrentDialog);
GameNewsDialog* DisplayGameNewsDialog(bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
