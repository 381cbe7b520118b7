/*
 * Declares a service with no members beyond those of BaseService.
 */
using Beaconry.Session;

namespace Beaconry.Metagame;

public sealed class PushYourLuckService : BaseService;
