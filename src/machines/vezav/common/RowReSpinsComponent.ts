import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval, SeriesAction } from '#engine/scene/actions/SequenceInterval';
import { MultiEngineRespinsAnimationComponent } from '../../framework/components/reSpins/MultiEngineRespinsAnimationComponent';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';
import { StickyWildEntityManager } from '../../framework/reels/icons/StickyWildEntityManager';
import { iconAtPosition } from '../../framework/wins/presentation/winCells';
import { Slot137AnimReelEngine, Slot137Constants } from './slot137Pieces';

/** In milliseconds. */
const pauseBetweenIcons = 180;

/**
 * Re-spins on the engines of `registerSlot137Reels`. They begin with the icons of the spin that has won them, as far as
 * these take part, and at the end those that have stuck light up in turn.
 */
export abstract class RowReSpinsComponent extends MultiEngineRespinsAnimationComponent {
  protected readonly animReelEngine = inject(Slot137AnimReelEngine);

  /** What the re-spins show in the place of an icon. */
  protected abstract getIconForReSpins(icon: number): number;

  override async preProcessAsync(token: CancellationToken) {
    await super.preProcessAsync(token);
    this.setRespinViewReels();
  }

  protected override createScatterAnimation(response: SpinResponse) {
    return new SeriesAction([this.buildScatterLineAnimation(response), this.animReelEngine.disableAnimEngine()]);
  }
  protected override async stopRespinsAsync(token: CancellationToken) {
    await this.runActionAsync(this.getFinalRespinsAnimation(), token);
    await super.stopRespinsAsync(token);
  }
  protected setRespinViewReels() {
    const { reelEngines } = this.machineEnvironment;
    for (const index of Slot137Constants.RESPIN_ENGINE_INDEXES) {
      const engine = reelEngines[index]!;
      const icons = engine.iconsOf(this.currentResponse);
      engine.setIcons(icons.map((reel) => reel.map((icon) => this.getIconForReSpins(icon))));
    }
  }
  protected getLightingAnimation(reel: number, line: number): AbstractAction {
    const engine = this.machineEnvironment.reelEngines[Slot137Constants.ANIM_ENGINE_INDEX]!;
    return StickyWildEntityManager.getIconAnimation(engine, reel, line, 'transition');
  }

  private getFinalRespinsAnimation() {
    const { viewReels, stickyIndexes } = this.currentResponse;
    const icons = stickyIndexes.map((position, index) => {
      const { reel, line } = iconAtPosition(viewReels, position);
      return new SequenceInterval([new DelayAction(index * pauseBetweenIcons), this.getLightingAnimation(reel, line)]);
    });
    return new SequenceInterval([
      this.animReelEngine.enableAnimEngine(),
      new ParallelInterval(icons),
      this.animReelEngine.disableAnimEngine(),
    ]);
  }
}
