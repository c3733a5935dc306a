import { EnvironmentComponentBase } from '../../core/components/SlotComponentBase';
import type { IIconActivator } from '../../reels/anticipation/IIconActivator';
import type { IReelEngine } from '../../reels/engine/IReelEngine';

const expandAnimation = 'expand';

/** Plays the animation "expand" of a wild icon. An icon without one stays as it is, and takes no time. */
export class WildActivator implements IIconActivator {
  constructor(
    readonly engine: IReelEngine,
    private readonly wildReels: readonly number[] = [],
  ) {}

  start(reel: number, line: number, icon: number) {
    if (this.animationDuration(reel, line, icon)) {
      this.engine.startAnimation(this.engine.getStopedEntity(reel, line), expandAnimation);
    }
  }

  stop(reel: number, line: number) {
    this.engine.stopAnimation(this.engine.getStopedEntity(reel, line), expandAnimation);
  }

  animationDuration(reel: number, _line: number, icon: number) {
    const mayExpand = !this.wildReels.length || this.wildReels.includes(reel);
    return mayExpand ? this.engine.getAnimationDuration(icon, expandAnimation) : 0;
  }

  deinitialize() {}
}

/** Gives the action plan its wild activator. The values are for machines that create one of their own. */
export class WildActivatorComponent extends EnvironmentComponentBase {
  constructor(
    protected readonly slotColumns?: number,
    protected readonly wildIndexes: readonly number[] = [],
    protected readonly maxWildsPerReel = 2,
    /** The reels on which wilds expand; on all when it is empty. */
    protected readonly wildReelsIndexes: readonly number[] = [],
  ) {
    super();
  }

  override processEnvironment() {
    this.machineEnvironment.wildActivator = this.createWildActivator(this.machineEnvironment.reelEngine);
  }

  override deinitialize() {
    this.machineEnvironment.wildActivator?.deinitialize();
  }

  protected createWildActivator(engine: IReelEngine): IIconActivator {
    return new WildActivator(engine, this.wildReelsIndexes);
  }
}
