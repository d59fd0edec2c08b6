/*
 * Plays several guests against one server, each a RawClient, to pin down who hears a chat message
 * and who may open a chat link. A player logs in on the game port; for the cross-server channel he
 * also needs a link to the chat port. InChat takes the whole path: it asks the game port for an
 * invitation, then has Announce open the chat link and name the player there. Room changes go over
 * the game link, while cross-server messages and their history go over the chat link.
 */
using Pbdef;

namespace World.Tests;

public sealed class ChatTests : GameServerTest
{
    private const uint World = 1, CrossServer = 6;

    [Fact]
    public void The_world_channel_reaches_everybody_and_is_remembered()
    {
        RawClient ann = LoggedIn("ann"), bob = LoggedIn("bob");
        // The history checked below begins with message 2 and ends with 51, so the 51st has pushed
        // out the first and 50 are kept.
        for (int i = 1; i <= 51; i++)
        {
            ann.Ask<ChatRsp>(new ChatReq { ChannelType = World, Message = $"你好 {i}" });
            DbChatMessage heard = bob.Notification<ChatMessageNotify>().Msg!;
            Assert.Equal(($"你好 {i}", ann.Uid), (heard.Message, heard.SenderUid));
        }
        AssertCode(ErrorCode.EStringTooLong, ann.Ask<ChatRsp>(new ChatReq { ChannelType = World, Message = new string('x', 501) }).Ret);

        var history = LoggedIn("eve").Ask<ChatInitRsp>(new ChatInitReq()).WorldMsgs;
        Assert.Equal(("你好 2", "你好 51"), (history[0].Message, history[^1].Message));
    }

    [Fact]
    public void The_cross_server_channel_stays_in_its_room()
    {
        RawClient eveInGame = LoggedIn("eve");
        RawClient ann = InChat(LoggedIn("ann")), bob = InChat(LoggedIn("bob")), eve = InChat(eveInGame);
        uint lastRoom = eveInGame.Ask<CrossChatGetRoomListRsp>(new CrossChatGetRoomListReq()).PageRoomList[^1].RoomId;
        CrossChatChangeRoomRsp Move(uint room) => eveInGame.Ask<CrossChatChangeRoomRsp>(new CrossChatChangeRoomReq { NewRoomId = room });
        AssertCode(ErrorCode.ECrossChatInvalidRoomId, Move(lastRoom + 1).Ret);
        Assert.Equal(lastRoom, Move(lastRoom).ServerIndex);

        ann.Ask<ChatRsp>(new ChatReq { ChannelType = CrossServer, Message = "Hello" });
        Assert.Equal("Hello", bob.Notification<ChatMessageNotify>().Msg!.Message);
        // Eve has moved to the last room, so the history she gets lacks the message that Bob, who
        // stayed with Ann, has just heard.
        Assert.Empty(eve.Ask<ChatGetHistoryMessageRsp>(new ChatGetHistoryMessageReq { ChannelType = CrossServer }).Msgs);

        Server.ChatRooms.DemandRelogin(forced: true);
        Assert.Equal(1u, ann.Notification<CommonRsp>().Uint32Data0);
    }

    [Fact]
    public void The_chat_port_takes_only_whom_the_game_port_has_just_sent()
    {
        RawClient game = LoggedIn("ann");
        AssertCode(ErrorCode.EDoesNotLogin, Announce(game.Uid, out _));

        game.Ask<CrossChatLoginRsp>(new CrossChatLoginReq());
        // An invitation that is 31 seconds old no longer counts.
        Clock.Advance(TimeSpan.FromSeconds(31));
        AssertCode(ErrorCode.EDoesNotLogin, Announce(game.Uid, out _));

        RawClient chat = InChat(game);
        // InChat has used up its invitation, so a second announcement fails while the first link
        // is open. Once the server itself has dropped the links, the same player gets back in
        // without a new one; a kick takes that right away again.
        AssertCode(ErrorCode.EDoesNotLogin, Announce(game.Uid, out _));
        AssertCode(ErrorCode.EInvliadReq, chat.LogIn("bob").Ret);

        Server.Chat.DropConnections();
        AssertCode(ErrorCode.ESuccess, Announce(game.Uid, out chat));

        Server.Kick(game.Uid);
        chat.AssertHungUp();
        AssertCode(ErrorCode.EDoesNotLogin, Announce(game.Uid, out _));
    }

    private RawClient InChat(RawClient game)
    {
        var invitation = game.Ask<CrossChatLoginRsp>(new CrossChatLoginReq());
        Assert.Equal(Server.Chat.Address, $"{invitation.ServerIp}:{invitation.ServerPort}");
        AssertCode(ErrorCode.ESuccess, Announce(game.Uid, out RawClient chat));
        return chat;
    }

    /// <summary>
    /// Returns the code instead of checking it, because most callers expect a refusal. Nobody logs
    /// in on this link, so the uid must be set by hand before the request.
    /// </summary>
    private int Announce(ulong uid, out RawClient chat)
    {
        chat = Connect(Server.Chat);
        chat.Uid = uid;
        return chat.AskPastPushes<CrossChatOnlineRsp>(new CrossChatOnlineReq()).Ret;
    }
}
