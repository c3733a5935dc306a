import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { CounterPanelControllerBase } from '../../framework/components/counters/counterPanels';
import { FeatureInfoPanel } from '../../framework/components/counters/FeatureInfoPanel';
import type { StartFreeSpinsPopupDto } from '../../framework/components/freeSpins/freeSpinsData';
import { StartFreeSpinsPopupControllerBase } from '../../framework/components/freeSpins/freeSpinsPopups';
import { AverageBetSuperFreeSpinsPopup } from '../../framework/components/freeSpins/freeSpinsViews';
import { DynamicIconsTransitionActionProvider } from '../../framework/components/substitutes/DynamicIconsTransitionActionProvider';
import { WildCellsController } from '../../framework/components/wilds/WildCellsController';
import type {
  IAverageBetController,
  IIconSubstitutionController,
  IMovingIconsController,
  IMultiplierDisplayController,
} from '../../framework/components/workers/forwardingWorkers';
import { IResponseProvider } from '../../framework/core/answers/IResponseProvider';
import { SlotComponentBase } from '../../framework/core/components/SlotComponentBase';
import { ISlotSceneProvider } from '../../framework/core/game/SlotSceneProvider';
import { MachineEnvironment } from '../../framework/core/MachineEnvironment';
import { ISpinStopFooter } from '../../framework/screen/footer/footerFacets';
import { settleDynamicIcons } from '../common/dynamicIcons';

/** Tells the bet by which the free spins are played. */
export class Slot916StartPopupController extends StartFreeSpinsPopupControllerBase<AverageBetSuperFreeSpinsPopup> {
  private readonly responses = inject(IResponseProvider);

  constructor(data: StartFreeSpinsPopupDto) {
    super(data, AverageBetSuperFreeSpinsPopup);
  }

  protected override customizePopup(popup: AverageBetSuperFreeSpinsPopup) {
    super.customizePopup(popup);
    popup.setAverageBet(this.responses.current.averageBet);
  }
}

/** Shows in the footer by which bet the next spin is played. */
export class Slot916AverageBetController implements IAverageBetController {
  private readonly responses = inject(IResponseProvider);
  private readonly environment = inject(MachineEnvironment);
  private readonly footer = inject(ISpinStopFooter);

  setAverageBet() {
    const { freeSpins, averageBet } = this.responses.current;
    this.footer.setTotalBet((freeSpins.count && averageBet) || this.environment.betManager.totalFeatureValue);
  }
}

export class Slot916MultiplierPanel extends CounterPanelControllerBase implements IMultiplierDisplayController {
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
export class Slot916IconSubstitution extends SlotComponentBase implements IIconSubstitutionController {
  private readonly transition = inject(DynamicIconsTransitionActionProvider);

  override initialize() {
    this.settle();
  }
  async substituteIconsAsync(token: CancellationToken) {
    const { framePulse } = this.machineEnvironment.game;
    await ActionExtensions.startActionAsync(framePulse, this.transition.getAction(), token);
    this.settle();
  }

  private settle() {
    settleDynamicIcons(this.machineEnvironment.reelEngine, this.currentResponse);
  }
}

/** Lights up the wilds that stay for the next free spin. */
export class Slot916StickyWildsLight implements IMovingIconsController {
  private readonly responses = inject(IResponseProvider);
  private readonly cells = new WildCellsController(inject(ISlotSceneProvider).slotScene);

  async prepareIconsForMovingAsync(token: CancellationToken) {
    const stuck = this.responses.current.stickyIndexes.map((position) => ({ position }));
    await this.cells.showAnimationsAsync(stuck, token);
  }
}

/** Tells below the reels of one feature after the other. */
export class Slot916InfoComponent extends SlotComponentBase {
  override initialize() {
    const panel = new FeatureInfoPanel(this.machineEnvironment.slotScene, 'feature_info');
    let isBonusNext = true;
    panel.showFreespinInfo();
    this.gameStateMachine.makeRequest.entering.add(() => {
      if (isBonusNext) panel.showBonusInfo(true);
      else panel.showFreespinInfo(true);
      isBonusNext = !isBonusNext;
    }, this);
  }
}
