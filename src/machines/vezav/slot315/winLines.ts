import * as kit from '../../kit';

export class Slot315BlinkLinesAnimation extends kit.SingleWinLineAction {}
export class Slot315SoundBlinkLinesAnimation extends kit.IconBatchSoundAction {}

/** After the whole win, each line blinks in its turn. */
class Slot315WinLinesAnimation extends kit.WinLinesAnimationBuilder {
  protected override getSingleLineWithoutSoundAction(line: kit.WinLine) {
    const { engine, winLines, lineModel, lineRenderer, config, animation } = this;
    const item = this.getAnimationItem(line);
    return new Slot315BlinkLinesAnimation(engine, winLines, lineModel, lineRenderer, config, animation, item);
  }
  protected override getSingleLineWithSoundAction(line: kit.WinLine) {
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

export class Slot315RegularSpinComponent extends kit.RegularSpinComponent {
  protected override createLineAnimation(response: kit.SpinResponse, sounds: kit.IReelsSoundModel) {
    const icons = [this.wildIconIds, this.bonusIconIds, this.scatterIconIds] as const;
    return this.overWins(
      response,
      (win) => new Slot315WinLinesAnimation(...kit.valuesOf(win), ...icons, sounds.getWinSound()),
    );
  }
}
