#pragma once
#include "standard.h"

// Orders that were paid and whose goods the server has not confirmed yet, oldest first. They are stored on the device,
// sealed by engine::Secret, until Forget removes them.
namespace VurHotfixRunTime::MissedOrders {

std::vector<std::string> All();
void Keep(const std::string& order);
void Forget(const std::string& order);

}  // namespace VurHotfixRunTime::MissedOrders
