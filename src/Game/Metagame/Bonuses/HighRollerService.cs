using Beaconry.Session;

namespace Beaconry.Metagame;

public sealed class HighRollerService : BaseService;
