import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval, SeriesAction } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { slot137Icons as icons } from './icons';
import { slot137Scene } from './Slot137.scene';
import { Slot137SlotConfig } from './Slot137SlotConfig';
import { Slot137StickyIconsComponent } from './Slot137StickyIconsComponent';

/** In milliseconds. */
const pauseBetweenCoins = 180;

/** The re-spins have an engine for each row, which shows nothing but coins. At their end the coins light up in turn. */
export class Slot137RespinsComponent extends kit.MultiEngineRespinsAnimationComponent {
  private readonly config = inject(Slot137SlotConfig);
  private readonly stickyIcons = inject(Slot137StickyIconsComponent);
  private readonly animReelEngine = inject(kit.Slot137AnimReelEngine);
  private readonly nodes = kit.slotNodes(slot137Scene);

  override async preProcessAsync(token: CancellationToken) {
    await super.preProcessAsync(token);
    this.setRespinViewReels();
    this.stickyIcons.frameStuckIcons();
  }
  getFreeSpinsDelayAnimation(): AbstractAction {
    const { free_spins_start: start } = this.nodes;
    return new SequenceInterval([
      start.postStateMachineEventAndWait('default'),
      start.postStateMachineEventAndWait('show'),
    ]);
  }

  protected override getBeginFreeSpinsEnterAction() {
    return this.getFreeSpinsDelayAnimation();
  }
  protected override createScatterAnimation(response: kit.SpinResponse) {
    return new SeriesAction([this.buildScatterLineAnimation(response), this.animReelEngine.disableAnimEngine()]);
  }
  protected override async startRespinsAsync(token: CancellationToken) {
    await super.startRespinsAsync(token);
    await this.pauseAsync(this.config.respinCounterUpdateDelay, token);
  }
  protected override async stopRespinsAsync(token: CancellationToken) {
    await this.runActionAsync(this.getFinalRespinsAnimation(), token);
    await super.stopRespinsAsync(token);
    this.stickyIcons.unStickIcons();
  }

  private setRespinViewReels() {
    const { reelEngines } = this.machineEnvironment;
    for (const index of kit.Slot137Constants.RESPIN_ENGINE_INDEXES) {
      const engine = reelEngines[index]!;
      engine.setIcons(engine.iconsOf(this.currentResponse).map((reel) => reel.map(getIconsForReSpins)));
    }
  }
  private getFinalRespinsAnimation() {
    const { viewReels, stickyIndexes } = this.currentResponse;
    const engine = this.machineEnvironment.reelEngines[kit.Slot137Constants.ANIM_ENGINE_INDEX]!;
    const coins = stickyIndexes.map((position, index) => {
      const { reel, line } = kit.iconAtPosition(viewReels, position);
      const lighting = kit.StickyWildEntityManager.getIconAnimation(engine, reel, line, 'transition');
      return new SequenceInterval([new DelayAction(index * pauseBetweenCoins), lighting]);
    });
    return new SequenceInterval([
      this.animReelEngine.enableAnimEngine(),
      new ParallelInterval(coins),
      this.animReelEngine.disableAnimEngine(),
    ]);
  }
}

const stuck: readonly number[] = [...icons.coins, ...icons.jackpots];
const getIconsForReSpins = (icon: number) => (stuck.includes(icon) ? icon : icons.empty);
