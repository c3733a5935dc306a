import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction, EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { slot276Scene } from './Slot276.scene';
import { type IWildReelsConfig, wildReelsConfig } from './Slot276Config';

/** Finds the reels on which all icons are wild. */
export class WildReelsCalculator {
  private readonly responseProvider = inject(kit.IResponseProvider);

  constructor(private readonly config: IWildReelsConfig = wildReelsConfig) {}

  getWildReels(): number[] {
    const { viewReels } = this.responseProvider.current;
    const { reelCount, wildIcon } = this.config;
    return viewReels
      .slice(0, reelCount)
      .flatMap((icons, reel) => (icons.every((icon) => icon === wildIcon) ? [reel] : []));
  }

  isEvenReelsCount() {
    return this.getWildReels().length % 2 === 0;
  }
}

/** One tall wild over each reel that is wild as a whole. */
export class Slot276WildReelsView {
  private readonly calculator = inject(WildReelsCalculator);
  private readonly nodes = kit.slotNodes(slot276Scene);

  changeReel(reelIndex: number) {
    this.nodes.wildReels[reelIndex]?.postStateMachineEvent('on');
  }

  startReelAnimation(reelIndex: number) {
    this.nodes.wildReels[reelIndex]?.postStateMachineEvent('anim');
  }

  resetReels() {
    for (const reel of this.nodes.wildReels) reel.postStateMachineEvent('off');
  }

  replaceWildReels() {
    for (const reel of this.calculator.getWildReels()) this.changeReel(reel);
  }

  /** Shows the single icons again. */
  restoreWildIcons() {
    for (const reel of this.calculator.getWildReels()) this.nodes.wildReels[reel]?.postStateMachineEvent('off');
  }
}

export class Slot276ReplaceWildReelsWorker extends kit.workerOn(Slot276WildReelsView, (reels) =>
  reels.replaceWildReels(),
) {}
export class Slot276RestoreWildIconsWorker extends kit.workerOn(Slot276WildReelsView, (reels) =>
  reels.restoreWildIcons(),
) {}
export class Slot276ResetWildReelsWorker extends kit.workerOn(Slot276WildReelsView, (reels) => reels.resetReels()) {}

/** Lets the tall wilds play beside the winning icons. */
export class Slot276WildReelsAllWinIconsScaleAction extends kit.AllWinIconsScaleAction {
  constructor(
    win: kit.IconsWin,
    private readonly controller: Slot276WildReelsView,
    private readonly wildReels: readonly number[],
  ) {
    super(win);
  }

  protected override build(): AbstractAction {
    if (!this.win.winLines.length) return new EmptyIntervalAction();
    const play = () => {
      for (const reel of this.wildReels) this.controller.startReelAnimation(reel);
    };
    return new SequenceInterval([new FuncIntervalAction(play), super.build()]);
  }
}

/** The win of a spin with wild reels. Without a win the machine rests for a moment. */
export class Slot276WildReelsWinScaleAction extends kit.BaseWinScaleAction {
  constructor(
    win: kit.IconsWin,
    private readonly controller: Slot276WildReelsView,
    private readonly dataProvider: WildReelsCalculator,
  ) {
    super(win);
  }

  protected build(): AbstractAction {
    if (!this.win.winLines.length) return new DelayAction(this.win.config.noWinDelay);
    const wildReels = this.dataProvider.getWildReels();
    return new Slot276WildReelsAllWinIconsScaleAction(this.win, this.controller, wildReels);
  }
}

/** Shows the wins of free spins, and lets the wild reels play in them. */
export class Slot276LineActionProvider extends kit.WinLineActionProvider {
  private readonly view = inject(Slot276WildReelsView);
  private readonly calculator = inject(WildReelsCalculator);
  private readonly freeSpinSounds = inject(kit.ISoundModelProvider, kit.ReelSoundModelType.FREE_SPINS);

  constructor() {
    super(kit.WinLineActionType.FreeSpin, kit.ReelSoundModelType.FREE_SPINS);
  }

  protected override createAction(win: kit.EngineWin) {
    if (!this.calculator.getWildReels().length) return super.createAction(win);
    const config = this.environment.gameConfig.freeSpinConfig;
    const winSound = this.freeSpinSounds.getSoundModel().getWinSound();
    return new Slot276WildReelsWinScaleAction({ ...win, config, winSound }, this.view, this.calculator);
  }
}
