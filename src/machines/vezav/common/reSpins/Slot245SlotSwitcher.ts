import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import { DefaultPopupIds } from '../../../framework/components/DefaultPopupIds';
import { SlotModeDescriptor } from '../../../framework/components/engines/multiEnginePieces';
import { MachineEnvironment } from '../../../framework/core/MachineEnvironment';
import { SlotObjectsActivationController } from '../../../framework/reels/modes/activationControllers';
import { ISlotSwitchEngineConfig, SlotSwitcherBase } from '../../../framework/reels/modes/slotSwitchers';

/** Each mode has its own engines and scene objects, which it posts into their active or inactive state. */
export class Slot245SlotSwitcher extends SlotSwitcherBase {
  constructor(private readonly modeInfos: readonly SlotModeDescriptor[]) {
    super();
  }

  initialize() {
    for (const { modeId, engines, scenes, activeState, inactiveState } of this.modeInfos) {
      this.activationControllers.push(
        new SlotObjectsActivationController(modeId, engines, scenes, activeState, inactiveState),
      );
    }
  }
}

/**
 * Has the regular mode and that of the re-spins. The engines of each are those of the configuration, and the node
 * "respin_slot" shows in the second.
 */
export class ConfiguredSlotSwitcher extends Slot245SlotSwitcher {
  private readonly environment = inject(MachineEnvironment);
  private readonly config = inject(ISlotSwitchEngineConfig);

  constructor(private readonly modes: SlotModeDescriptor[] = []) {
    super(modes);
  }

  override initialize() {
    const { reelEngines, slotScene } = this.environment;
    const { regularSlotMode, respinSlotMode } = this.config;
    for (const mode of [regularSlotMode, respinSlotMode]) {
      const engines = this.config.getModeEngineIndexes(mode).map((index) => reelEngines[index]!);
      const scenes = mode === respinSlotMode ? slotScene.findAllById(ControlNode, 'respin_slot') : [];
      this.modes.push(new SlotModeDescriptor(mode, engines, scenes, DefaultPopupIds.SHOW, DefaultPopupIds.HIDE));
    }
    super.initialize();
    this.switch(regularSlotMode);
  }
}
