/*
 * Copies a stored action into the model, and resets the model by the same route.
 * BattleRecordPlayerSkillConf.Add calls Read on a new object for each action, whether the message
 * came from a binary file or from JSON. Clean calls Read with an empty message, so a property that
 * Read does not assign would be neither loaded nor reset. Read turns unsigned numbers into int and
 * joins each X and Y pair into one Vector2.
 */
using System.Numerics;
using Pbdef;

public sealed partial class TimelineActionDef
{
    /// <summary>Makes it equal to a new one.</summary>
    public void Clean()
    {
        // Has to come before Read, which puts a new list in place of this one; afterwards the old
        // effects could no longer be reached from here. Clearing also empties the list for anyone
        // who still holds it.
        ActiveResources?.ForEach(resource => resource.Dispose());
        ActiveResources?.Clear();
        // An empty message carries the default of each field, so this one call resets everything
        // that Read assigns.
        Read(new ClientSkillConfTimelineAction());
        // Read leaves an empty list here, not null.
        ActiveResources = null;
    }

    /// <summary>
    /// Overwrites whatever the object held, and expects a message that is not null. Many
    /// neighbouring properties share a type, so a line that takes the wrong field still compiles.
    /// </summary>
    internal void Read(ClientSkillConfTimelineAction stored)
    {
        // Add sorts the model's list by this only after Read has run. The sort is stable: actions
        // with equal indexes keep their order, those loaded earlier first.
        Index = (int)stored.Index;
        Type = stored.Type;
        StartFrame = (int)stored.StartFrame;
        EndFrame = (int)stored.EndFrame;
        Res = stored.Res;
        // The casts to int keep the bits in an unchecked context, so a stored 4294967295 arrives
        // as -1.
        Target = (int)stored.Target;
        ChangeParentTargetPoint = (int)stored.ChangeParentTargetPoint;
        HpSettlePercent = (int)stored.HpSettlePercent;
        HpSettleIsStepType = stored.HpSettleIsStepType;
        MoveTarget = (int)stored.MoveTarget;
        IsMoveTo = stored.IsMoveTo;
        MoveType = (int)stored.MoveType;
        MoveVelocity = new Vector2(stored.MoveVelocityX, stored.MoveVelocityY);
        MoveBackType = (int)stored.MoveBackType;
        DisableFadeInTime = stored.DisableFadeInTime;
        DisableFadeOutTime = stored.DisableFadeOutTime;
        ShakeStrength = new Vector2(stored.ShakeStrengthX, stored.ShakeStrengthY);
        ShakeVibrato = (int)stored.ShakeVibrato;
        ParticleIsMove = stored.ParticleIsMove;
        ParticleStartTarget = (int)stored.ParticleStartTarget;
        ParticleStartVelocity = new Vector2(stored.ParticleStartVelocityX, stored.ParticleStartVelocityY);
        // The names differ here: the model's PlayAniName comes from PlaySpineAnimationName, which
        // is also the key in the JSON form.
        PlayAniName = stored.PlaySpineAnimationName;
        IsLoop = stored.IsLoop;
        DefendParticleBombPoint = (int)stored.DefendParticleBombPoint;
        DefendParticleVelocity = new Vector2(stored.DefendParticleVelocityX, stored.DefendParticleVelocityY);
        DefendIsReBack = stored.DefendIsReBack;
        DefendIsSpineParticle = stored.DefendIsSpineParticle;
        DefendSpineParticleName = stored.DefendSpineParticleName;
        // The spelling of the message field matters beyond this line, because SkillPackageJson
        // uses it as the JSON key.
        DefensSpineParticleOnHeroDown = stored.DefensSpineParticleOnHeroDown;
        DefendIsStepType = stored.DefendIsStepType;
        SpineParticleStartTarget = (int)stored.SpineParticleStartTarget;
        SpineParticleStartBonePoint = (int)stored.SpineParticleStartBonePoint;
        SpineParticleStartVelocity = new Vector2(stored.SpineParticleStartVelocityX, stored.SpineParticleStartVelocityY);
        SpineParticleIsFollowHero = stored.SpineParticleIsFollowHero;
        SpineParticleName = stored.SpineParticleName;
        SpineParticleOnHeroDown = stored.SpineParticleOnHeroDown;
        SpineParticleAllUITop = stored.SpineParticleAllUITop;
        SpineParticleIsNormalSize = stored.SpineParticleIsNormalSize;
        ActiveTimePoint = stored.ActiveTimePoint;
        // Builds a new list of new objects, so that disposing them in Clean does not touch the
        // message. A message without effects gives an empty list; ParseConf turns that into null
        // afterwards, while ParseFromPb leaves it empty.
        ActiveResources = [.. stored.TimePointResData.Select(ActiveResConf.From)];
        SingleDefendSpineParticleStartBonePoint = (int)stored.SingleDefendSpineParticleStartBonePoint;
        SingleDefendSpineParticleStartVelocity =
            new Vector2(stored.SingleDefendSpineParticleStartVelocityX, stored.SingleDefendSpineParticleStartVelocityY);
        SingleDefendSpineParticleName = stored.SingleDefendSpineParticleName;
        SingleDefendSpineParticleOnHeroDown = stored.SingleDefendSpineParticleOnHeroDown;
        SingleDefendSpineParticleIsStepType = stored.SingleDefendSpineParticleIsStepType;
        TargetIsTogetherOrReset = stored.TargetIsTogetherOrReset;
        TargetTogetherIndex = (int)stored.TargetTogetherIndex;
        CameraMoveAndDepthIsMoveZ = stored.CameraMoveAndDepthIsMoveZ;
        CameraMoveAndDepthMoveZVelocity = stored.CameraMoveAndDepthMoveZVelocity;
        CameraMoveAndDepthMoveZEase = (int)stored.CameraMoveAndDepthMoveZEase;
        // A name that is not empty makes SoundPaths of BattleRecordPlayerSkillRuntimeItem list a
        // clip for this action. SkillPackageJson skips the field, so an action from JSON has the
        // default of a new message.
        PlayAudioClipName = stored.PlayAudioClipName;
        Id = stored.Id;
        At = stored.At;
        DirAdjust = stored.DirAdjust;
        Layer = (int)stored.Layer;
        MoveToTargetAnchor = (int)stored.MoveToTargetAnchor;
        SkillName = stored.SkillName;
        LoopSkill = stored.LoopSkill;
        AttackAnimationName = stored.AttackAnimationName;
        SpineAniIsDefenderBodySpine = stored.SpineAniIsDefenderBodySpine;
        SpineAniPointIndex = (int)stored.SpineAniPointIndex;
        SpineAniPosVelocity = new Vector2(stored.SpineAniPosVelocityX, stored.SpineAniPosVelocityY);
        ParticleIsMutiple = stored.ParticleIsMutiple;
        ParticleStartBonePoint = (int)stored.ParticleStartBonePoint;
        ParticleMoveType = (int)stored.ParticleMoveType;
        ParticleEndTarget = (int)stored.ParticleEndTarget;
        ParticleEndBombPoint = (int)stored.ParticleEndBombPoint;
        ParticleEndVelocity = new Vector2(stored.ParticleEndVelocityX, stored.ParticleEndVelocityY);
        // From here to SpineParticleEndVelocity the lines repeat the Particle group above under a
        // longer prefix and with the same types. Take care not to cross the two when changing
        // either.
        SpineParticleIsMove = stored.SpineParticleIsMove;
        SpineParticleIsMutiple = stored.SpineParticleIsMutiple;
        SpineParticleMoveType = (int)stored.SpineParticleMoveType;
        SpineParticleEndTarget = (int)stored.SpineParticleEndTarget;
        SpineParticleEndBombPoint = (int)stored.SpineParticleEndBombPoint;
        SpineParticleEndVelocity = new Vector2(stored.SpineParticleEndVelocityX, stored.SpineParticleEndVelocityY);
        ActiveTimePointIsStepType = stored.ActiveTimePointIsStepType;
        SingleDefendSpineParticleCreatedOutHeros = stored.SingleDefendSpineParticleCreatedOutHeros;
        CameraMoveAndDepthIsMoveTo = stored.CameraMoveAndDepthIsMoveTo;
        // Only the last letter names the half: the first half is XYVelocityX in the message and
        // XYVelocity_X in JSON, with the XY before it left alone.
        CameraMoveAndDepthXYVelocity = new Vector2(stored.CameraMoveAndDepthXYVelocityX, stored.CameraMoveAndDepthXYVelocityY);
        CameraMoveAndDepthMoveXYEase = (int)stored.CameraMoveAndDepthMoveXYEase;
        // SkillPackageJson skips this field and the volume below, so for an action from JSON both
        // come from the defaults of a new message.
        CameraMoveAndDepthLockTarget = (int)stored.CameraMoveAndDepthLockTarget;
        PlayAudioClipVolume = stored.PlayAudioClipVolume;
    }
}
