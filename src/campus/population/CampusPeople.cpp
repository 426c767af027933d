/*
 * Binds the services that people need and tells which model and controller classes a type of
 * people is made of. The factory works in two stages: CreateModel finds the static row of a
 * template and makes the model, and CreateController later takes that model over and wraps it.
 * Both stages choose their classes from the row's type through MakersOf, so a model and its
 * controller match.
 */
#include "campus/population/CampusPeople.h"

#include "campus/population/PeoplePersistence.h"
#include "campus/population/PeoplePlacement.h"
#include "campus/students/StudentController.h"
#include "campus/workers/ChefController.h"
#include "campus/workers/JanitorController.h"
#include "campus/workers/TeacherController.h"
#include "game-data/GameStaticModel.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
namespace
{
/// The classes that a type of people is made of.
struct Makers
{
    std::unique_ptr<PeopleModel> (*model)(int id, const TavrinPeopleStaticModel& row);
    std::unique_ptr<PeopleController> (*controller)(std::unique_ptr<PeopleModel> model, Container& services);
};

template <class Controller, class Model>
constexpr Makers makers{
    [](int id, const TavrinPeopleStaticModel& row) -> std::unique_ptr<PeopleModel> {
        return std::make_unique<Model>(id, row);
    },
    [](std::unique_ptr<PeopleModel> model, Container& services) -> std::unique_ptr<PeopleController> {
        // The cast is unchecked. It holds because the model was made by the same pair of makers; a
        // new type must therefore name, in MakersOf, a Model that its Controller accepts.
        // Ownership passes from the old pointer to the new one without a copy.
        return std::make_unique<Controller>(std::unique_ptr<Model>(static_cast<Model*>(model.release())), services);
    },
};

Makers MakersOf(const PeopleStaticModel& row)
{
    switch (ToPeopleType(row.type))
    {
    case eTavrinPeopleType::Student: return makers<StudentController, StudentModel>;
    case eTavrinPeopleType::Teacher: return makers<TeacherController, TeacherModel>;
    case eTavrinPeopleType::Janitor: return makers<JanitorController, WorkerModel>;
    case eTavrinPeopleType::Chef: return makers<ChefController, WorkerModel>;
    // A type without classes of its own still gets a working person, from the common base classes.
    default: return makers<TavrinPeopleController, TavrinPeopleModel>;
    }
}

class TavrinPeopleControllerFactory : public Service, public IPeopleControllerFactory
{
    void Inject(Container& container) override
    {
        // Kept because controllers are made long after injection and are handed the container
        // then; it must outlive the factory.
        _services = &container;
        container.Fill(_staticModel);
    }

    std::unique_ptr<PeopleModel> CreateModel(int id, const std::string& templateId) override
    {
        const auto* row = _staticModel->Find<TavrinPeopleStaticModel>(templateId);
        // An unknown template gives null, which the caller has to expect.
        return row ? MakersOf(*row).model(id, *row) : nullptr;
    }

    std::unique_ptr<PeopleController> CreateController(std::unique_ptr<PeopleModel> model) override
    {
        // Read from the model's own row, so the caller need not pass the type again. The model
        // must not be null.
        const Makers ofType = MakersOf(model->row);
        return ofType.controller(std::move(model), *_services);
    }

    Container* _services = nullptr;
    GameStaticModel* _staticModel = nullptr;
};
} // namespace

void InstallCampusPeople(Container& container)
{
    container.Bind<TavrinPeopleViewsPoolService, IPeopleViewsPoolService>();
    container.Bind<TavrinPeopleControllerFactory, IPeopleControllerFactory>();
    container.Bind<TavrinPeopleVisualPrefabsService>();
    container.Bind<StatPopupPools>();
    container.Bind<PeopleTypeConversionService>();
    InstallPeople(container);
    container.Bind<PeoplePersistenceService>();
    container.Bind<PeoplePlacement>();
}
} // namespace Quendel
