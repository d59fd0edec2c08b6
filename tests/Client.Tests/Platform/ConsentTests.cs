/*
 * Walks through the privacy consent as a player would, by invoking the buttons' Clicked events,
 * and checks the replies, the panels shown and the end of the game. Consent builds the control by
 * hand with the buttons needed here. One more test covers the splash screen, of which a single
 * instance may remain.
 */
using Engine;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

/// <summary>The privacy consent and the splash screen.</summary>
public sealed class ConsentTests : HostTest
{
    [Theory]
    [InlineData("desktop", "1")]
    [InlineData("phone", "1")]
    [InlineData("failing phone", "0")]
    public void Accepting_is_always_answered_in_a_later_frame(string device, string answer)
    {
        if (device != "desktop")
            StartPhone();
        if (device == "failing phone")
            App.Host = NoHost.Instance;
        Listen("OnGetPermissionsResult");

        Consent().singlePrivce_confirmBtn!.Clicked.Invoke();
        // The click itself must not answer yet; the event has to come within the next three
        // frames. On the failing phone NoHost makes the request fail, which logs one error and
        // answers 0.
        Assert.Empty(Heard);
        Step(3);

        Assert.Equal([$"OnGetPermissionsResult {answer}"], Heard);
        Assert.Equal(answer == "0" ? 1 : 0, TakeErrors("no host app"));
    }

    [Fact]
    public void Declining_warns_first_and_ends_the_game_the_second_time()
    {
        PrivacyRightControll consent = Consent();
        App.UrlOpened += Heard.Add;

        // Click returns which panels are then active, the summary first. Declining swaps the
        // summary for the warning, the link opens the policy and changes no panel, and confirming
        // leads back to the summary.
        Assert.Equal((false, true), Click(consent.singlePrivce_cancelBtn));
        Assert.Equal((false, true), Click(consent.warmTip_privceTextBtn));
        Assert.Equal((true, false), Click(consent.warmTip_confirmBtn));
        Assert.EndsWith("/privacy_policy", Assert.Single(Heard));
        Assert.False(GameLoop.IsQuitting);
        Click(consent.warmTip_cancelBtn);
        Assert.True(GameLoop.IsQuitting);

        (bool Summary, bool Warning) Click(Button? button)
        {
            button!.Clicked.Invoke();
            return (consent.singlePrivceObj!.Active, consent.warmTipObj!.Active);
        }
    }

    [Fact]
    public void A_second_splash_replaces_the_first()
    {
        Make<SplashUIControl>();
        var second = Make<SplashUIControl>();
        Step();

        Assert.Same(second, Assert.Single(SceneObject.FindAll<SplashUIControl>()));
        Assert.Same(second, SplashUIControl.Instance);
    }

    /// <summary>With two of its four panels.</summary>
    private static PrivacyRightControll Consent()
    {
        var consent = new SceneObject { Active = false }.Add<PrivacyRightControll>();
        (consent.singlePrivceObj, consent.warmTipObj) = (new SceneObject(), new SceneObject());
        (consent.singlePrivce_confirmBtn, consent.singlePrivce_cancelBtn) = (Make<Button>(), Make<Button>());
        (consent.warmTip_confirmBtn, consent.warmTip_cancelBtn) = (Make<Button>(), Make<Button>());
        consent.warmTip_privceTextBtn = Make<Button>();
        // The object stays inactive until panels and buttons are assigned, so code that runs on
        // activation finds them in place.
        consent.Owner.Active = true;
        consent.InitCurrentPanel(false);
        return consent;
    }
}
