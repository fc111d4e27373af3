#include "economy/investments/InvestmentModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(InvestmentModel)

}  // namespace wendlow
