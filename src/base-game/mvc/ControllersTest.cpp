/*
 * Checks the controllers in small scenes with a view that writes its pupil's name on its object,
 * so that the name tells which model is shown. One test follows a single view through showing,
 * freeing and disposal, the other follows pooled views across two types. Views are compared by
 * address to tell reuse from a new one.
 */
#include "base-game/mvc/Controllers.h"

#include "engine/TestEngine.h"

namespace Quendel::MVC
{
namespace
{
struct Pupil
{
    std::string name;
};

class PupilTag : public View<Pupil>
{
    void Show(Pupil& pupil) override { object.name = pupil.name; }
};
const Registered<PupilTag> pupilTag;

struct ControllersTest : testing::Test
{
    TestEngine engine{{.templates = R"(<Template id="PupilCard"><PupilTag/></Template>)"}};
    std::shared_ptr<Pupil> ana = std::make_shared<Pupil>("Ana");
    std::shared_ptr<Pupil> tom = std::make_shared<Pupil>("Tom");
};

TEST_F(ControllersTest, OneViewShowsOneModelAfterTheOther)
{
    Scene& scene = engine.Load(R"(<MonoController viewPrefab="PupilCard" pooledPosition="0 -9 0"/>
        <Object id="desk" position="1 2 3" rotation="0 90 0"/>)");
    auto& controller = *scene.FindBelow<MonoController>();
    const Ref<UpdatableView> view = &controller.Show(ana);
    EXPECT_EQ(&controller.Show(tom, *scene.FindNamed("Desk")), view);
    EXPECT_EQ(view->object.name, "Tom");
    EXPECT_EQ(view->transform.WorldPosition(), vec3(1, 2, 3));
    // The desk is turned by 90 degrees, but the view still faces along the world's z axis.
    EXPECT_NEAR(view->transform.WorldForward().z, 1, 1e-5);

    // Ana was replaced by Tom on the same view, so there is nothing of hers to free.
    EXPECT_FALSE(controller.FreeView(ana));
    EXPECT_TRUE(controller.FreeView(tom));
    EXPECT_FALSE(view->IsActive() || view->BaseModel());
    EXPECT_EQ(view->transform.WorldPosition(), vec3(0, -9, 0));
    // The view accepts pupils only. The type is checked before the view is activated or takes the
    // model.
    EXPECT_THROW(controller.Show(std::make_shared<int>()), std::logic_error);
    controller.Dispose();
    EXPECT_FALSE(view);
}

TEST_F(ControllersTest, PoolsHandOutViewsByTypeAndTakeThemBackByModel)
{
    Scene& scene = engine.Load(R"(<PooledByTypeController id="views">
        <PooledController type="Small" prefab="PupilCard" initialElements="1"/>
        <PooledController type="Large" prefab="PupilCard"/></PooledByTypeController>)");
    auto& views = scene.services.Get<PooledByTypeController>();
    UpdatableView* first = views.Show("Large", ana);
    // The same model may be on two views at once, which matters when it is freed by model below.
    UpdatableView* second = views.Show("Large", ana);
    UpdatableView* small = views.Show("Small", tom);
    EXPECT_FALSE(views.Show("Huge", tom));
    EXPECT_TRUE(engine.log.Has("Controller Views does not support the type Huge"));

    // An equal name isn't enough: this is another object, and models are compared by identity.
    EXPECT_FALSE(views.FreeView(std::make_shared<Pupil>("Ana")));
    EXPECT_FALSE(views.FreeView("Large", small));
    // There is nothing to free, which counts as success and leaves the views as they are.
    EXPECT_TRUE(views.FreeView(AnyModel()));
    EXPECT_TRUE(views.FreeView(ana));
    // Only the older of Ana's two views goes back; the second still shows her.
    EXPECT_FALSE(first->IsActive());
    EXPECT_TRUE(second->IsActive() && small->BaseModel());

    PooledController& large = *views.FindPool("Large");
    EXPECT_EQ(large.Find<PupilTag>([](Pupil& pupil) { return pupil.name == "Ana"; }), second);
    EXPECT_EQ(views.Show("Large", tom), first);
    EXPECT_EQ(large.FindObject([](GameObject& object) { return object.name == "Tom"; }), &first->object);

    // The pool's list still refers to this view, so FreeAll has to pass over a destroyed one.
    second->object.Destroy();
    views.FreeAll();
    // Freed views are inactive and not found by default. Only the search with Which::All below
    // proves that they are gone.
    EXPECT_FALSE(scene.FindBelow<PupilTag>());
    views.Dispose();
    EXPECT_FALSE(scene.FindBelow<PupilTag>(Which::All));
    // Using it after Dispose finds the pools again and makes new views.
    EXPECT_EQ(views.Show("Small", ana)->object.name, "Ana");
}
} // namespace
} // namespace Quendel::MVC
