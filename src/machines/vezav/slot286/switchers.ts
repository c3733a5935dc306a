import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { NudgingHelperBase } from '../../framework/components/nudging/NudgingHelper';
import { DefaultSceneSwitcher } from '../../framework/components/switchers/backgroundSwitchers';
import { IResponseProvider } from '../../framework/core/answers/IResponseProvider';
import { MachineEnvironment } from '../../framework/core/MachineEnvironment';
import type { IconIndex } from '../../framework/reels/data/cells';
import { StickyWildEntityManager } from '../../framework/reels/icons/StickyWildEntityManager';
import { ReelEnginesActivationController } from '../../framework/reels/modes/activationControllers';
import { ReelEngineHelper } from '../../framework/reels/modes/multiEngine';
import { SlotSwitcherBase } from '../../framework/reels/modes/slotSwitchers';
import { Slot286SwitcherConfig } from '../common/slot286Pieces';
import { Slot286NudgingConfig } from './Slot286Config';

/** The free spins have reels of their own. */
export class Slot286SlotSwitcher extends SlotSwitcherBase {
  private readonly environment = inject(MachineEnvironment);
  private readonly config = inject(Slot286SwitcherConfig);

  initialize() {
    const { regularSlotMode, freeSpinSlotMode } = this.config;
    for (const mode of [regularSlotMode, freeSpinSlotMode]) {
      const engines = this.config.getModeEngineIndexes(mode).map((index) => this.environment.reelEngines[index]!);
      this.activationControllers.push(new ReelEnginesActivationController(mode, engines));
    }
    this.switch(regularSlotMode);
  }
}

/** Lights the frame of the reels in free spins. */
export class Slot286SceneSwitcher extends DefaultSceneSwitcher {}

/** Turns one cell into another icon, on the reels that are in sight and in the answer. */
export class Slot286IconSwitcher {
  private readonly cells = inject(ReelEngineHelper);
  private readonly responses = inject(IResponseProvider);

  async switchAsync(icon: IconIndex, token: CancellationToken) {
    const { reel, line, drawableIndex } = icon;
    this.responses.current.viewReels[reel]![line] = drawableIndex;
    const engine = this.cells.getEngine(reel, line);
    if (!engine) return;
    StickyWildEntityManager.setIconId(engine, icon);
    await engine.startAnimationAsync(engine.getStopedEntity(reel, line), 'transition', token);
  }
}

export class Slot286NudgingHelper extends NudgingHelperBase {
  private readonly config = inject(Slot286NudgingConfig);

  override initReelEngine() {
    this.reelEngine = this.environment.reelEngines[this.config.engineIndex]!;
  }
}
