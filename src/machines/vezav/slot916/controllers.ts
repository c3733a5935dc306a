import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import * as kit from '../../kit';

/** Tells the bet by which the free spins are played. */
export class Slot916StartPopupController extends kit.StartFreeSpinsPopupControllerBase<kit.AverageBetSuperFreeSpinsPopup> {
  private readonly responses = inject(kit.IResponseProvider);

  constructor(data: kit.StartFreeSpinsPopupDto) {
    super(data, kit.AverageBetSuperFreeSpinsPopup);
  }

  protected override customizePopup(popup: kit.AverageBetSuperFreeSpinsPopup) {
    super.customizePopup(popup);
    popup.setAverageBet(kit.SpinResponseTools.getTotalAverageBet(this.responses.current));
  }
}

/** Shows in the footer by which bet the next spin is played. */
export class Slot916AverageBetController implements kit.IAverageBetController {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly footer = inject(kit.ISpinStopFooter);

  setAverageBet() {
    const { current } = this.responses;
    const averageBet = kit.SpinResponseTools.getTotalAverageBet(current);
    if (current.freeSpins.count && averageBet) this.footer.setTotalBet(averageBet);
    else this.setLastBet();
  }

  setLastBet() {
    this.footer.setTotalBet(this.environment.betManager.totalFeatureValue);
  }
}

export class Slot916MultiplierPanel extends kit.CounterPanelControllerBase implements kit.IMultiplierDisplayController {
  constructor() {
    super('multiplier_panel', 'multiplier_txt');
  }

  async updateMultiplierAsync(token: CancellationToken) {
    const { freeSpins, increasingFreeSpinMultiplier } = this.currentResponse;
    if (this.isShown === freeSpins.count > 0) return;
    const action = this.isShown ? this.getHideAction() : this.getShowAction(increasingFreeSpinMultiplier + 1);
    await ActionExtensions.startActionAsync(this.machineEnvironment.game.framePulse, action, token);
  }
}

/** Turns jokers into wilds. Those that have changed in a former visit are wilds when the machine opens. */
export class Slot916IconSubstitution extends kit.SlotComponentBase implements kit.IIconSubstitutionController {
  private readonly transition = inject(kit.DynamicIconsTransitionActionProvider);

  override initialize() {
    this.settle();
  }

  async substituteIconsAsync(token: CancellationToken) {
    const { framePulse } = this.machineEnvironment.game;
    await ActionExtensions.startActionAsync(framePulse, this.transition.getAction(), token);
    this.settle();
  }

  private settle() {
    kit.settleDynamicIcons(this.machineEnvironment.reelEngine, this.currentResponse);
  }
}

/** Lights up the wilds that stay for the next free spin. */
export class Slot916StickyWildsLight implements kit.IMovingIconsController {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly cells = new kit.WildCellsController(inject(kit.ISlotSceneProvider).slotScene);

  async prepareIconsForMovingAsync(token: CancellationToken) {
    const stuck = this.responses.current.stickyIndexes.map((position) => ({ position }));
    await this.cells.showAnimationsAsync(stuck, token);
  }
}

/** Tells below the reels of one feature after the other. */
export class Slot916InfoComponent extends kit.SlotComponentBase {
  override initialize() {
    const panel = new kit.FeatureInfoPanel(this.machineEnvironment.slotScene, 'feature_info');
    let isBonusNext = true;
    panel.showFreespinInfo();
    this.gameStateMachine.makeRequest.entering.add(() => {
      if (isBonusNext) panel.showBonusInfo(true);
      else panel.showFreespinInfo(true);
      isBonusNext = !isBonusNext;
    }, this);
  }
}
