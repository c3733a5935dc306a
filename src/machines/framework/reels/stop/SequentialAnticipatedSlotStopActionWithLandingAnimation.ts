import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { PlaySoundAction, StopSoundAction } from '#engine/scene/actions/soundActions';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import { AnticipationConfig, type IAnticipationConfig, type ISpinConfig } from '../../core/config/GameConfig';
import type { IReelEngine } from '../engine/IReelEngine';
import type { IReelsSoundModel } from '../sounds/ReelsSoundModel';
import type { ILandingCalculator, ILandingCalculatorFactory } from './ILandingCalculatorFactory';
import type { ReelStopParams } from './reelStopActions';
import { type Activators, SlotStopAction } from './SlotStopAction';

/** Also has the landing animators play on each reel that has stopped. */
export class SequentialAnticipatedSlotStopActionWithLandingAnimation extends SlotStopAction {
  private landings: ILandingCalculator[] = [];

  /** `waitsForLanding` makes it last until the last reel's landing is over. The sound plays while reels anticipate. */
  constructor(
    readonly engineIndex: number,
    engine: IReelEngine,
    viewReels: ReelIcons,
    spinConfig: ISpinConfig,
    anticipationConfig: IAnticipationConfig,
    sounds: IReelsSoundModel | undefined,
    activators: Activators,
    private readonly landingAnimators: readonly ILandingCalculatorFactory[] = [],
    private readonly waitsForLanding = false,
    private readonly anticipationSound?: SoundPlayer,
  ) {
    super(engine, viewReels, spinConfig, anticipationConfig, sounds, activators);
  }

  protected override build(): AbstractAction {
    const { engineIndex, engine, viewReels } = this;
    this.landings = this.landingAnimators.flatMap(
      (animator) => animator.createLandingCalculator(engineIndex, engine, viewReels) ?? [],
    );
    const lastReel = engine.internalConfig.reelCount - 1;
    return new SequenceInterval([
      new FuncIntervalAction(() => this.listenForLandings()),
      super.build(),
      new StopSoundAction(this.anticipationSound),
      new DelayAction(this.waitsForLanding ? this.getLandingDelayForReel(engineIndex, lastReel) : 0),
    ]);
  }
  protected override createReelStopAction(reel: number, params: ReelStopParams): AbstractAction {
    const stop = super.createReelStopAction(reel, params);
    const beginsAnticipation = params.showAnticipator && !params.prevReelWasAnticipated;
    return beginsAnticipation ? new SequenceInterval([stop, new PlaySoundAction(this.anticipationSound)]) : stop;
  }
  protected getLandingDelayForReel(_engineIndex: number, reel: number): number {
    return Math.max(0, ...this.landings.map((landing) => landing.getLandingDelay(reel)));
  }

  private listenForLandings() {
    if (!this.landings.length || !this.engine.isSpinning) return;
    const landing = this.engine.reelStoped.add(this.land, this);
    this.engine.vezavStoped.addOnce(landing.dispose, landing);
  }
  private land(reel: number) {
    for (const landing of this.landings) landing.land(reel, this.isCutShort);
  }
}

export class NonAnticipatorSlotStopAction extends SequentialAnticipatedSlotStopActionWithLandingAnimation {
  constructor(
    engine: IReelEngine,
    viewReels: ReelIcons,
    spinConfig: ISpinConfig,
    sounds: IReelsSoundModel | undefined,
    landingAnimators?: readonly ILandingCalculatorFactory[],
  ) {
    super(0, engine, viewReels, spinConfig, new AnticipationConfig(), sounds, undefined, landingAnimators);
  }
}
