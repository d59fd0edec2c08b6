using Pbdef;

namespace Velquin.Server;

/// <summary>What a new player owns.</summary>
internal static class StartingData
{
    private const uint ServerId = 1;

    public static void Fill(UserData data, ulong uid, DateTimeOffset now)
    {
        uint seconds = (uint)now.ToUnixTimeSeconds();
        data.BaseInfo = new UserDataBase { Uid = uid, CreateTime = seconds };
        data.MetaInfo = new UserMetaInfo { RoleCreateTime = seconds };
        data.PropertyInfo = new UserPropertyInfo
        {
            Base = new UserPropertyBlockBase { Uid = uid, Name = $"Wanderer {uid}", Level = 1, ServerId = ServerId },
            Vipinfo = new UserVipData(),
            Level = 1,
            CanSpeak = true,
        };
        data.ItemPackage = new ItemPackage();
        data.HeroInfo = new HeroInfo();
        data.FullFormationInfo = new UserFormationInfo();
        data.TaskData = new TaskInfo();
        data.PveLevelInfo = new UserPveLevelInfo();
    }
}
