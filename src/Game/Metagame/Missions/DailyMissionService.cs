using Beaconry.Session;

namespace Beaconry.Metagame;

public sealed class DailyMissionService : BaseService
{
    public void RequestTaskList() => NetworkManager.Instance.Send(Protocol.Task_List);
    public void RequestChestList() => NetworkManager.Instance.Send(Protocol.Task_CollectionList);
}
