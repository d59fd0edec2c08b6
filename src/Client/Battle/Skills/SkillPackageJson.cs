/*
 * Fills a ClientSkillConf from JSON by reflection: the name of a message field is also its JSON
 * key, except where ActionKey says otherwise. ReadFields copies the plain values, while Read and
 * ReadAction walk the nested arrays themselves. BattleRecordPlayerSkillConf.ParseConf then adds
 * the message just as it adds one from a binary file.
 */
using System.Reflection;
using System.Text.Json.Nodes;
using Pbdef;

/// <summary>Turns the JSON form of a skill package into the message of its file, so that one reader fills the model.</summary>
internal static class SkillPackageJson
{
    public static ClientSkillConf Read(JsonNode json)
    {
        var package = ReadFields<ClientSkillConf>(json);
        foreach (JsonNode? resource in JsonUtils.GetArray(json, "Resources"))
            package.Resources.Add(ReadFields<ClientSkillConfResource>(resource));
        // The key is spelled unlike the field TimeLine. Without it TimeLine is not set, and a null
        // TimeLine makes BattleRecordPlayerSkillConf.Add stop before any action.
        if (JsonUtils.GetJson(json, "Timeline") is not { } timeline)
            return package;

        package.TimeLine = new ClientSkillConfTimeline();
        foreach (JsonNode? action in JsonUtils.GetArray(timeline, "Actions"))
            package.TimeLine.Actions.Add(ReadAction(action));
        return package;
    }

    private static ClientSkillConfTimelineAction ReadAction(JsonNode? json)
    {
        // ActionKey turns MoveVelocityX into MoveVelocity_X. The effects below are read without
        // it, so their VelocityX keeps its name.
        var action = ReadFields<ClientSkillConfTimelineAction>(json, ActionKey);
        foreach (JsonNode? effect in JsonUtils.GetArray(json, "TimePointResData"))
            action.TimePointResData.Add(ReadFields<TimePointResDataItem>(effect));
        return action;
    }

    /// <summary>Null for a field that the JSON form lacks. The halves of a vector have an underscore there.</summary>
    private static string? ActionKey(string field) => field switch
    {
        nameof(ClientSkillConfTimelineAction.PlayAudioClipName) => null,
        nameof(ClientSkillConfTimelineAction.PlayAudioClipVolume) => null,
        nameof(ClientSkillConfTimelineAction.CameraMoveAndDepthLockTarget) => null,
        [.., 'X' or 'Y'] => field.Insert(field.Length - 1, "_"),
        _ => field,
    };

    private static T ReadFields<T>(JsonNode? json, Func<string, string?>? keyOf = null) where T : new()
    {
        var message = new T();
        foreach (FieldInfo field in typeof(T).GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            if ((keyOf is null ? field.Name : keyOf(field.Name)) is not { } key)
                continue;

            // The value that a new message holds picks the reader, so a string field has to start
            // as non-null. Lists and nested messages fall to the last case and are put back
            // unchanged. A negative number wraps: -1 becomes 4294967295, and the cast to int in
            // TimelineActionDef.Read makes it -1 again.
            field.SetValue(message, field.GetValue(message) switch
            {
                uint => (uint)JsonUtils.GetInt(json, key),
                float => JsonUtils.GetFloat(json, key),
                bool => JsonUtils.GetBool(json, key),
                string => JsonUtils.GetString(json, key) ?? "",
                var other => other,
            });
        }
        return message;
    }
}
