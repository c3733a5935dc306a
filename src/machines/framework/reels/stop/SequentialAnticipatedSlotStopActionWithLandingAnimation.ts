import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { PlaySoundAction, StopSoundAction } from '#engine/scene/actions/soundActions';
import { AnticipationConfig } from '../../core/config/GameConfig';
import type { ILandingCalculator, ILandingCalculatorFactory } from './ILandingCalculatorFactory';
import type { ReelStopParams } from './reelStopActions';
import { type ReelsStopValues, SlotStopAction } from './SlotStopAction';

export interface SlotStopValues extends ReelsStopValues {
  readonly engineIndex?: number;
  readonly landingAnimators?: readonly ILandingCalculatorFactory[];
  /** Makes the action last until the last reel's landing is over. */
  readonly waitsForLanding?: boolean;
  /** It plays while reels anticipate. */
  readonly anticipationSound?: SoundPlayer | undefined;
}

/** Also has the landing animators play on each reel that has stopped. */
export class SequentialAnticipatedSlotStopActionWithLandingAnimation extends SlotStopAction {
  private landings: ILandingCalculator[] = [];

  constructor(private readonly values: SlotStopValues) {
    super(values);
  }

  protected override build(): AbstractAction {
    const {
      engineIndex = 0,
      engine,
      viewReels,
      landingAnimators = [],
      waitsForLanding,
      anticipationSound,
    } = this.values;
    this.landings = landingAnimators.flatMap(
      (animator) => animator.createLandingCalculator(engineIndex, engine, viewReels) ?? [],
    );
    const lastReel = engine.internalConfig.reelCount - 1;
    return new SequenceInterval([
      new FuncIntervalAction(() => this.listenForLandings()),
      super.build(),
      new StopSoundAction(anticipationSound),
      new DelayAction(waitsForLanding ? this.getLandingDelayForReel(engineIndex, lastReel) : 0),
    ]);
  }

  protected override createReelStopAction(reel: number, params: ReelStopParams): AbstractAction {
    const stop = super.createReelStopAction(reel, params);
    const beginsAnticipation = params.showAnticipator && !params.prevReelWasAnticipated;
    return beginsAnticipation ? new SequenceInterval([stop, new PlaySoundAction(this.values.anticipationSound)]) : stop;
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
  constructor(values: Omit<SlotStopValues, 'anticipationConfig' | 'activators'>) {
    super({ ...values, anticipationConfig: new AnticipationConfig() });
  }
}
