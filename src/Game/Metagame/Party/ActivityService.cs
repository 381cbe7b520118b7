/*
 * Declares a service type without members beyond those of BaseService.
 */
namespace Beaconry.Metagame;

public sealed class ActivityService : BaseService;
