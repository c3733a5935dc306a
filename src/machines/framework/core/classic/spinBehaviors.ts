import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import type { ReelIcons } from '../answers/iconMatrices';
import type { WinLine } from '../answers/SpinResponse';
import type { SpinConfig } from '../config/GameConfig';

/** Builds the three steps of one kind of spin from its settings and sounds. */
export class SpinBehavior<Sounds = any> {
  constructor(
    private readonly start: (config: SpinConfig, sounds: Sounds) => AbstractAction,
    private readonly stop: (viewReels: ReelIcons, config: SpinConfig, sounds: Sounds) => AbstractAction,
    private readonly after: (
      winLines: WinLine[],
      viewReels: ReelIcons,
      config: SpinConfig,
      sounds: Sounds,
    ) => AbstractAction,
    private readonly spinConfig: SpinConfig,
    private readonly sounds: Sounds,
  ) {}

  startSpin() {
    return this.start(this.spinConfig, this.sounds);
  }

  stopSpin(viewReels: ReelIcons) {
    return this.stop(viewReels, this.spinConfig, this.sounds);
  }

  afterSpin(winLines: WinLine[], viewReels: ReelIcons) {
    return this.after(winLines, viewReels, this.spinConfig, this.sounds);
  }
}

/** A kind of spin without a behaviour shows nothing. */
export class SpinBehaviorProvider {
  regularSpinBehavior: SpinBehavior | undefined;
  freeSpinBehavior: SpinBehavior | undefined;
  reSpinBehavior: SpinBehavior | undefined;
  autoSpinBehavior: SpinBehavior | undefined;
  scatterBehavior: SpinBehavior | undefined;
  bonusBehavior: SpinBehavior | undefined;
}
