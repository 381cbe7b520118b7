/*
 * Holds the table of routes that ties each question type to its answer type and to a part of the
 * server. Static initialisers run from top to bottom: each field calls SetProto, which builds the
 * route, appends it to the shared list and returns it. NetworkManager builds addresses from a
 * route's group, AmbientNetWork registers a handler for each entry of All, and GetProto leads from
 * a waiting request back to its route. Routes are compared by reference, so code has to use these
 * fields and not build a Proto of its own.
 */
using Google.Protobuf;

namespace Beaconry.Net;

/// <summary>Every route of the game server. Services send on them and know the answers by them.</summary>
public static class Protocol
{
    const string Group_Debug = "debug";
    /// <summary>
    /// Same value as Group_Debug, so both sets of routes lead to the same part of the server.
    /// </summary>
    const string Group_GM = "debug";
    const string Group_Login = "login";
    /// <summary>
    /// Stands between the server's address and "/auto/": a SpinRequest goes to Url +
    /// "gateway/auto/" + the full name of that message.
    /// </summary>
    const string Group_GateWay = "gateway";
    /// <summary>
    /// Used by Push_Reward alone, on which the server sends unasked.
    /// </summary>
    const string Group_Push = "";

    // Above the routes, which fill it.
    static readonly List<Proto> protos = [];

