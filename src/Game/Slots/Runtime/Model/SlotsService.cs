using Beaconry.Session;

namespace Beaconry.Slots.Runtime;

public sealed class SlotsService : BaseService
{
    protected override void OnNetEvent(NetEventData data)
    {
        if (data.Key == Protocol.GateWay_ThemeList)
            GlobalDispatcher.Dispatch(EventName.GET_THEMES_SUCCEED);
    }
}
