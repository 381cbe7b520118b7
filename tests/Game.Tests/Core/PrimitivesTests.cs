/*
 * Tests the small building blocks below the game code: the object pool, the stack, component
 * singletons, framework modules and named global values. A game is created for each test and
 * disposed after it, since nodes and singletons live in the current game. Ticker and Lines are
 * probes that count calls and collect logged errors.
 */
using Beaconry.Framework.Logging;

namespace Beaconry.Tests.Core;

public sealed class PrimitivesTests : IDisposable
{
    readonly Game game = new(new HeadlessHost(), "");

    public void Dispose() => game.Dispose();

    sealed class Lamp : MonoSingleton<Lamp>;

    sealed class Ticker : FrameworkModule
    {
        public int Inits, Ticks;

        public override void Init() => Inits++;
        public override void Update(float elapseTime, float realElapseTime) => Ticks++;
    }

    [Fact]
    public void A_pool_hands_out_again_what_came_back_once()
    {
        var log = new Lines();
        // The provider is set before the pool is made, so that the pool's complaints end up in
        // log.
        LoggerManager.SetCurrentLoggerProvider(log);
        int made = 0;
        List<string> steps = [];
        var pool = new ResourcePool<object>(
            () => { made++; return new object(); }, _ => steps.Add("in"), _ => steps.Add("out"));

        object item = pool.Obtain();
        pool.Recycle(item);
        pool.Recycle(item);
        pool.Recycle(null);
        // The item went back once in spite of two Recycle calls, so only the first Obtain returns
        // it and the second has to make a new one.
        Assert.Same(item, pool.Obtain());
        Assert.NotSame(item, pool.Obtain());
        Assert.Equal(2, made);
        // Three Recycle calls give two "out": the hook also ran for a call that was refused. It
        // must therefore bear being run for something that does not enter the pool.
        Assert.Equal(["in", "out", "out", "in", "in"], steps);
        Assert.Equal(
        [
            "Cannot recycle item. Item is already in the resource pool.",
            "ResourcePool.Recycle(item) should not be called with null.",
        ], log.Errors);
    }

    [Fact]
    public void A_stack_grows_and_walks_from_the_bottom()
    {
        FastStack<string> stack = new();
        // An empty stack gives null and does not throw.
        Assert.Null(stack.Pop());
        foreach (string item in new[] { "a", "b", "c", "d", "e" })
            stack.Push(item);
        // Enumeration goes from the oldest item to the newest, against the order of Pop.
        Assert.Equal(["a", "b", "c", "d", "e"], stack);
        Assert.Equal("e", stack.Pop());
        // A popped item is no longer found, while those below it are.
        Assert.False(stack.Contains("e"));
        Assert.True(stack.Contains("a"));
    }

    [Fact]
    public void A_component_singleton_is_the_scenes_own_or_made_and_never_comes_back()
    {
        Lamp own = new Node("Lamp").Add<Lamp>();
        // A component already in the scene is taken as the instance, and no second one is made.
        Assert.Same(own, Lamp.Instance);
        own.Node.Destroy();
        // After its destruction the singleton stays null for this game and is not made anew.
        Assert.Null(Lamp.Instance);

        using var other = new Game(new HeadlessHost(), "");
        // Another game starts over: with no Lamp in the scene one is made on a node named after
        // its type, and the next access returns the same one.
        Assert.Equal($"{typeof(Lamp).FullName} (Singleton)", Lamp.Instance!.Node.Name);
        Assert.Same(Lamp.Instance, Lamp.Instance);
    }

    [Fact]
    public void A_module_is_made_once_and_ticked_until_shutdown()
    {
        Ticker ticker = FrameworkEntry.GetModule<Ticker>();
        Assert.Same(ticker, FrameworkEntry.GetModule<Ticker>());
        FrameworkEntry.Update(1, 1);
        FrameworkEntry.ShutDown();
        FrameworkEntry.Update(1, 1);
        // The second GetModule does not call Init again, and the Update after ShutDown no longer
        // reaches the module.
        Assert.Equal((1, 1), (ticker.Inits, ticker.Ticks));
    }

    [Fact]
    public void Named_values_are_apart_by_type()
    {
        Assert.False(GlobalDynamicValues.Has<int>("level"));
        Assert.Throws<KeyNotFoundException>(() => GlobalDynamicValues.Get<int>("level"));
        GlobalDynamicValues.Set("level", "first");
        GlobalDynamicValues.Set("level", "second");
        // Set replaces a value, Add refuses a name that is taken.
        Assert.Throws<ArgumentException>(() => GlobalDynamicValues.Add("level", "third"));
        Assert.Equal("second", GlobalDynamicValues.Get<string>("level"));
        // The name is in use for a string, but a lookup by another type does not see it.
        Assert.False(GlobalDynamicValues.Has<int>("level"));

        Assert.Equal("second", new GlobalParameter<string> { name = "level", value = "own" }.Get());
        // An empty name means the parameter's own value. With a name, the stored global value goes
        // before it.
        Assert.Equal("own", new GlobalParameter<string> { name = "", value = "own" }.Get());
        GlobalDynamicValues.Clear();
        Assert.False(GlobalDynamicValues.Has<string>("level"));
    }

    /// <summary>
    /// Returns itself as the logger for any name, so the errors come together in one list. The
    /// other levels are dropped.
    /// </summary>
    sealed class Lines : ILoggerProvider, ILogger
    {
        public readonly List<string?> Errors = [];

        public ILogger GetLogger(string name) => this;
        public void Shutdown() { }
        public void Debug(object? message) { }
        public void Info(object? message) { }
        public void InfoFormat(string format, params object?[] args) { }
        public void Warn(object? message) { }
        public void Error(object? message) => Errors.Add(message?.ToString());
        public void Fatal(object? message) { }
    }
}
