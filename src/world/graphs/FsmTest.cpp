/*
 * Plays small graphs in a test engine and compares what their steps did, and in which order. A
 * test writes graph files, Make loads, initialises and enables the root graph, and then ticks,
 * events or callbacks move it. The steps defined here append to the global trace, which the tests
 * compare with an expected text. Two more globals, callBack and deed, let a test act as a step
 * from outside, or run its own code inside one.
 */
#include "world/graphs/Fsm.h"

#include "engine/TestEngine.h"

namespace Quendel
{
namespace
{
// Holds what steps say, a "." for each update of a TestAct and a "!" when a waiting one is left.
std::string trace;

/// Writes `say` into the trace, and then does what else it is given.
class TestAct : public Step
{
    void Describe(Fields& fields) override
    {
        fields("say", _say)("send", _send)("toRoot", _toRoot)("enable", _enable)("end", _end)("waits", _waits);
        fields("store", _store);
    }

    void OnEnter() override
    {
        // The ending comes first, so that the lines below show what a step can still do once its
        // graph has ended. After the throw nothing below runs, not even Finish.
        if (_end == "disable")
            Graph().Disable();
        else if (_end == "dispose")
            Graph().Root().Dispose();
        else if (_end == "destroy")
            Graph().Root().object.Destroy();
        else if (_end == "throw")
            throw std::runtime_error("on purpose");
        if (!_enable.empty())
            Graph().Root().object.Get<AsyncLoadedFsm>().EnableSubFsm(_enable);
        // Both events wait until this step returns, so its own text enters the trace before
        // anything they cause.
        Send(_send);
        Graph().Root().SendEvent(_toRoot);
        Write(_store, Read(_say));
        trace += Read(_say);
        if (!_waits)
            Finish();
    }

    void OnUpdate(float) override { trace += "."; }
    // Steps that don't wait add nothing here, which keeps the expected texts short.
    void OnExit() override { trace += _waits ? "!" : ""; }

    GraphValue<std::string> _say, _store;
    std::string _send, _toRoot, _enable, _end;
    bool _waits = false;
};
const RegisteredStep<TestAct> testAct;

// Lives outside the step, so a test can call it after the step has ended.
std::function<void()> callBack;

/// Finishes, after sending `send`, when the test calls back.
class TestAwait : public Step
{
    void Describe(Fields& fields) override { fields("send", _send); }
    void OnEnter() override
    {
        callBack = Callback([this] {
            Send(_send);
            Finish();
            // Written last: outside a step's code the event or the finishing has acted by now,
            // hence "gone(GO)". The step may have been left by then, and _send is still readable
            // because ended steps are kept until a later tick.
            trace += "(" + _send + ")";
        });
    }

    std::string _send;
};
const RegisteredStep<TestAwait> testAwait;

std::function<void()> deed;

/// Does the deed that the test has set.
class TestDo : public Step
{
    void OnEnter() override
    {
        // Runs as a step's code, so events that the deed sends are delivered after "done ".
        deed();
        trace += "done ";
        Finish();
    }
};
const RegisteredStep<TestDo> testDo;

class FsmTest : public testing::Test
{
protected:
    FsmTest()
    {
        // The trace is global and would carry over from the test before.
        trace.clear();
        engine.services.Bind<GraphLibrary>();
    }

    void Write(const std::string& name, const std::string& inside)
    {
        engine.files.Write("graphs/test/" + name + ".xml", "<Graph start=\"A\">\n" + inside + "</Graph>");
    }

    AsyncLoadedFsm& Make(const std::string& more = "")
    {
        // With this folder and prefix, enabling Study looks for the file that Write("Sub_Study",
        // ...) makes.
        auto& graph = *engine
                           .Load(R"(<AsyncLoadedFsm name="Root" graph="test/Root" folderPath="test" prefix="Sub_" )" +
                               more + "/>")
                           .FindBelow<AsyncLoadedFsm>();
        graph.Initialize();
        graph.Enable();
        return graph;
    }

