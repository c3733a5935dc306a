import { inject } from '#core/di/inject';
import { type ReelIcons, type RowIcons, toReels, toRows } from '../../core/answers/iconMatrices';
import { IStartGameResponseProvider } from '../../core/answers/IResponseProvider';
import { SpinResponse } from '../../core/answers/SpinResponse';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { MachineConfigCheck } from '../../net/spin/MachineConfigCheck';
import { SpinAnswerCheck } from '../../net/spin/SpinAnswerCheck';
import { IConfigReelsPreparer } from '../data/reelStrips';

/** Gives each enumerator the icons with which the machine opens, and the strips of regular or of free spins. */
export class IconEnumeratorReelsComponent extends SlotComponentBase {
  private readonly startGame = inject(IStartGameResponseProvider);
  private readonly configCheck = inject(MachineConfigCheck);
  private readonly answerCheck = inject(SpinAnswerCheck);
  private readonly preparer = inject.optional(IConfigReelsPreparer);

  override initialize() {
    this.configCheck.check();
    this.answerCheck.mendStart(this.startGame.response);
    for (const index of this.machineEnvironment.reelEngines.keys()) this.prepareEnumerator(index);
  }

  override subscribe() {
    const { slotState, multiGameConfigs } = this.machineEnvironment;
    // Most machines have one set of strips, and must keep what their fake reels put in its place.
    for (const [index, { regularSpinConfig, freeSpinConfig }] of multiGameConfigs.entries()) {
      if (freeSpinConfig.spinedReels === regularSpinConfig.spinedReels) continue;
      const enumerator = this.machineEnvironment.reelEngines[index]?.iconEnumerator;
      slotState.startFreeSpins.add(
        () => enumerator?.setSpinedReels(this.prepare(index, freeSpinConfig.spinedReels)),
        this,
      );
      slotState.stopFreeSpins.add(() => enumerator?.setSpinedReels(this.getSpinedReels(index)), this);
    }
  }

  /** Lets the icons of regular spins spin past again, on a machine that has given the engine others. */
  restoreSpinedReels(engineIndex = 0) {
    this.machineEnvironment.reelEngines[engineIndex]!.iconEnumerator.setSpinedReels(this.getSpinedReels(engineIndex));
  }

  protected prepareEnumerator(engineIndex: number) {
    const engine = this.machineEnvironment.reelEngines[engineIndex]!;
    const viewReels = this.getInitialReels();
    engine.iconEnumerator.setSpinedReels(this.getSpinedReels(engineIndex));
    if (viewReels) {
      engine.iconEnumerator.setInitialReels(engine.iconsOf(Object.assign(new SpinResponse(), { viewReels })));
    }
    engine.showInitialIcons();
  }

  /** Returns nothing on a player's first visit. A machine that opens with other icons edits `initialReels`. */
  protected getInitialReels(): ReelIcons | undefined {
    const { spinResponse, initialReels } = this.startGame.response;
    if (initialReels?.length) return toReels(initialReels);
    return spinResponse?.viewReels.length ? spinResponse.viewReels : undefined;
  }

  protected getSpinedReels(engineIndex: number): RowIcons {
    const { reelEngines, multiGameConfigs, gameConfig } = this.machineEnvironment;
    const { spinedReels } = this.startGame.response;
    if (spinedReels?.length && reelEngines.length === 1) return spinedReels;
    return this.prepare(engineIndex, (multiGameConfigs[engineIndex] ?? gameConfig).regularSpinConfig.spinedReels);
  }

  private prepare(engineIndex: number, strips: ReelIcons) {
    return this.preparer?.prepareReels(strips, this.machineEnvironment.multiGameConfigs[engineIndex]) ?? toRows(strips);
  }
}
