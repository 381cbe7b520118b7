namespace Beaconry.Session;

public sealed class StoreService : BaseService;
