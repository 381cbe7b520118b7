/*
 * Declares a service that adds nothing of its own to BaseService.
 */
using Beaconry.Session;

namespace Beaconry.Metagame;

public sealed class ThreeDailyBonusService : BaseService;
