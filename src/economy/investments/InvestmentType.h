#pragma once

#include "engine/reflection/Describe.h"

namespace wendlow {

// A generator makes goods, the collector carries them to its storage, the seller turns them into its resource. A
// decorative investment only takes a generator's place.
enum class InvestmentType { None, Generator, Collector, Decorative, Seller };
WENDLOW_DESCRIBE_ENUM(InvestmentType, None, Generator, Collector, Decorative, Seller)

enum class InvestmentGeneratorState { Off, Generating, Ready, DronesTriggered };
enum class InvestmentCollectorState { Idle, Waiting, CollectFromGenerators, Loading, ReturnToStart, Unloading };
enum class InvestmentSellerState { Idle, Entering, Waiting, Loading, Exiting };

}  // namespace wendlow
