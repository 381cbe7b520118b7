/*
 * Holds the state of the daily tasks and the weekly chests as the server last told it. The two
 * request methods only send; the replies come in through OnNetEvent, which fills the matching list
 * and then raises an event for it. Failed replies leave the lists as they were.
 */
namespace Beaconry.Metagame;

/// <summary>The numbers are those of the wire.</summary>
public enum TaskStatus
{
    Unallocated = 0,
    Executing = 1,
    Finish = 2,
    AwardReceived = 3,
}

public sealed class TaskItem
{
    public TaskStatus Status { get; set; }
}

/// <summary>The numbers are those of the wire.</summary>
public enum UserCollectionStatus
{
    NotActive = 0,
    Active = 1,
    Finished = 2,
}

/// <summary>A chest of the week.</summary>
public sealed class GiftItemData
{
    public UserCollectionStatus Status { get; set; }
}

public sealed class DailyMissionService : BaseService
{
    public List<TaskItem> taskList { get; } = [];
    public List<GiftItemData> weekChests { get; } = [];

    public void RequestTaskList() => NetworkManager.Instance.Send(Protocol.Task_List);
    public void RequestChestList() => NetworkManager.Instance.Send(Protocol.Task_CollectionList);

    protected override void OnNetEvent(NetEventData data)
    {
        if (!data.Suc)
            return;
        if (data.Key == Protocol.Task_List)
            OnTasks((msg.TaskResponse)data.ResData!);
        else if (data.Key == Protocol.Task_CollectionList)
            OnChests((msg.UserCollectionResponse)data.ResData!);
    }

    void OnTasks(msg.TaskResponse reply)
    {
        // Replies about other kinds of tasks must not overwrite the daily ones.
        if (reply.Property != msg.TaskProperty.DailyTask)
            return;
        // The same list is emptied and filled again, so whoever holds it sees the new tasks.
        taskList.Clear();
        foreach (msg.TaskItem task in reply.Tasks)
            taskList.Add(new() { Status = (TaskStatus)task.Status });
        GlobalDispatcher.Dispatch(EventName.DAILYTASK_TASKLIST);
    }

    void OnChests(msg.UserCollectionResponse reply)
    {
        weekChests.Clear();
        // Takes the chests of the first collection alone; without one the list ends up empty, and
        // the event is raised all the same.
        foreach (msg.GiftBagItem chest in reply.Collections.FirstOrDefault()?.GiftBags ?? [])
            weekChests.Add(new() { Status = (UserCollectionStatus)chest.Status });
        GlobalDispatcher.Dispatch(EventName.DAILYTASK_CHESTLIST);
    }
}
