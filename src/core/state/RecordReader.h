#pragma once

#include "platform/backend/BackendClient.h"

namespace wendlow {

class Object;

// Fills the fields that have a record of their name. One that can't be read keeps its value, and is logged.
void ReadRecords(Object& model, const UserDataRecords& records);

}  // namespace wendlow
