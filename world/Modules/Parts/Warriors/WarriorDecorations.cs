using Engine.Graphics;
using Engine.Time;

/// <summary>
/// What our warriors have beyond the client's: a shadow, their tribe's seal, bars that go with them, and numbers that keep clear of
/// one another.
/// </summary>
public sealed class WarriorDecorations : ScriptComponent
{
    private const float ShadowAlpha = 0.45f, ShadowSeconds = 0.5f;
    private const float NumberHeight = 30, CriticalHeight = 54;

    /// <summary>At the high speeds, numbers come faster than they go.</summary>
    private const int MostNumbers = 4;

    public BattleRecordPlayerWarrior warrior = null!;

    /// <summary>Is sized for a model at scale 1.</summary>
    public Graphic shadow = null!;

    public Image seal = null!;
    public Sprite[] sealsOfTribes = [];

    /// <summary>Holds the numbers and words, which are drawn over the whole field.</summary>
    public SceneObject signs = null!;

    /// <summary>What goes with the figure when it runs or is thrown.</summary>
    public Transform[] followers = [];

    public override void OnStart()
    {
        Utils.SetGameLayer(signs, isGraphic: false);
        if (warrior.IsGuildBoss)
            Undress();
        seal.Sprite = sealsOfTribes.ElementAtOrDefault((int)(warrior.HeroConfig?.Tribe ?? 0) - 1);
        seal.IsEnabled = seal.Sprite != null;
    }

    public override void LateFrame()
    {
        CastShadow();
        FollowFigure();
        StackNumbers();
    }

    /// <summary>The boss has a bar of his own, and does not stand on his place, where the shadow would be.</summary>
    private void Undress()
    {
        warrior._containerUIRoot?.GetBelow<BattleRecordWarriorBlood>(inactive: true)?.Owner.Active = false;
        seal.Owner.Active = false;
        shadow.Owner.Active = false;
    }

    private void CastShadow()
    {
        bool stands = warrior.RoleObj != null && warrior.CurrentWarriorState == BattleRecordPlayerWarrior.WarriorState.Alive;
        if (stands && shadow.Transform.LocalScale != warrior.RoleObj!.Transform.LocalScale)
            shadow.Transform.LocalScale = warrior.RoleObj.Transform.LocalScale;

        float step = ShadowAlpha * GameClock.Step / ShadowSeconds;
        shadow.Color = shadow.Color.WithAlpha(Math.Clamp(shadow.Color.A + (stands ? step : -step), 0, ShadowAlpha));
    }

    private void FollowFigure()
    {
        if (warrior.RoleObj == null)
            return;

        Vector3 feet = warrior._containerRoles!.LocalPosition + warrior.RoleObj.Transform.LocalPosition;
        foreach (Transform follower in followers)
            follower.LocalPosition = feet;
    }

    /// <summary>All numbers start at one point, so each new one pushes the older ones up, and at last the oldest away.</summary>
    private void StackNumbers()
    {
        Transform numbers = warrior._hpContent!;

        // A full pool destroys what it gets, which then stays here until the frame ends.
        for (int index = numbers.ChildCount - MostNumbers - 1; index >= 0; index--)
            BattlePool.RecycleDamageText(numbers.Child(index).Owner);

        float floor = float.MinValue;
        for (int index = numbers.ChildCount - 1; index >= 0; index--)
        {
            Transform number = numbers.Child(index);
            float height = number.Get<BattleRecordPlayerDamageText>()?._redHintObj?.Active == true ? CriticalHeight : NumberHeight;
            float bottom = number.LocalPosition.Y + number.Child(0).LocalPosition.Y - height / 2;
            if (bottom < floor)
                number.LocalPosition += Vector3.UnitY * (floor - bottom);
            floor = Math.Max(bottom, floor) + height;
        }
    }
}
