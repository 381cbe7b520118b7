using Beaconry.Session;

namespace Beaconry.Slots.Runtime;

public sealed class SlotsService : BaseService;
