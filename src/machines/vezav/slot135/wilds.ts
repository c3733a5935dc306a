import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ViewReelsIconsFinder } from '../../framework/components/substitutes/iconsFinders';
import { RangeSubstituteIconsHolder } from '../../framework/components/substitutes/substituteIconsHolders';
import type { SpinResponse, WinLine } from '../../framework/core/answers/SpinResponse';
import type { IReelEngine } from '../../framework/reels/engine/IReelEngine';
import type { IReelsSoundModel } from '../../framework/reels/sounds/ReelsSoundModel';
import { PayingIconSoundLineAction } from '../../framework/wins/presentation/singleLineActions';
import { RegularSpinComponent } from '../../framework/wins/spins/RegularSpinComponent';
import { valuesOf } from '../../framework/wins/spins/SpinComponentBase';
import { WildAwareWinLinesAnimation } from '../../framework/wins/wilds/expandingWildActions';
import { WildActivator, WildActivatorComponent } from '../../framework/wins/wilds/WildActivatorComponent';
import { ExplodingIconsComponent } from '../common/ExplodingIconsComponent';

/** Icons that stand for the wild. They have no sound of their own. */
const silentIcons = Array.from({ length: 9 }, (_, index) => 19 + index);

/** Expands at most so many wilds on a reel at a time. */
export class Slot135WildActivator extends WildActivator {
  /** By reel, the lines whose wilds are expanded. */
  private readonly expanded = new Map<number, Set<number>>();

  constructor(
    engine: IReelEngine,
    private readonly maxWildsPerReel: number,
    private readonly wildIndexes: readonly number[],
    wildReelsIndexes: readonly number[],
  ) {
    super(engine, wildReelsIndexes);
  }

  override start(reel: number, line: number, icon: number) {
    const lines = this.expanded.get(reel) ?? new Set();
    if (lines.size >= this.maxWildsPerReel || !this.animationDuration(reel, line, icon)) return;
    this.expanded.set(reel, lines.add(line));
    super.start(reel, line, icon);
  }
  override stop(reel: number, line: number) {
    if (this.expanded.get(reel)?.delete(line)) super.stop(reel, line);
  }
  override animationDuration(reel: number, line: number, icon: number) {
    return this.wildIndexes.includes(icon) ? super.animationDuration(reel, line, icon) : 0;
  }
}

export class Slot135WildActivatorComponent extends WildActivatorComponent {
  protected override createWildActivator(engine: IReelEngine) {
    return new Slot135WildActivator(engine, this.maxWildsPerReel, this.wildIndexes, this.wildReelsIndexes);
  }
}

/** Each line sounds as the icon that it pays for. */
export class Slot135WinLinesAnimation extends WildAwareWinLinesAnimation {
  protected override getSingleLineWithSoundAction(line: WinLine): AbstractAction {
    const { engine, winLines, lineModel, lineRenderer, config, animation, wildIndexes, wildActivator } = this;
    const sounding = new PayingIconSoundLineAction(
      engine,
      winLines,
      lineModel,
      lineRenderer,
      config,
      animation,
      this.getAnimationItem(line),
      [...wildIndexes, ...silentIcons],
      wildActivator,
    );
    return this.collectLineAction(line, sounding);
  }
}

export class Slot135RegularSpinComponent extends RegularSpinComponent {
  protected override createLineAnimation(response: SpinResponse, sounds: IReelsSoundModel) {
    const { wildIconIds, bonusIconIds, scatterIconIds } = this;
    const { wildActivator, slotParams } = this.machineEnvironment;
    const roles = [wildIconIds, bonusIconIds, scatterIconIds] as const;
    return this.overWins(
      response,
      (win) =>
        new Slot135WinLinesAnimation(
          wildActivator,
          slotParams.wildEnumerator,
          [],
          ...valuesOf(win),
          ...roles,
          sounds.getWinSound(),
        ),
    );
  }
}

/** Turns the frogs into princes. */
export class Slot135SubstituteIconsComponent extends ExplodingIconsComponent {
  protected readonly changes = [{ finder: new ViewReelsIconsFinder(), holder: new RangeSubstituteIconsHolder() }];
}
