#pragma once

#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
class FilteredInputModule;
class SelectService;

/// Lets a lesson say what the player may touch, on the screens and on the campus alike.
class InputService : public Service
{
public:
    /// Only the object of this name. It replaces the lock before it.
    void LockInput(const std::string& allowedElement);
    /// Also forgets the exceptions to the lock, and whoever waited for a touch.
    void UnlockInput();

private:
    void Inject(Container& container) override;

    FilteredInputModule* _input = nullptr;
    SelectService* _select = nullptr;
};
} // namespace Quendel