    /// <summary>
    /// Shares its answer type with Debug_Sets, the only such pair here. One DebugResponse is
    /// therefore announced twice on the app bus, first with this key and then with Debug_Sets,
    /// whichever of the two was asked. A listener cannot tell from the key which question was
    /// answered.
    /// </summary>
    public static readonly Proto Debug_CommandSet = SetProto<msg.CommandSetRequest, msg.DebugResponse>(Group_Debug);
    public static readonly Proto Debug_Sets = SetProto<msg.DebugSetsRequest, msg.DebugResponse>(Group_Debug);
    public static readonly Proto GM_SetRide = SetProto<msg.RideRequest, msg.RideResponse>(Group_GM);
    public static readonly Proto GM_GetRideGaffeList = SetProto<msg.GaffeListRequest, msg.GaffeListResponse>(Group_GM);
    public static readonly Proto GM_ClearRide = SetProto<msg.RideDebugCloseRequest, msg.RideDebugCloseResponse>(Group_GM);
    public static readonly Proto Login_Native = SetProto<msg.LoginLantrelRequest, msg.LoginResponse>(Group_Login);
    public static readonly Proto Login_Refresh = SetProto<msg.RefreshRequest, msg.RefreshResponse>(Group_Login);
    public static readonly Proto GateWay_SystemSetting = SetProto<msg.SystemSettingRequest, msg.SystemSettingResponse>(Group_GateWay);
    public static readonly Proto GateWay_Player = SetProto<msg.PlayerRequest, msg.PlayerResponse>(Group_GateWay);
    public static readonly Proto GateWay_ItemList = SetProto<msg.ItemListRequest, msg.ItemListResponse>(Group_GateWay);
    public static readonly Proto GateWay_ThemeList = SetProto<msg.ThemeListRequest, msg.ThemeListResponse>(Group_GateWay);
    public static readonly Proto GateWay_ThemeEntry = SetProto<msg.ThemeEntryRequest, msg.ThemeEntryResponse>(Group_GateWay);
    public static readonly Proto GateWay_Spin = SetProto<msg.SpinRequest, msg.SpinResponse>(Group_GateWay);
    public static readonly Proto GateWay_Pick = SetProto<msg.PickRequest, msg.PickResponse>(Group_GateWay);
    public static readonly Proto HarvestReward = SetProto<msg.ReceiveHourlyRewardRequest, msg.ReceiveHourlyRewardResponse>(Group_GateWay);
    /// <summary>
    /// With IMessage as its type, GetProto never leads here from a concrete message, so an arriving
    /// push takes no request off the waiting list. Sending on such a route without a message
    /// throws, because an interface cannot be instantiated.
    /// </summary>
    public static readonly Proto GateWay_PlayerExtend = SetProto<IMessage, msg.PlayerExtendResponse>(Group_GateWay);
    public static readonly Proto GateWay_BetMultiplier = SetProto<IMessage, msg.BetMultipliersResponse>(Group_GateWay);
    public static readonly Proto PushYourLuck_show = SetProto<msg.ShowWheelRequest, msg.ShowWheelResponse>(Group_GateWay);
    public static readonly Proto PushYourLuck_spin = SetProto<msg.SpinWheelRequest, msg.SpinWheelResponse>(Group_GateWay);
    /// <summary>
    /// Brings the hourly reward message that the server pushes. The answer to a player's own
    /// request has another type and comes on HarvestReward, so listeners can tell the two apart by
    /// key.
    /// </summary>
    public static readonly Proto GateWay_Bonus = SetProto<IMessage, msg.PushHourlyRewardResponse>(Group_GateWay);
    /// <summary>
    /// ProfileService sends on this route and recognises the answer by comparing the event's key
    /// with this very object.
    /// </summary>
    public static readonly Proto GateWay_ProfileInfo = SetProto<msg.ProfileRequest, msg.ProfileResponse>(Group_GateWay);
    public static readonly Proto GateWay_ChangeName = SetProto<msg.RenameRequest, msg.RenameResponse>(Group_GateWay);
    public static readonly Proto Task_List = SetProto<msg.TaskRequest, msg.TaskResponse>(Group_GateWay);
    public static readonly Proto Task_CollectionList = SetProto<msg.UserCollectionRequest, msg.UserCollectionResponse>(Group_GateWay);
    public static readonly Proto Task_Progress = SetProto<IMessage, msg.TaskProgressResponse>(Group_GateWay);
    /// <summary>
    /// The field's name never reaches the server; the address and the handler's key come from the
    /// message types. Renaming the field changes nothing on the wire, while exchanging
    /// FtueStepRequest for another type changes the address.
    /// </summary>
    public static readonly Proto LobbyBatch_Tutorial = SetProto<msg.FtueStepRequest, msg.FtueStepResponse>(Group_GateWay);
    public static readonly Proto Task_Reward = SetProto<msg.TaskFinishRequest, msg.TaskFinishResponse>(Group_GateWay);
    public static readonly Proto Task_CollectionReward = SetProto<msg.UserCollectionGetRewardsRequest, msg.UserCollectionGetRewardsResponse>(Group_GateWay);
    public static readonly Proto ThreeDailyShow = SetProto<msg.WelcomeShowRequest, msg.WelcomeShowResponse>(Group_GateWay);
    public static readonly Proto ThreeDailyBonus = SetProto<msg.WelcomeReceiveRequest, msg.WelcomeReceiveResponse>(Group_GateWay);
    public static readonly Proto TreasureChest = SetProto<msg.OpenTreasureChestRequest, msg.OpenTreasureChestResponse>(Group_GateWay);
    public static readonly Proto GateWay_MarkFavourite = SetProto<msg.MarkFavouriteRequest, msg.MarkFavouriteResponse>(Group_GateWay);
    public static readonly Proto ActivityList = SetProto<msg.ActivityListRequest, msg.ActivityListResponse>(Group_GateWay);
    public static readonly Proto ActivityProductList = SetProto<msg.ProductListRequest, msg.ProductListResponse>(Group_GateWay);
    public static readonly Proto ActivityBuy = SetProto<msg.BuyRequest, msg.BuyResponse>(Group_GateWay);
    public static readonly Proto DanceParty_InfoData = SetProto<msg.RollAndCollectIndexRequest, msg.RollAndCollectIndexResponse>(Group_GateWay);
    public static readonly Proto DanceParty_DiceRolling = SetProto<msg.RollAndCollectRollRequest, msg.RollAndCollectRollResponse>(Group_GateWay);
    public static readonly Proto DanceParty_NextStage = SetProto<msg.RollAndCollectClaimRequest, msg.RollAndCollectClaimResponse>(Group_GateWay);
    public static readonly Proto DanceParty_VIPChoise = SetProto<msg.RollAndCollectChooseVipRequest, msg.RollAndCollectChooseVipResponse>(Group_GateWay);
    public static readonly Proto DanceParty_Exchange = SetProto<msg.ResourceExchangeRequest, msg.ResourceExchangeResponse>(Group_GateWay);
    public static readonly Proto Product_List = SetProto<msg.PaymentCanvasProductRequest, msg.PaymentCanvasProductResponse>(Group_GateWay);
    public static readonly Proto Bind_Social_Reward = SetProto<msg.BindSocialAccountRequest, msg.BindSocialAccountResponse>(Group_GateWay);
    public static readonly Proto GetUserQuest = SetProto<msg.OpeningQuestRequest, msg.OpeningQuestResponse>(Group_GateWay);
    public static readonly Proto SelectQuestGrade = SetProto<msg.QuestGradeRequest, msg.QuestGradeResponse>(Group_GateWay);
    public static readonly Proto GetQuestList = SetProto<msg.QuestConfigRequest, msg.QuestConfigResponse>(Group_GateWay);
    /// <summary>
    /// Pushed by the server while quests are under way on their own routes: GetQuestList and
    /// QuestGetRewards have separate answer types, so a progress message is never taken for the
    /// answer to either.
    /// </summary>
    public static readonly Proto QuestProgress = SetProto<IMessage, msg.QuestProgressResponse>(Group_GateWay);
    public static readonly Proto QuestGetRewards = SetProto<msg.QuestGetRewardsRequest, msg.QuestGetRewardsResponse>(Group_GateWay);
    public static readonly Proto QuestGetTotalReward = SetProto<msg.GetGroupRewardRequest, msg.GetGroupRewardResponse>(Group_GateWay);
    public static readonly Proto Push_Reward = SetProto<IMessage, msg.RewardResponse>(Group_Push);
    public static readonly Proto Create_Order = SetProto<msg.PaymentCanvasOrderRequest, msg.PaymentCanvasOrderResponse>(Group_GateWay);
    public static readonly Proto Confirm_Order = SetProto<msg.PaymentCanvasConfirmRequest, msg.PaymentCanvasConfirmResponse>(Group_GateWay);
    public static readonly Proto Refresh_Order = SetProto<msg.PaymentCanvasRefreshResultRequest, msg.PaymentCanvasRefreshResultResponse>(Group_GateWay);

    /// <summary>In the order in which those that share an answer hear it.</summary>
    public static IReadOnlyList<Proto> All => protos;

    /// <summary>The first route that asks with a message of this very type.</summary>
    public static Proto? GetProto(Type type) => protos.Find(route => route.type == type);

    // A route that asks with IMessage never asks: the server sends its answer unasked.
    static Proto SetProto<TRequest, TResponse>(string group)
        where TRequest : IMessage
        where TResponse : IMessage, new()
    {
        // The response is created only to read its descriptor, which IMessage offers on instances.
        // The full name must equal the uri that comes with a received message, since the client
        // looks up handlers by it.
        var route = new Proto(group, typeof(TRequest), typeof(TResponse), new TResponse().Descriptor.FullName);
        // The place in the list follows the order of the fields. It decides which route hears a
        // shared answer first and which one GetProto finds, so moving a declaration can change
        // both.
        protos.Add(route);
        return route;
    }
}
