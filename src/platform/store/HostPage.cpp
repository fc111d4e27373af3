/*
 * Sells a web product by running a backend function and turning its outcome into a status string.
 */
#include "platform/store/HostPage.h"

#include <nlohmann/json.hpp>

#include "platform/backend/BackendClient.h"

namespace wendlow {

namespace {

class EmbeddedHostPage final : public HostPage {
public:
    explicit EmbeddedHostPage(BackendClient& backend) : m_backend(backend) {}

    void PurchaseProduct(const std::string& identifier, const Object* owner,
                         Dispatcher::Answer<std::string> answer) override {
        m_backend.ExecuteFunction("buyWebProduct", nlohmann::json{{"identifier", identifier}}.dump(), owner,
                                  [answer = std::move(answer)](const Outcome<FunctionAnswer>& outcome) {
                                      // The outcome is tested before its error text is read, since
                                      // a failed call has no answer to look into. A failed call
                                      // and a returned error both end as "FAILED".
                                      const bool isBought = outcome && outcome->error.empty();
                                      answer(std::string(isBought ? "SUCCESS" : "FAILED"));
                                  });
    }

private:
    BackendClient& m_backend;
};

}  // namespace

std::unique_ptr<HostPage> HostPage::Create(BackendClient& backend) {
    // The page keeps only a reference, so the backend must outlive it.
    return std::make_unique<EmbeddedHostPage>(backend);
}

}  // namespace wendlow
