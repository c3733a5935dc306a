import type { SpinResponse, WinLine } from '../../framework/core/answers/SpinResponse';
import type { IReelsSoundModel } from '../../framework/reels/sounds/ReelsSoundModel';
import { IconBatchSoundAction, SingleWinLineAction } from '../../framework/wins/presentation/singleLineActions';
import { WinLinesAnimationBuilder } from '../../framework/wins/presentation/WinLinesAnimationBuilder';
import { RegularSpinComponent } from '../../framework/wins/spins/RegularSpinComponent';
import { valuesOf } from '../../framework/wins/spins/SpinComponentBase';

export class Slot315BlinkLinesAnimation extends SingleWinLineAction {}
export class Slot315SoundBlinkLinesAnimation extends IconBatchSoundAction {}

/** After the whole win, each line blinks in its turn. */
class Slot315WinLinesAnimation extends WinLinesAnimationBuilder {
  protected override getSingleLineWithoutSoundAction(line: WinLine) {
    const { engine, winLines, lineModel, lineRenderer, config, animation } = this;
    const item = this.getAnimationItem(line);
    return new Slot315BlinkLinesAnimation(engine, winLines, lineModel, lineRenderer, config, animation, item);
  }
  protected override getSingleLineWithSoundAction(line: WinLine) {
    const { engine, winLines, lineModel, lineRenderer, config, animation, wildIndexes } = this;
    return new Slot315SoundBlinkLinesAnimation(
      engine,
      winLines,
      this.getAnimationItem(line),
      wildIndexes,
      undefined,
      lineModel,
      lineRenderer,
      config,
      animation,
    );
  }
}

export class Slot315RegularSpinComponent extends RegularSpinComponent {
  protected override createLineAnimation(response: SpinResponse, sounds: IReelsSoundModel) {
    const icons = [this.wildIconIds, this.bonusIconIds, this.scatterIconIds] as const;
    return this.overWins(
      response,
      (win) => new Slot315WinLinesAnimation(...valuesOf(win), ...icons, sounds.getWinSound()),
    );
  }
}
