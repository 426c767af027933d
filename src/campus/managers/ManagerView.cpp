/*
 * Reads which manager a figure stands for, and switches its whole object on or off.
 */
#include "campus/managers/ManagerView.h"

#include "engine/objects/GameObject.h"

namespace Quendel
{
const Registered<ManagerView> managerView;

void ManagerView::Describe(Fields& fields)
{
    fields("manager", _id);
}

void ManagerView::ShowUnlocked(bool isUnlocked)
{
    object.SetActive(isUnlocked);
}
} // namespace Quendel
