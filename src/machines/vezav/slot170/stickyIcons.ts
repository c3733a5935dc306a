import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { PlaySoundAction } from '#engine/scene/actions/soundActions';
import * as kit from '../../kit';
import { potOf } from './pots';

const icons = kit.StickyWildEntityManager;

/** Tells which pot the stuck icons have reached. */
export class Slot170StickyJackpotDetector {
  private readonly reSpins = inject(kit.ReSpinsActivityEngineDetector);

  isActive(viewReels: kit.ReelIcons, response: kit.SpinResponse, previous?: kit.SpinResponse) {
    return this.reSpins.isActive(viewReels, response, previous);
  }

  getNewStickyJackpotIndex({ stickyIndexes }: kit.SpinResponse, _previous?: kit.SpinResponse) {
    return potOf(stickyIndexes.length);
  }

  getPreviousStickyJackpotIndex(previous: kit.SpinResponse | undefined) {
    return previous ? potOf(previous.stickyIndexes.length) : -1;
  }
}

/** The icons that stay in re-spins. New ones are heard. */
export class Slot170RespinStickyIconComponent extends kit.StickyIconsComponent {
  /** The re-spins play them. */
  override async run() {}

  animateAndStickyRespinIcons(): AbstractAction {
    const { soundsScene, cancellationTokenSource } = this.machineEnvironment;
    const sticking = new kit.TaskIntervalAction((stop) => this.stickIconsAsync(stop), cancellationTokenSource.token);
    const held = this.previousResponse?.stickyIndexes.length ?? 0;
    if (this.currentResponse.stickyIndexes.length <= held) return sticking;
    const sound = soundsScene.findById('quick_hit_landing')?.extractSound();
    return new ParallelInterval([new PlaySoundAction(sound), sticking]);
  }

  unStickIcons() {
    this.showAllEntities();
  }
}

/** The wilds of free spins lie over the reels until these end, also while the reels stand. */
export class Slot170StickyWildsComponent
  extends kit.SlotComponentBase
  implements kit.ILineIcons, kit.IRunnableSlotComponent
{
  override subscribe() {
    const { FREE_SPIN_RECOVERY, END_OF_FREE_SPINS } = kit.GameStateMachineStates;
    this.gameStateMachine.getState(FREE_SPIN_RECOVERY).entered.add(() => this.stickWilds(), this);
    this.gameStateMachine.getState(END_OF_FREE_SPINS).exited.add(() => this.unStickWilds(), this);
  }

  async run() {
    if (this.isFreeSpins) this.stickWilds();
  }

  startAnimationOnIcon(reel: number, line: number, animation: string, common: AbstractAction) {
    const wild = this.engine.active && icons.getStickyIconEntity(this.engine, reel, line);
    return wild ? new FuncIntervalAction(() => this.engine.startAnimation(wild, animation), false) : common;
  }

  stopAnimationOnIcon(reel: number, line: number, animation: string, common: AbstractAction) {
    const wild = this.engine.active && icons.getStickyIconEntity(this.engine, reel, line);
    return wild ? new FuncIntervalAction(() => this.engine.stopAnimation(wild, animation)) : common;
  }

  private get engine() {
    return this.machineEnvironment.reelEngines[kit.REGULAR_ENGINE_INDEX]!;
  }

  private stickWilds() {
    const { viewReels, stickyIndexes, reSpinCount } = this.currentResponse;
    if (!viewReels.length || reSpinCount) return;
    for (const position of stickyIndexes) {
      const { reel, line, drawableIndex } = kit.iconAtPosition(viewReels, position);
      if (!icons.getStickyIconEntity(this.engine, reel, line)) {
        icons.createStickyWildIconEntity(this.engine, reel, line, drawableIndex);
      }
    }
  }

  private unStickWilds() {
    icons.removeAllStickyIconEntities(this.engine.entitiesEngine);
  }
}
