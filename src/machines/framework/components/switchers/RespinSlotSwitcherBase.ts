import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import type { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { MachineEnvironment } from '../../core/MachineEnvironment';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { SlotModeActivationController } from '../../reels/modes/activationControllers';
import { ISlotModeSwitchConfig, SlotSwitcherBase } from '../../reels/modes/slotSwitchers';
import { IRespinCounterPanel } from '../counters/counterPanels';
import { DefaultPopupIds } from '../DefaultPopupIds';

/**
 * Moves a machine between its regular reels and those of its re-spins, which are all engines but the regular one and
 * the one that only shows animations. A subclass names the two nodes; those that the scene lacks are left out.
 */
export class RespinSlotSwitcherBase extends SlotSwitcherBase {
  protected regularSlotName = 'regular_slot';
  protected respinSlotName = 'respin_slot';
  protected regularSlotShowStateName: string = DefaultPopupIds.SHOW;
  protected readonly respinCounterPanel = inject(IRespinCounterPanel);
  protected readonly switchConfig = inject(ISlotModeSwitchConfig);
  private readonly environment = inject(MachineEnvironment);

  constructor(
    protected readonly animEngineIndex = -1,
    protected readonly regularEngineIndex = 0,
  ) {
    super();
  }

  initialize() {
    const { reelEngines, slotScene } = this.environment;
    const { regularSlotMode, respinSlotMode } = this.switchConfig;
    const add = (mode: number, engines: readonly IReelEngine[], nodeId: string, showState: string) => {
      const nodes = slotScene.findAllById(ControlNode, nodeId);
      this.activationControllers.push(
        new SlotModeActivationController(mode, engines, nodes, showState, DefaultPopupIds.HIDE),
      );
    };
    const ofReSpins = reelEngines.filter(
      (_, index) => index !== this.regularEngineIndex && index !== this.animEngineIndex,
    );
    add(regularSlotMode, [reelEngines[this.regularEngineIndex]!], this.regularSlotName, this.regularSlotShowStateName);
    add(respinSlotMode, ofReSpins, this.respinSlotName, DefaultPopupIds.SHOW);
    this.switch(regularSlotMode);
  }

  override switch(mode: number) {
    super.switch(mode);
    this.hideCounterOutsideReSpins();
  }

  override async switchAsync(mode: number, token?: CancellationToken) {
    await super.switchAsync(mode, token);
    this.hideCounterOutsideReSpins();
  }

  override getSwitchAction(mode: number): AbstractIntervalAction {
    return new SequenceInterval([
      super.getSwitchAction(mode),
      new FuncIntervalAction(() => this.hideCounterOutsideReSpins()),
    ]);
  }

  private hideCounterOutsideReSpins() {
    if (this.currentMode !== this.switchConfig.respinSlotMode && this.respinCounterPanel.isShown) {
      this.respinCounterPanel.hide();
    }
  }
}
