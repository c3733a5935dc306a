import type { IListener } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { IResponseHolder } from '../answers/ResponseHolder';
import { MachineEnvironment } from '../MachineEnvironment';
import { DeferredIntervalAction, TaskIntervalAction } from '../states/actions';
import { IGameStateMachine } from '../states/ResponseGameStateMachine';
import type { ISlotComponent } from './ISlotComponent';

/**
 * The base of a machine's components. Its hooks are empty; `ISlotComponent` tells their order. The states and the
 * environment end with the machine, so listeners on them need not be removed.
 *
 *     export class CoinRainComponent extends SlotComponentBase implements IRunnableSlotComponent {
 *       async run(token: CancellationToken) {
 *         if (this.currentResponse.winAmount) await this.rainAsync(token);
 *       }
 *     }
 */
export abstract class SlotComponentBase implements ISlotComponent {
  readonly machineEnvironment = inject(MachineEnvironment);
  readonly gameStateMachine = inject(IGameStateMachine);
  private readonly heldResponses = inject(IResponseHolder);
  private readonly actionActivators = new Map<AbstractAction, ActionActivator>();

  /** Until the first spin this is the last one of the former visit, or an empty answer. */
  get currentResponse() {
    return this.heldResponses.currentResponse!;
  }

  get previousResponse() {
    return this.heldResponses.previousResponse;
  }

  /** The server's own record of the last spin. */
  get spinResult() {
    return this.machineEnvironment.responseWrapper.spinResult;
  }

  get startGameResponse() {
    return this.machineEnvironment.responseWrapper.reStartGameResponse;
  }

  get isFreeSpins() {
    return this.machineEnvironment.slotState.isFreespins;
  }

  initialize() {}
  subscribe() {}
  async initializeAsync(_token: CancellationToken) {}
  onGameSceneLoaded(_scene: ContainerNode) {}
  unsubscribe() {}
  deinitialize() {}
  unload() {}

  dispose() {
    this.unsubscribe();
    this.deinitialize();
    this.unload();
    for (const activator of this.actionActivators.values()) activator.dispose();
  }

  /** Makes the work the enter action of a state: the machine waits for it there. It replaces the one set before. */
  protected showIn(stateId: string, work: (token: CancellationToken) => Promise<unknown>) {
    const { token } = this.machineEnvironment.cancellationTokenSource;
    this.gameStateMachine.getState(stateId).enterAction = new DeferredIntervalAction(
      () => new TaskIntervalAction(work, token),
    );
  }

  protected runActionAsync(action: AbstractAction, token = this.machineEnvironment.cancellationTokenSource.token) {
    return ActionExtensions.startActionAsync(this.machineEnvironment.game.framePulse, action, token);
  }

  protected pauseAsync(milliseconds: number, token = this.machineEnvironment.cancellationTokenSource.token) {
    return GameTimer.wait(milliseconds, this.machineEnvironment.game.framePulse, token);
  }

  /** Returns the one activator that runs the action for this component. It stops when the machine closes. */
  getActionActivator(action: AbstractAction): ActionActivator {
    const known = this.actionActivators.get(action);
    if (known) return known;
    // Components build a new action for each spin, and those that have ended must not pile up.
    for (const [old, { started }] of this.actionActivators) {
      if (!started && old.isDone) this.actionActivators.delete(old);
    }
    const activator = new ActionActivator(this.machineEnvironment.game.framePulse, action);
    this.actionActivators.set(action, activator);
    return activator;
  }

  /** Auto spins use the timings of free spins. */
  getRegularSpinConfig() {
    const { gameConfig, slotState } = this.machineEnvironment;
    return slotState.isAutospins ? gameConfig.freeSpinConfig : gameConfig.regularSpinConfig;
  }

  /** Auto spins use the sounds of free spins too. */
  getRegularSoundModel() {
    const { freeSpinSoundModel, regularSpinSoundModel, slotState } = this.machineEnvironment;
    return slotState.isAutospins ? freeSpinSoundModel : regularSpinSoundModel;
  }
}

/** The base of the components that put something into the environment. */
export abstract class EnvironmentComponentBase extends SlotComponentBase {
  load(_environment: MachineEnvironment) {}
  processEnvironment() {}
}

/** The base of the components that hear messages: `readonly handle = handles(this, on(SlotEventsWin, this.show))`. */
export abstract class ListenerSlotComponent extends SlotComponentBase {
  override subscribe() {
    if (isListener(this)) this.machineEnvironment.eventAggregator.addListener(this, true);
    else new Logger('ListenerSlotComponent').error(` ${this.constructor.name} doesnt implement IListener`);
  }

  override unsubscribe() {
    if (isListener(this)) this.machineEnvironment.eventAggregator.removeListener(this);
  }
}

const isListener = (component: object): component is IListener => 'handle' in component;
