import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import { RandomUtils } from '#engine/RandomUtils';
import * as kit from '../../kit';

/** Lets the wilds in sight play before the re-spins that they have won. */
export class WildAnticipationComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  override subscribe() {
    this.gameStateMachine.makeRequest.entering.add(() => this.toMakeRequestOnTriggered(), this);
  }

  async run(token: CancellationToken) {
    if (this.currentResponse.reSpinCount && !this.previousResponse?.reSpinCount) {
      await this.showWildAnticipationAsync(token);
    }
  }

  protected toMakeRequestOnTriggered() {}

  protected showWildAnticipationAsync(token: CancellationToken): Promise<unknown> {
    const { reelEngine, slotParams } = this.machineEnvironment;
    const wilds = kit.iconsOnReels(this.currentResponse.viewReels, kit.iconIdsOf(slotParams.wildIcons));
    return this.runActionAsync(kit.StickyWildEntityManager.getIconsAnimation(reelEngine, wilds, 'anim'), token);
  }

  protected stopAnimation() {
    this.machineEnvironment.reelEngine.stopAllAnimations();
  }
}

const shiftDuration = 700;

/** Before each re-spin the wild reel dances one reel to the left. The dancer covers it there while the reels turn. */
export class ShiftRespinComponent extends kit.SlotComponentBase implements kit.IRunnableSlotComponent {
  /** The reel of the dancer. */
  protected iconIndex = 0;
  /** The dancer has made its last step. */
  protected isFinishReSpin = false;
  protected dancer!: ControlNode;
  private home = 0;

  constructor(private readonly shiftingIcon: number) {
    super();
  }

  override initialize() {
    this.dancer = kit.requiredNode(this.machineEnvironment.slotScene, ControlNode, 'dancer');
    this.home = this.dancer.transformModel.x;
    this.showIn(kit.GameStateMachineStates.RESPINS, (token) => this.shiftAsync(token));
    this.gameStateMachine.makeRequest.entering.add(() => this.toMakeRequestOnTriggered(), this);
  }

  async run() {
    this.dancer.postStateMachineEvent('hide');
    if (this.isFinishReSpin) this.applyShiftInFinishRespin();
    this.isFinishReSpin = false;
  }

  protected toMakeRequestOnTriggered() {
    this.clearAndApplyShift(this.iconIndex, 0);
  }

  protected applyShiftInFinishRespin() {
    this.clearAndApplyShift(this.iconIndex, 0);
  }

  /** The offset counts in reels. */
  protected clearAndApplyShift(iconIndex: number, offset: number) {
    const { transformModel } = this.dancer;
    transformModel.setPosition(
      this.home + (iconIndex + offset) * this.machineEnvironment.reelConfig.symbolSize.x,
      transformModel.y,
    );
  }

  /** Stops the icons of one reel, or of all. */
  protected stopAnimation(reel?: number) {
    const { reelEngine } = this.machineEnvironment;
    if (reel === undefined) reelEngine.stopAllAnimations();
    else reelEngine.stopAnimation(reelEngine.getStopedEntity(reel, 0), kit.REPEATED_ANIMATION);
  }

  /** Lays other icons under the dancer. The wilds that it leaves would look like a second one. */
  private clearReel(reel: number) {
    const { reelEngine, slotParams } = this.machineEnvironment;
    const icons = this.currentResponse.viewReels[reel]!.map(() => RandomUtils.randomElement(slotParams.lowIcons)!);
    reelEngine.stop(reel, icons);
  }

  private async shiftAsync(token: CancellationToken) {
    const { viewReels, reSpinCount } = this.currentResponse;
    const reel = viewReels.findIndex((icons) => icons.includes(this.shiftingIcon));
    if (reel < 1) return;
    this.iconIndex = reel - 1;
    this.isFinishReSpin = reSpinCount === 1;
    this.dancer.postStateMachineEvent('dance');
    this.clearReel(reel);
    const step = (offset: number) => this.clearAndApplyShift(this.iconIndex, offset);
    step(1);
    await this.runActionAsync(kit.linearAction(shiftDuration, 1, 0, step), token);
  }
}
