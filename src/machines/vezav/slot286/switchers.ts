import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import { Slot286NudgingConfig } from './Slot286Config';

/** The free spins have reels of their own. */
export class Slot286SlotSwitcher extends kit.SlotSwitcherBase {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly config = inject(kit.Slot286SwitcherConfig);

  initialize() {
    const { regularSlotMode, freeSpinSlotMode } = this.config;
    for (const mode of [regularSlotMode, freeSpinSlotMode]) {
      const engines = this.config.getModeEngineIndexes(mode).map((index) => this.environment.reelEngines[index]!);
      this.activationControllers.push(new kit.ReelEnginesActivationController(mode, engines));
    }
    this.switch(regularSlotMode);
  }
}

/** Lights the frame of the reels in free spins. */
export class Slot286SceneSwitcher extends kit.DefaultSceneSwitcher {}

/** Turns one cell into another icon, on the reels that are in sight and in the answer. */
export class Slot286IconSwitcher {
  private readonly cells = inject(kit.ReelEngineHelper);
  private readonly responses = inject(kit.IResponseProvider);

  async switchAsync(icon: kit.IconIndex, token: CancellationToken) {
    const { reel, line, drawableIndex } = icon;
    this.responses.current.viewReels[reel]![line] = drawableIndex;
    const engine = this.cells.getEngine(reel, line);
    if (!engine) return;
    kit.StickyWildEntityManager.setIconId(engine, icon);
    await engine.startAnimationAsync(engine.getStopedEntity(reel, line), 'transition', token);
  }
}

export class Slot286NudgingHelper extends kit.NudgingHelperBase {
  private readonly config = inject(Slot286NudgingConfig);

  override initReelEngine() {
    this.reelEngine = this.environment.reelEngines[this.config.engineIndex]!;
  }
}
