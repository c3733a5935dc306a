import { FirstLobbyRunPerSessionEvent } from '#app/lobby/lobbyEvents';
import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { UserChangedEvent } from '#framework/services/session/sessionEvents';
import {
  type ICooldownTrigger,
  InMemoryTrigger,
  PersistedCooldownTrigger,
  PopupTriggerBase,
} from '../../common/PopupTriggerBase';
import { SnapsPaymentPageTriggerType } from '../data/snapsConfig';
import { ISnapsDynamicAssetsProvider } from '../data/SnapsDynamicAssetsProvider';
import { SnapsExceptionHandler } from '../data/snapsExceptions';
import { ISnapsFeatureReadyController } from '../snapsServices';
import {
  OpenSnapsPaymentPageEvent,
  SnapsSpecialMilestoneAppearedEvent,
  SnapsSpecialMilestoneExpiredEvent,
  SnapsSpecialMilestoneReachedEvent,
  SnapsTrailRestarted,
} from './snapsMessages';

/** Opens the page for boosters unasked, at the moments that the server's table names. */
export class SnapsPaymentPageTrigger extends PopupTriggerBase<SnapsPaymentPageTriggerType> {
  private readonly gate = inject(ISnapsFeatureReadyController);
  private readonly assets = inject(ISnapsDynamicAssetsProvider);
  private readonly errors = inject(IExceptionHandlerFactory).create(SnapsExceptionHandler);
  private readonly events = inject(IEventAggregator);
  private readonly createPersistedTrigger = inject.factory(PersistedCooldownTrigger);
  private readonly opening = new LockWithCancellation();
  private readonly momentumTimer = GameTimer.fromMode(0);
  private readonly listening = listens(
    this,
    on(FirstLobbyRunPerSessionEvent, () => this.tryOpenSnapsPaymentPageAsync(SnapsPaymentPageTriggerType.FirstLobby)),
    on(SnapsSpecialMilestoneAppearedEvent, this.startMomentumAsync),
    on(SnapsSpecialMilestoneReachedEvent, () => this.momentumTimer.stop()),
    on(SnapsTrailRestarted, () => this.momentumTimer.stop()),
    on(UserChangedEvent, () => this.momentumTimer.stop()),
    on(SnapsSpecialMilestoneExpiredEvent, () => {
      this.momentumTimer.stop();
      return this.tryOpenSnapsPaymentPageAsync(SnapsPaymentPageTriggerType.ChaseLost);
    }),
  );

  constructor() {
    super();
    this.momentumTimer.elapsed.add(
      () => this.tryOpenSnapsPaymentPageLockedAsync(SnapsPaymentPageTriggerType.Momentum),
      this,
    );
  }

  async openSnapsPaymentPageAsync(type: SnapsPaymentPageTriggerType) {
    if (!this.gate.isFeatureEnabled) return;
    const trigger = (await this.loadTriggersAsync()).get(type);
    if (!trigger) return;
    if (!trigger.shouldTrigger) return trigger.decrementCooldown();
    trigger.resetCooldown();
    this.events.sendMessage(new OpenSnapsPaymentPageEvent(false));
  }

  async tryOpenSnapsPaymentPageAsync(type: SnapsPaymentPageTriggerType) {
    try {
      await this.openSnapsPaymentPageAsync(type);
    } catch (error) {
      this.errors.handleException(error, 'An error occurred while trying to open the Raraz Payment Page.');
    }
  }

  async tryOpenSnapsPaymentPageLockedAsync(type: SnapsPaymentPageTriggerType) {
    using _ = this.opening.firstOnly();
    await this.tryOpenSnapsPaymentPageAsync(type);
  }

  override dispose() {
    this.momentumTimer.dispose();
    this.opening.dispose();
    super.dispose();
  }

  protected async createTriggersAsync() {
    const configs = await this.getActiveTriggersConfigAsync();
    return new Map<SnapsPaymentPageTriggerType, ICooldownTrigger>(
      configs.map(({ triggerType, cooldown, getIsPersistedCooldown, cooldownKey }) => [
        triggerType,
        getIsPersistedCooldown ? this.createPersistedTrigger(cooldown, cooldownKey) : new InMemoryTrigger(cooldown),
      ]),
    );
  }

  async getActiveTriggersConfigAsync() {
    return ((await this.assets.getPaymentPageTriggersAsync()) ?? []).filter(({ isActiveBool }) => isActiveBool);
  }

  private async startMomentumAsync() {
    const configs = await this.getActiveTriggersConfigAsync();
    const momentum = configs.find(({ triggerType }) => triggerType === SnapsPaymentPageTriggerType.Momentum);
    if (!momentum?.secondsInMomentum) return;
    this.momentumTimer.interval = momentum.secondsInMomentum * SECOND;
    this.momentumTimer.start();
  }
}
