import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ControlNode } from '#engine/nodes/ControlNode';
import type { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { IReelEngine } from '../engine/IReelEngine';

/** Switches the reel engines of one slot mode on and off. */
export class ReelEnginesActivationController {
  isActive = false;

  constructor(
    readonly mode: number,
    protected readonly reelEngines: readonly IReelEngine[],
  ) {}

  activate() {
    this.show(true);
  }

  deactivate() {
    this.show(false);
  }

  async activateAsync(token?: CancellationToken) {
    await this.showAsync(true, token);
  }

  async deactivateAsync(token?: CancellationToken) {
    await this.showAsync(false, token);
  }

  getActivateAction() {
    return this.getAction(true);
  }

  getDeactivateAction() {
    return this.getAction(false);
  }

  protected show(isActive: boolean) {
    this.setEnginesActive(isActive);
  }

  protected async showAsync(isActive: boolean, _token?: CancellationToken) {
    this.show(isActive);
  }

  protected getAction(isActive: boolean): AbstractIntervalAction {
    return new FuncIntervalAction(() => this.show(isActive));
  }

  protected setEnginesActive(isActive: boolean) {
    this.isActive = isActive;
    for (const engine of this.reelEngines) engine.active = isActive;
  }
}
export type { ReelEnginesActivationController as IActivationController };

/** Also posts the mode's active or inactive state to its scene objects. */
export class SlotObjectsActivationController extends ReelEnginesActivationController {
  constructor(
    mode: number,
    reelEngines: readonly IReelEngine[],
    protected readonly slotObjects: readonly ControlNode[],
    private readonly activeState: string,
    private readonly inactiveState: string,
  ) {
    super(mode, reelEngines);
  }

  protected override show(isActive: boolean) {
    for (const node of this.slotObjects) node.postStateMachineEvent(this.stateOf(isActive));
    super.show(isActive);
  }

  protected override async showAsync(isActive: boolean, token?: CancellationToken) {
    const game = this.slotObjects[0]?.game;
    if (game) await ActionExtensions.startActionAsync(game.framePulse, this.getAction(isActive), token);
    else this.show(isActive);
  }

  protected stateOf(isActive: boolean) {
    return isActive ? this.activeState : this.inactiveState;
  }
}

/** Switches the engines only when the animations of all its scene objects are over. */
export class SlotModeActivationController extends SlotObjectsActivationController {
  protected override getAction(isActive: boolean) {
    return new SequenceInterval([
      new ParallelInterval(this.slotObjects.map((node) => node.postStateMachineEventAndWait(this.stateOf(isActive)))),
      new FuncIntervalAction(() => this.setEnginesActive(isActive)),
    ]);
  }
}
