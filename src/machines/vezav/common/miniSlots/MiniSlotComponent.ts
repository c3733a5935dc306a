import { inject } from '#core/di/inject';
import { waitForAsync } from '#core/signals/waitFor';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import { JackpotWinData } from '../../../framework/components/jackpots/jackpotRecords';
import { IJackpotPopupProcessor, JackpotPopupDataQueue } from '../../../framework/components/jackpots/popupQueue';
import { requiredNode } from '../../../framework/components/requiredNode';
import { toReels } from '../../../framework/core/answers/iconMatrices';
import type { IRunnableSlotComponent } from '../../../framework/core/components/ISlotComponent';
import { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';
import { MiniSlotAnimator } from './MiniSlotAnimator';
import { MiniSlotJackpotPanelComponent } from './MiniSlotJackpotPanelComponent';
import { MiniSlotPaytable } from './MiniSlotPaytable';
import { miniSlotCount, type MiniSlotResult, miniSlotResultsOf } from './miniSlotRecords';

// In cells of the main slot: the size of an open mini slot, its place, and that of its pay table.
const point33: IPoint = { x: 3, y: 3 };
const point00: IPoint = { x: 0, y: 0 };
const point30: IPoint = { x: 3, y: 0 };
const winDuration = 1400;

/** Opens the mini slots that a spin has won, one after another, and lets each of them spin once. */
export class MiniSlotComponent extends SlotComponentBase implements IRunnableSlotComponent {
  protected readonly jpPanelComponent = inject(MiniSlotJackpotPanelComponent);
  protected readonly actionActivator = new ActionActivator(this.machineEnvironment.game.framePulse);
  private readonly animator: MiniSlotAnimator;
  private readonly miniSlotPaytable = inject(MiniSlotPaytable);
  private readonly jackpotQueue = inject(JackpotPopupDataQueue);
  private readonly jackpotPopups = inject(IJackpotPopupProcessor);
  private mainSlot!: ControlNode;
  private miniSlots: readonly ControlNode[] = [];

  constructor(
    private readonly mainSlotId: string,
    animatorType = MiniSlotAnimator,
  ) {
    super();
    this.animator = inject(animatorType);
  }

  override initialize() {
    const { slotScene } = this.machineEnvironment;
    const find = (id: string) => requiredNode(slotScene, ControlNode, id);
    this.mainSlot = find(this.mainSlotId);
    this.miniSlots = Array.from({ length: miniSlotCount }, (_, index) => find(`mini_slot_${index + 1}`));
    this.showMainSlot();
  }

  override dispose() {
    this.actionActivator.dispose();
    super.dispose();
  }

  async run(token: CancellationToken) {
    const results = miniSlotResultsOf(this.currentResponse);
    if (!results.length) return;
    let current = 0;
    try {
      for (const result of results) {
        const isSwitched = waitForAsync(this.actionActivator.ended, token);
        this.switchMiniSlot(current, result.slot);
        await isSwitched;
        current = result.slot;
        await this.playAsync(result, token);
        await this.lightJackpotAsync(current - 1, 'default');
      }
      await this.runActionAsync(this.getCollapseAction(current), token);
    } finally {
      if (!token.isCancellationRequested) this.showMainSlot();
    }
  }

  /** Goes from the open mini slot, or from 0 where none is open, to another. */
  switchMiniSlot(current: number, target: number) {
    const hidesOther = current !== 0 && current !== target;
    const hideMainSlot = () => {
      this.mainSlot.active = false;
      this.machineEnvironment.reelEngines[0]!.active = false;
    };
    this.actionActivator.action = new SeriesAction([
      new EmptyIntervalAction(),
      new SeriesAction([this.mainSlot.postStateMachineEventAndWait('hide'), new FuncIntervalAction(hideMainSlot)]),
      hidesOther
        ? this.getCollapseAction(current)
        : new FuncIntervalAction(() => this.jpPanelComponent.updateJackpotToMax()),
      this.animator.getMiniSlotExpandAnimation(target, this.miniSlots[target - 1]!, point33, point00, point30),
    ]);
    if (!this.machineEnvironment.cancellationTokenSource.isCancellationRequested) this.actionActivator.start();
  }

  /** Posts "idle" for the jackpot of the open mini slot, "win" when that has won it, and then "default". */
  protected async lightJackpotAsync(_jackpot: number, _state: string) {}

  private getCollapseAction(miniSlot: number) {
    const cell = this.animator.getPosition(miniSlot + 9);
    return this.animator.getMiniSlotCollapseAnimation(miniSlot, this.miniSlots[miniSlot - 1]!, cell, point33);
  }

  private async playAsync({ slot, viewReels, winAmount, wonIcon }: MiniSlotResult, token: CancellationToken) {
    const engine = this.machineEnvironment.reelEngines[slot]!;
    const jackpotId = slot - 1;
    await this.lightJackpotAsync(jackpotId, 'idle');
    await this.runActionAsync(this.animator.getSpinAction(slot, toReels(viewReels)), token);
    if (wonIcon === undefined) return this.pauseAsync(winDuration / 2, token);
    this.miniSlotPaytable.markWin(wonIcon);
    for (const reel of [0, 1, 2]) engine.startAnimation(engine.getStopedEntity(reel, 1), 'anim');
    await this.pauseAsync(winDuration, token);
    for (const reel of [0, 1, 2]) engine.stopAnimation(engine.getStopedEntity(reel, 1), 'anim');
    if (!this.miniSlotPaytable.isJackpot(wonIcon)) return;
    await this.lightJackpotAsync(jackpotId, 'win');
    this.jackpotQueue.put(new JackpotWinData(jackpotId, 1, winAmount));
    await this.jackpotPopups.processAllJackpotPopupsAsync(token);
  }

  private showMainSlot() {
    for (const [index, engine] of this.machineEnvironment.reelEngines.entries()) engine.active = index === 0;
    for (const node of this.miniSlots) node.postStateMachineEvent('hide');
    this.miniSlotPaytable.hide();
    this.mainSlot.active = true;
    this.mainSlot.postStateMachineEvent('show');
    this.jpPanelComponent.run();
  }
}
