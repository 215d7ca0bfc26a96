// The solver ends the process at what it doesn't expect.

using namespace engine;

// Dynamic and static kinds are mixed in pairs, one set properly and one written past SetKind after
// a frame has run, so the next frame meets a change of kind it wasn't told of.
TEST(Solver, OutlivesASpinThatIsNoNumberAndAKindThatIsWrittenDirectly) {
    for (const Body::Kind from : {Body::dynamic_body, Body::kinematic_body, Body::static_body})
        for (const Body::Kind to : {Body::dynamic_body, Body::kinematic_body, Body::static_body}) {
            World::Clear();
            const Ref<Object> crate = Object::Make("crate");
            const Ref<Body> body = crate->Add<Body>();
            body->SetKind(from);
            body->turns = true;
            crate->Add<BoxCollider>();
            World::Frame(.1);
            body->kind = to;
            body->SetSpin(NAN);
            body->SetVelocity({1, 0});
            World::Frame(.1);
            EXPECT_EQ(crate->Angle(), 0);
            // The kind written last decides: static stays at 0, others move right.
            if (from != Body::static_body) { EXPECT_EQ(crate->Position().x > 0, to != Body::static_body) << from << " to " << to; }
        }
    World::Clear();
}