    TestEngine engine;
};

TEST_F(FsmTest, AGraphListsItsStepsWithoutRunningThemAndStartsInAChosenState)
{
    Write("Root", R"(<State id="A"><TestAct say="a"/><Wait seconds="1"/></State>
                     <State id="B"><TestAct say="b"/></State>)");
    Fsm& graph = Make();
    // Copies of the steps are made, but none is entered: the trace below has no "a".
    const auto states = graph.ListStates();
    ASSERT_EQ(states.size(), 2u);
    ASSERT_EQ(states[0].steps.size(), 2u);
    EXPECT_TRUE(dynamic_cast<TestAct*>(states[0].steps[0].get()));

    // Replaces the run that Make has armed, so A is never entered.
    graph.EnableIn(states[1].id);
    graph.Tick(0);
    EXPECT_EQ(trace, "b");

    engine.log.expectsErrors = true;
    // The failed search comes before any change, so the run in B goes on.
    graph.EnableIn("C");
    graph.Tick(0);
    EXPECT_EQ(graph.StateName(), "B");
    EXPECT_TRUE(engine.log.Has("has no state C"));
}

TEST_F(FsmTest, WhatTheFirstTickRuns)
{
    // The target of the cases: a "b" at the end of the trace tells that A was left through a
    // transition.
    const std::string b = R"(<State id="B"><TestAct say="b"/></State>)";
    const struct
    {
        const char* rule;
        std::string stateA;
        const char* trace;
    } cases[] = {
        {"finished steps lead on", R"(<TestAct say="1"/><TestAct say="2"/><On event="FINISHED" to="B"/>)", "12b"},
        {"an unfinished one holds", R"(<TestAct say="1" waits="true"/><TestAct say="2"/><On event="FINISHED" to="B"/>)",
            "12"},
        {"an event comes after its step, and cuts off the rest",
            R"(<TestAct say="1" send="GO" waits="true"/><TestAct say="2"/><On event="STOP GO" to="B"/>)", "1!b"},
        {"an unhandled event vanishes", R"(<TestAct say="1" send="GO"/><TestAct say="2"/>)", "12"},
        {"disabling lets the rest run",
            R"(<TestAct say="1" end="disable"/><TestAct say="2"/><On event="FINISHED" to="B"/>)", "12"},
        {"disposing doesn't", R"(<TestAct say="1" end="dispose"/><TestAct say="2"/><On event="FINISHED" to="B"/>)",
            "1"},
        {"nor does destroying", R"(<TestAct say="1" end="destroy"/><TestAct say="2"/><On event="FINISHED" to="B"/>)",
            "1"},
    };
    for (const auto& [rule, stateA, expected] : cases)
    {
        // Each case writes the same path, and a library keeps what it has read. With a shared one,
        // later cases would run the first graph.
        TestEngine game;
        game.services.Bind<GraphLibrary>();
        game.files.Write("graphs/G.xml", R"(<Graph start="A"><State id="A">)" + stateA + "</State>" + b + "</Graph>");
        Fsm& graph = *game.Load(R"(<Fsm graph="G"/>)").FindBelow<Fsm>();
        trace.clear();
        graph.Initialize();
        graph.Enable();
        EXPECT_EQ(trace, "") << "enabling only arms";
        graph.Tick(0.1f);
        EXPECT_EQ(trace, expected) << rule;
    }
}

TEST_F(FsmTest, OfTwoEventsTheSecondActsInTheStateThatTheFirstLeadsTo)
{
    // Both events are sent by one step and wait together. ONE leads to B, and only then TWO is
    // looked up, which A doesn't know. Had TWO been matched in A, the trace would end at "ab".
    Write("Root", R"(<State id="A"><TestAct say="a" send="ONE" toRoot="TWO"/><On event="ONE" to="B"/></State>
        <State id="B"><TestAct say="b"/><On event="TWO" to="C"/></State>
        <State id="C"><TestAct say="c"/></State>)");
    Make().Tick(0.1f);
    EXPECT_EQ(trace, "abc");
}

TEST_F(FsmTest, AnEventStartsAnArmedGraphAndReachesTheSubGraphThatThisEnables)
{
    Write("Root", R"(<On event="BACK" to="B"/>
        <State id="A"><TestAct say="root " enable="Study"/><On event="BELL" to="A"/></State>
        <State id="B"><TestAct say="back " enable="Free"/></State>)");
    Write("Sub_Study", R"(<State id="A"><TestAct say="study "/><On event="BELL" to="B"/></State>
        <State id="B"><TestAct say="leave " end="disable" toRoot="BACK"/></State>)");
    Write("Sub_Free", R"(<State id="A"><TestAct say="free" waits="true"/></State>)");
    AsyncLoadedFsm& graph = Make();

    // BELL finds the root armed and starts it, which enables Study. Now Study is the innermost, so
    // it is started too, and BELL leads it to its B. There it disables itself and sends BACK,
    // which reaches the root and arms Free. The root's own transition for BELL is never used.
    graph.SendEvent("BELL");
    EXPECT_EQ(trace, "root study leave back ");
    EXPECT_EQ(graph.FsmEnabled(), "Sub_Free");
    // The first tick only enters Free's state, the second updates it, which gives the one ".".
    // Disable adds the "!", and the last tick finds no run.
    graph.Tick(0.1f);
    graph.Enable(); // changes nothing
    graph.Tick(0.1f);
    graph.Disable();
    graph.Tick(0.1f);
    EXPECT_EQ(trace, "root study leave back free.!");
    EXPECT_EQ(graph.FsmEnabled(), "Main");

    // The root has forgotten B and starts at A again, which enables the Study that exists already.
    graph.Enable();
    graph.Tick(0.1f);
    EXPECT_EQ(graph.StateName(), "A");
    EXPECT_EQ(graph.object.Children().size(), 2u) << "each sub-graph is loaded once";
}

TEST_F(FsmTest, ASubGraphThatIsEnabledAgainWhileItLeavesStartsAfresh)
{
    Write("Root", R"(<State id="A"><TestAct enable="Round"/><On event="BACK" to="A"/></State>)");
    Write("Sub_Round", R"(<State id="A"><TestAct say="in "/><On event="END" to="B"/></State>
        <State id="B"><TestAct say="out " end="disable" toRoot="BACK"/><TestAct say="last "/></State>)");
    AsyncLoadedFsm& graph = Make();
    // BACK is delivered when the step "out " returns, so the root arms Round anew while its old
    // run still has "last " to do. The second END therefore starts at A with "in "; had the old
    // state survived, it would find no transition in B.
    graph.SendEvent("END");
    graph.SendEvent("END");
    EXPECT_EQ(trace, "in out last in out last ");
}

TEST_F(FsmTest, AStepGoesOnFromACallbackUnlessItHasEnded)
{
    const struct
    {
        const char* rule;
        std::string steps;
        std::function<void(Fsm&)> meanwhile;
        const char* trace;
    } cases[] = {
        {"it finishes", "<TestAwait/>", {}, "finished()"},
        {"the others must have finished too", R"(<TestAwait/><Wait seconds="9"/>)", {}, "()"},
        {"it sends, and its finishing is not the next state's", R"(<TestAwait send="GO"/>)", {}, "gone(GO)"},
        {"the state was left", "<TestAwait/>", [](Fsm& graph) { graph.SendEvent("GO"); }, "gone"},
        {"the graph was disabled", "<TestAwait/>", [](Fsm& graph) { graph.Disable(); }, ""},
        {"the graph was destroyed", R"(<TestAwait send="GO"/>)", [](Fsm& graph) { graph.object.Destroy(); }, ""},
    };
    // The cases differ in what happens between the step's start and its callback. A trace without
    // brackets means that the callback's code didn't run at all.
    for (const auto& [rule, steps, meanwhile, expected] : cases)
    {
        TestEngine game;
        game.services.Bind<GraphLibrary>();
        game.files.Write("graphs/G.xml",
            R"(<Graph start="A"><On event="GO" to="Gone"/><On event="FINISHED" to="Finished"/><State id="A">)" + steps +
                R"(</State><State id="Gone"><TestAct say="gone" waits="true"/></State>
                <State id="Finished"><TestAct say="finished" waits="true"/></State></Graph>)");
        Fsm& graph = *game.Load(R"(<Fsm graph="G"/>)").FindBelow<Fsm>();
        graph.Initialize();
        graph.Enable();
        // Enters A, where the step stores a new callBack in place of the one from the case before.
        graph.Tick(0.1f);
        graph.Tick(0.1f);
        trace.clear();
        if (meanwhile)
            meanwhile(graph);
        callBack();
        EXPECT_EQ(trace, expected) << rule;
    }
}

TEST_F(FsmTest, WhatAStepSendsToAnotherGraphWaitsUntilItReturns)
{
    Write("Root", R"(<On event="DO" to="Do"/><On event="HEAR" to="Hear"/><On event="AWAIT" to="Await"/><State id="A"/>
        <State id="Do"><TestDo/><TestAct say="next"/></State>
        <State id="Await"><TestAwait/><On event="FINISHED" to="Hear"/></State>
        <State id="Hear"><TestAct say="heard "/></State>)");
    AsyncLoadedFsm &one = Make(), &other = Make();
    const auto traceOf = [&](std::function<void()> action) {
        trace.clear();
        deed = action;
        // DO leads to Do from any state, also from Do itself, so this can be called repeatedly.
        one.SendEvent("DO");
        return trace;
    };
    EXPECT_EQ(traceOf([&] { other.SendEvent("HEAR"); }), "done heard next");
    other.SendEvent("AWAIT");
    // Here the callback runs inside a step of the other graph. The trace gets "()" at once, but
    // FINISHED waits for that step, so "heard " follows "done ".
    EXPECT_EQ(traceOf([] { callBack(); }), "()done heard next");
    // HEAR is sent with the old disposal count, Dispose raises it, and the event is dropped
    // although the graph is enabled again on delivery.
    const auto sendAndReuse = [&] {
        other.SendEvent("HEAR");
        other.Dispose();
        other.Initialize();
        other.Enable();
    };
    EXPECT_EQ(traceOf(sendAndReuse), "done next") << "it was meant for the graph's last owner";
}

TEST_F(FsmTest, GraphsOfOneDefinitionHaveTheirOwnVariablesAndTimers)
{
    Write("Root", R"(<Float name="Delay" value="1"/><String name="Word" value="hi"/><String name="Copy"/>
        <State id="A"><Wait seconds="$Delay"/><On event="FINISHED" to="B"/></State>
        <State id="B"><TestAct say="$Word" store="$Copy"/></State>)");
    AsyncLoadedFsm &quick = Make(R"(isManualUpdate="false")"), &slow = Make(R"(isManualUpdate="false")"),
                   &manual = Make();
    // Only this graph's copy changes: the quick one still waits 1 second, though both share the
    // definition.
    slow.SetFloat("Delay", 3);
    slow.SetGlobalString("Word", "ho");

    // After 2 seconds the delay of 1 is over and that of 3 isn't; after 4 both are. The manual
    // graph gets no Tick and so enters no state.
    engine.frames.Play(2);
    EXPECT_EQ(quick.GetString("Copy"), "hi");
    EXPECT_EQ(slow.StateName(), "A");
    engine.frames.Play(2);
    EXPECT_EQ(slow.GetString("Copy"), "ho");
    EXPECT_EQ(manual.StateName(), "");

    engine.log.expectsErrors = true;
    // Delay exists, but as a Float. Kind and name must both match, so the fallback 0 comes back
    // and the name is logged.
    EXPECT_EQ(quick.GetInt("Delay"), 0);
    EXPECT_TRUE(engine.log.Has("Fsm Root has no variable named Delay"));
}

TEST_F(FsmTest, AnEndlessLoopAThrowingStepAndAMissingSubGraphAreLoggedAndSurvived)
{
    engine.log.expectsErrors = true;
    Write("Root", R"(<On event="MEND" to="B"/>
        <State id="A"><On event="FINISHED" to="A"/></State>
        <State id="B"><TestAct end="throw"/><TestAct say="alive" enable="Nowhere"/></State>)");
    AsyncLoadedFsm& graph = Make();
    // A has no steps, so it is finished as soon as it is entered, and FINISHED leads to A again.
    graph.Tick(0.1f);
    EXPECT_TRUE(engine.log.Has("The graph test/Root loops without ever waiting; it was stopped before the state A"));
    // MEND leads on from any state, so the stopped graph still reacts. In B the throwing step says
    // nothing, and the one after it runs all the same.
    graph.SendEvent("MEND");
    EXPECT_TRUE(engine.log.Has("running TestAct in test/Root, state B"));
    EXPECT_TRUE(engine.log.Has("No prefab found at path test/Sub_Nowhere"));
    EXPECT_EQ(trace, "alive");
}

TEST_F(FsmTest, GraphsThatStartEachOtherWithoutEndAreLoggedAndSurvived)
{
    engine.log.expectsErrors = true;
    Write("Root", R"(<On event="MEND" to="B"/>
        <State id="A"><TestAct enable="Round"/><On event="BACK" to="A"/></State>
        <State id="B"><TestAct say="mended"/></State>)");
    // The first BACK makes the root arm Round again. The next event that comes down the tree
    // starts it inside its own delivery, where the same happens again, so deliveries nest until
    // the limit ends them.
    Write("Sub_Round", R"(<State id="A"><TestAct end="disable" toRoot="BACK"/><TestAct send="YES"/>
        <TestAct toRoot="BACK"/><TestAct send="YES"/></State>)");
    AsyncLoadedFsm& graph = Make();
    graph.Tick(0.1f);
    graph.Tick(0.1f);
    EXPECT_TRUE(engine.log.Has("and its neighbours go on calling one another, last by "));
    // Addressed to the root itself, since Round may still be enabled and has no transition for
    // MEND.
    graph.RaiseEvent("MEND");
    EXPECT_EQ(trace, "mended");
}

TEST_F(FsmTest, AMistakeInTheFileIsNamedWithItsLine)
{
    engine.log.expectsErrors = true;
    const std::pair<const char*, const char*> cases[] = {
        {R"(<State id="A"><Dance/></State>)", "<Dance> is no step"},
        {R"(<State id="A"><On event="X" to="Z"/></State>)", R"(<On> to="Z" names no state)"},
        {R"(<Int name="N"/><State id="A"><Wait seconds="$N"/></State>)", R"(<Wait> seconds="$N" names no <Float>)"},
        {R"(<State id="A"><Wait minutes="1"/></State>)", R"(<Wait> minutes="1" means nothing here)"},
        {R"(<State id="A"/><State id="A"/>)", "<State> needs an id of its own"},
    };
    for (const auto& [inside, message] : cases)
    {
        // The same path serves all cases, because a graph that fails to load isn't kept and is
        // read anew.
        Write("Root", inside);
        // Without a definition, the Enable in Make begins no run.
        EXPECT_FALSE(Make().IsEnabled());
        EXPECT_TRUE(engine.log.Has(std::string("graphs/test/Root.xml:2: ") + message)) << engine.log.text;
    }
}
} // namespace
} // namespace Quendel
