/*
 * Checks how the user data from the server is spread over the keys of the data system and the
 * properties of Global.userData. A login goes through Parse, which fills the store, and a later
 * push goes through ParseNotify, which must merge into what is there. The first test takes a real
 * answer from the test server, the second builds its messages by hand and listens for the changes
 * that they announce.
 */
using glib;
using Pbdef;

namespace Client.Tests;

public sealed class UserDataTests : LinkTest
{
    private static GDataSystem Store => G.S.DataSystem;

    [Fact]
    public void The_answer_of_the_server_fills_the_keys()
    {
        ulong uid = LogIn();
        Server.Change(uid, data =>
        {
            data.AssetsValues.Clear();
            // The position in the list is the type of the currency and the value is 100 more, so
            // 102 under "golds" proves that type 2 was read.
            data.AssetsValues.AddRange(Enumerable.Range(0, 17).Select(type => 100L + type));
            data.PveLevelInfo = new() { CurrentLevelId = 12, CurrentChapterId = 2 };
            UserPropertyBlockBase profile = data.PropertyInfo!.Base!;
            (profile.Name, profile.Level, profile.Gender, profile.HeadFrame, profile.FightingPower) = ("Ash", 9, 1, 4, 5000);
        });
        // The account was changed after the login, so the remembered login request is sent once
        // more to get an answer with the new values.
        var answer = (LoginRsp)Ask(Network.SendMessage, G.GlobalDataSystem.Get<LoginReq>(GNetworkManager.LastLoginKey)!)!;

        // The server works the red points out anew at every login.
        answer.UserData!.NewMsgHint = new() { BoolHints = 0b10 };

        Global.userData.Parse(answer);

        // The keys are compared as they are spelled in the store, including the space that ends
        // "head_frame ".
        Dictionary<string, object?> expected = new()
        {
            ["diamonds"] = 101L, ["golds"] = 102L, ["player_exp"] = 103L, ["player_hero_exp"] = 104L, ["level_reward_intelligence"] = 105L,
            ["guild_coin"] = 106L, ["sport_coin"] = 107L, ["maze_coin"] = 108L, ["essence"] = 109L, ["rune_fuze_value"] = 110L,
            ["friendship_value"] = 111L, ["charm"] = 112L, ["vipexp"] = 114L, ["four_coin"] = 115L, ["sacrifice_coin"] = 116L,
            ["campaign_Id"] = 12u, ["chapter_Id"] = 2u, ["gender"] = 1u, ["head_frame "] = 4u, ["fighting_power"] = 5000u,
            ["is_new_user"] = false, ["msg_hint_0"] = 0u, ["msg_hint_1"] = 1u, ["last_login_time"] = answer.ServerTimeStamp,
            ["client_user_data"] = answer.UserData, ["serverheroInfo"] = answer.UserData!.HeroInfo,
        };
        Assert.All(expected, row => Assert.Equal(row.Value, Store.Get(row.Key)));
        UserData player = Global.userData;
        Assert.Equal((uid, "Ash", 9u, 102L), (player.Uid, player.Nick_name, player.Level, player.Money));
        Assert.Equal(Time.GetUtcNow().ToUnixTimeSeconds(), Global.userData.LoginTimeStamp, 1.0);
    }

    [Fact]
    public void A_push_changes_only_what_it_brings()
    {
        var login = new Pbdef.UserData { PropertyInfo = new() { Base = new() { Uid = 5 } }, HeroInfo = new(), PaymentInfo = new() };
        (login.LevelpushTasks[1], login.LevelpushTasks[5]) = (1, 1);
        // Three values cover types 0 to 2: the money is the 20 of type 2, and essence, which lies
        // beyond the end, reads as 0.
        login.AssetsValues.AddRange([0, 10, 20]);
        List<object?> currencies = Hear("OnAssetsValuesChangeComplete"), tasks = [];
        Global.userData.Parse(new LoginRsp { UserData = login });
        // Registered after the login, so it hears the push alone. The currencies are listened to
        // from before the login, and their single event shows that a push without currencies
        // announces none.
        Store.AddDataChangeListener("levelPlushTasks", tasks.Add);

        // The push brings a level and one task. The uid 5 and task 5 must survive, and the task
        // map must remain the login's own object, changed in place.
        Global.userData.ParseNotify(new() { PropertyInfo = new() { Base = new() { Level = 2 } }, LevelpushTasks = { [1] = 2 } });
        // A null push is passed over without an error.
        Global.userData.ParseNotify(null);

        Assert.Equal((5ul, 2u, 20L, 0L), (Global.userData.Uid, Global.userData.Level, Global.userData.Money, Store.Get<long>("essence")));
        Assert.Same(login.HeroInfo, Store.Get("serverheroInfo"));
        Assert.Null(Store.Get("payment_info"));
        Assert.Single(currencies);
        Assert.Same(login.LevelpushTasks, Assert.Single(tasks));
        Assert.Equal((2u, 1u), (login.LevelpushTasks[1], login.LevelpushTasks[5]));
    }
}
