/*
 * Feeds made-up SDL events to an offscreen window's desktop and checks what the engine turns them
 * into: pointer and key input, a quit, or a pause. Events are told first and looked at after a
 * Step, in which the engine takes them in. Witness records the application hooks that reach a
 * component.
 */
using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using SDL;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class WindowTests : EngineTest
{
    [Fact]
    public void The_desktops_events_become_input_and_a_quit()
    {
        using Window window = Window.Open("test", 400, 300, offscreen: true);
        InputFeed.ListenTo(window);
        Desktop.Tell(new SDL_Event { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, x = 10, y = 20 } });
        Desktop.Tell(new SDL_Event { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_ESCAPE } });
        Step();
        // SDL counts y from the top, the pointer from the bottom: 20 in a window 300 high becomes
        // 280.
        Assert.Equal((true, new Vector2(10, 280), true), (Pointer.WentDown, Pointer.Position, Keys.WentDown(Key.Escape)));

        Witness witness = Make<Witness>();
        Desktop.Tell(SDL_EventType.SDL_EVENT_QUIT);
        // Run returns because the quit was told beforehand, and the hook is called on the way out.
        GameLoop.Run();
        Assert.Equal(["quitting"], witness.Heard);
    }

    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "paused True,paused False")]
    public void Minimising_pauses_only_when_asked_to(bool pauses, string expected)
    {
        using Window window = Window.Open("test", 400, 300, offscreen: true);
        App.PausesWhenMinimized = pauses;
        Witness witness = Make<Witness>();
        // Lets the new component begin its life before the window's state changes.
        Step();

        Desktop.Tell(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        Step(2);
        Desktop.Tell(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
        Step(2);

        Assert.Equal(expected, string.Join(',', witness.Heard));
    }

    private sealed class Witness : Component
    {
        public List<string> Heard { get; } = [];

        public override void AppPaused(bool paused) => Heard.Add($"paused {paused}");

        public override void AppQuitting() => Heard.Add("quitting");
    }
}
