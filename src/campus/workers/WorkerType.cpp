/*
 * Converts between the types of workers and of people by name, since their numbers differ; the way
 * back tries each worker type in turn.
 */
#include "campus/workers/WorkerType.h"

#include "campus/people/TavrinPeopleModel.h"

namespace Quendel
{
eTavrinPeopleType ToPeopleType(eWorkerType type)
{
    return ToPeopleType(NameOf(type));
}

eWorkerType ToWorkerType(eTavrinPeopleType type)
{
    for (const eWorkerType worker : {eWorkerType::Teacher, eWorkerType::Chef, eWorkerType::Janitor})
        if (ToPeopleType(worker) == type)
            return worker;
    return eWorkerType::Unknown;
}
} // namespace Quendel
