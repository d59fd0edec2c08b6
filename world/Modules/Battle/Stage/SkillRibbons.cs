using Engine.Graphics;

/// <summary>
/// Lies on the layer in which the client shows a skill's ribbon over its actor. Gives each the actor's face and name, and hangs it
/// at the screen's edge on the actor's side, where it covers nobody.
/// </summary>
public sealed class SkillRibbons : ScriptComponent
{
    /// <summary>Parts of a ribbon.</summary>
    public const string Face = "Ribbon/Face", Lettering = "Ribbon/Lettering", Actor = "Ribbon/Lettering/Actor";

    /// <summary>The boss's bar takes the usual place.</summary>
    private const float BelowBossBar = 40;

    public BattleRecordPlayerWarriorManager warriors = null!;

    /// <summary>The right one mirrors what hangs on it.</summary>
    public Transform leftEdge = null!, rightEdge = null!;

    /// <summary>Each is named as the icon of its hero.</summary>
    public Sprite[] faces = [];

    public override void OnEnabled() => EventCenter.AddListener(BattleEvents.SkillNameShown, OnShown);

    public override void OnStart() => Array.ForEach(faces, face => Picture.Preload(face.Texture));

    public override void OnDisabled() => EventCenter.RemoveListener(BattleEvents.SkillNameShown, OnShown);

    private void OnShown(object? arg)
    {
        if (arg is ShownSkillName shown && shown.Item.Transform.Parent == Transform)
            Hang(shown.Item.Transform, shown.Actor);
    }

    private void Hang(Transform ribbon, BattleRecordPlayerWarrior actor)
    {
        bool isOwn = actor.GetGamerIndex() == Formation.OwnSide;
        Transform edge = isOwn ? leftEdge : rightEdge;
        if (edge.ChildCount > 0)
            BattlePool.RecycleShowSkilName(edge.Child(0).Owner);

        ObjectUtils.ResetParentAndTransformToRaw(ribbon.Owner, edge.Owner);
        ribbon.LocalPosition = warriors.IsGuildBossFight ? -Vector3.UnitY * BelowBossBar : Vector3.Zero;
        ribbon.FindChild(Lettering)!.LocalScale = new Vector3(isOwn ? 1 : -1, 1, 1);
        if (actor.HeroConfig is { } hero)
            Dress(ribbon, hero);
    }

    private void Dress(Transform ribbon, HERONEW_CONF hero)
    {
        var face = ribbon.FindChild(Face)!.Get<Image>()!;
        face.Sprite = Array.Find(faces, sprite => sprite.Name == hero.Icon);
        face.IsEnabled = face.Sprite != null;
        ribbon.FindChild(Actor)!.Get<Text>()!.Content =
            Localized.Of("Battle.Actor", Localized.Of(TableRow.Get<TRIBE_CONF>(hero.Tribe).Name), Localized.Of(hero.Name));
    }
}
