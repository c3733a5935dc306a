import { ui } from '#app/ui/controls/ui';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { LastBetWorker } from './bets';
import * as gifts from './gifts';
import { ProgressHideWorker, ProgressResetWorker, ProgressShowWorker } from './progress';
import { slot277FreeSpinsScene, slot277Scene } from './Slot277.scene';
import {
  Slot277ConditionConstants as Keys,
  Slot277FreeSpinsModeConfig,
  Slot277SuperFreeSpinsConfig,
} from './Slot277Config';
import * as panel from './topPanel';
import { TopPanelJackpotWinView } from './topPanel';
import { Slot277FreeSpinWinLinesWorker, Slot277ProgressUpdateWorker } from './workers';

const { STOP, FREE_SPIN } = kit.GameStateMachineStates;

/** The names under which the steps of the free spins are registered. */
export const FreeSpinsSteps = {
  _winLineOnFreeSpinsWorker: '_winLineOnFreeSpinsWorker',
  _beginFreeSpinsStateWorker: '_beginFreeSpinsStateWorker',
  _resetFreeSpinsStateWorker: '_resetFreeSpinsStateWorker',
  _updateFreeSpinsStateWorker: '_updateFreeSpinsStateWorker',
  _freeSpinsRecoveryStateWorker: '_freeSpinsRecoveryStateWorker',
  _endFreeSpinsPopupSuper: '_endFreeSpinsPopupSuper',
  _endFreeSpinsPopupRegular: '_endFreeSpinsPopupRegular',
  _boxesStateWorker: '_boxesStateWorker',
  _wildsStateWorker: '_wildsStateWorker',
  _spinsStateWorker: '_spinsStateWorker',
  _winsStateWorker: '_winsStateWorker',
  _freeSpinsBoxesLineActionFactory: '_freeSpinsBoxesLineActionFactory',
  _freeSpinsLineActionFactory: '_freeSpinsLineActionFactory',
} as const;
const Steps = FreeSpinsSteps;

// The sign over the reels

export class WildsAddedAnimationWorker implements kit.IWorker {
  private readonly slotSceneProvider = inject(kit.ISlotSceneProvider);
  private foundNode: ControlNode | undefined;

  async doWorkAsync(token: CancellationToken) {
    this.foundNode ??= kit.requiredNode(this.slotSceneProvider.slotScene, ControlNode, 'wilds_added_states');
    await this.foundNode.postStateMachineEventAsync('anim', token);
  }
}
export class Slot277WildsAddedWorker extends kit.onCondition(Keys.IS_WILDS_ADDED, WildsAddedAnimationWorker) {}

/** Turns the icons that magic has touched into wilds. */
export class AddedWildsWorker extends kit.ActionProviderWorker {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly responses = inject(kit.IResponseProvider);

  constructor() {
    super(inject(kit.DynamicIconsTransitionActionProvider));
  }

  override async doWorkAsync(token: CancellationToken) {
    await super.doWorkAsync(token);
    kit.settleDynamicIcons(this.environment.reelEngine, this.responses.current);
  }
}

// The lines

/** Shows the boxes that pay after the lines. */
export class BoxesLineActionProvider extends kit.WinLineActionProvider {
  constructor() {
    super(kit.WinLineActionType.FreeSpin, kit.ReelSoundModelType.FREE_SPINS);
  }

  protected override createAction(win: kit.EngineWin) {
    const lines = win.winLines.filter(({ lineIndex }) => lineIndex > 0);
    const boxes = win.winLines.filter(({ lineIndex }) => !lineIndex);
    if (!lines.length || !boxes.length) return super.createAction(win);
    return new SequenceInterval([lines, boxes].map((winLines) => super.createAction({ ...win, winLines })));
  }
}
export class Slot277FreeSpinLineActionProvider implements kit.IWinLineActionProvider {
  readonly actionType = kit.WinLineActionType.FreeSpin;
  private readonly boxes = inject(kit.ISlotActionProvider, Steps._freeSpinsBoxesLineActionFactory);
  private readonly lines = inject(kit.ISlotActionProvider, Steps._freeSpinsLineActionFactory);
  private readonly hasBoxes = inject(kit.IConditionProvider).getCondition(Keys.HAS_BOXES);

  getAction() {
    return (this.hasBoxes.isSatisfied() ? this.boxes : this.lines).getAction();
  }
}

// The popups at both ends

export class Slot277FreeSpinsPopup extends ui(kit.FreeSpinsPopupView, slot277FreeSpinsScene) {}
export class Slot277SuperFreeSpinsPopup extends ui(kit.FreeSpinsPopupView, slot277FreeSpinsScene) {
  override getStateIdByMode() {
    return 'win_super';
  }
}

export class Slot277FreeSpinsStartListener extends kit.FreeSpinsStartPopupListener {
  private readonly superMode = inject(Slot277SuperFreeSpinsConfig);

  constructor() {
    super(Slot277FreeSpinsPopup);
  }

  protected override initializePopup(popup: kit.FreeSpinsPopupView, message: kit.FreeSpinsStartMessage) {
    super.initializePopup(popup, message);
    const isSuper = message.freeSpinModeId === this.superMode.superFreeSpinModeId;
    if (isSuper && !message.currentFreeSpins) popup.showCustomState('freespins_super_add');
  }
}
export class Slot277ListenersBuilder extends kit.PaytableListenersBuilder {
  override buildStartFreeSpinListener() {
    this.add(Slot277FreeSpinsStartListener);
  }
}

/** The answer that ends a series may belong to none already. The one before it tells what was won. */
export class Slot277FreeSpinsEndPopupDataProvider extends kit.FreeSpinsEndPopupDataProvider {
  private readonly modes = inject(Slot277FreeSpinsModeConfig);

  override getPopupData() {
    const { current, previous } = this.responseProvider;
    const isOver = current.freeSpinModeId === this.modes.defaultFreeSpinModeId;
    const { freeSpinsAmount, totalFreeSpins, freeSpinModeId } = (isOver && previous) || current;
    return new kit.FreeSpinsEndPopupData(freeSpinsAmount, totalFreeSpins, freeSpinModeId);
  }
}
const endPopup = (view: typeof Slot277FreeSpinsPopup) =>
  class implements kit.IWorker {
    readonly opener = inject.factory(kit.FreeSpinsEndPopupController)(
      class extends kit.FreeSpinsEndPopupControllerBase {
        constructor(data: kit.FreeSpinsEndPopupData) {
          super(data, view);
        }
      },
    );

    async doWorkAsync(token: CancellationToken) {
      await this.opener.showPopupAsync(token);
    }
  };

// The steps

export class PotsView {
  readonly view = new TopPanelJackpotWinView(kit.slotNodes(slot277Scene).jackpot_panel);
}
class PotsShowWorker extends kit.workerOn(PotsView, ({ view }) => view.setState('show')) {}
class PotsHideWorker extends kit.workerOn(PotsView, ({ view }) => view.setState('hide')) {}

/** Lets magic clear the reels of the icons that have opened the free spins. */
export class FreshReelsWorker implements kit.IWorker {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly iconsSwitcher = inject(kit.Slot273IconsSwitcher);
  private readonly randomizer = inject(kit.Slot277ReelSetRangeRandomizer);

  async doWorkAsync() {
    const { reelCount, lineCount } = this.environment.slotParams;
    this.iconsSwitcher.switchIcons(this.randomizer.randomReelSet(lineCount, reelCount, regularIcons));
  }
}
/** The ids of the icons that pay on lines. */
export const regularIcons = { min: 3, max: 10 };

const panelValues = [
  panel.TopPanelFreeSpinsCounterWorker,
  panel.FreeSpinsMultiplierWorker,
  panel.TopPanelBetValueWorker,
  panel.TopPanelWildsCounterWorker,
];
const showPanel = [PotsHideWorker, ProgressHideWorker, panel.TopPanelShowWorker, kit.AverageBetWorker];

export class Slot277FreeSpinsModule extends Module {
  load(builder: ContainerBuilder) {
    const step = (name: keyof typeof Steps, ...workers: kit.WorkerReference[]) =>
      builder.registerType(kit.inSequence(...workers)).as(kit.IWorker, name);
    step(Steps._winLineOnFreeSpinsWorker, Slot277FreeSpinWinLinesWorker);
    step(
      Steps._beginFreeSpinsStateWorker,
      FreshReelsWorker,
      panel.TopPanelWinResetWorker,
      ...panelValues,
      ...showPanel,
    );
    step(
      Steps._resetFreeSpinsStateWorker,
      panel.TopPanelHideWorker,
      PotsShowWorker,
      ProgressShowWorker,
      ProgressResetWorker,
      kit.FooterTotalBetWorker,
      LastBetWorker,
    );
    step(
      Steps._updateFreeSpinsStateWorker,
      Slot277WildsAddedWorker,
      AddedWildsWorker,
      panel.TopPanelLastWinWorker,
      ...panelValues,
    );
    // Only a series that has won something counts its last spin as played.
    const remaining = kit.onCondition(
      Keys.HAS_WON,
      panel.TopPanelRemainingSpinsWorker,
      panel.TopPanelFreeSpinsCounterWorker,
    );
    step(Steps._freeSpinsRecoveryStateWorker, ...panelValues, remaining, panel.TopPanelPrizeWorker, ...showPanel);
    step(Steps._endFreeSpinsPopupSuper, endPopup(Slot277SuperFreeSpinsPopup));
    step(Steps._endFreeSpinsPopupRegular, endPopup(Slot277FreeSpinsPopup));
    step(Steps._boxesStateWorker, gifts.Slot277ScatterPopupWorker1);
    step(Steps._wildsStateWorker, gifts.Slot277ScatterPopupWorker2, WildsAddedAnimationWorker);
    step(Steps._spinsStateWorker, gifts.Slot277ScatterPopupWorker3);
    step(Steps._winsStateWorker, gifts.Slot277ScatterPopupWorker4);
    builder.registerType(BoxesLineActionProvider).as(kit.ISlotActionProvider, Steps._freeSpinsBoxesLineActionFactory);
    builder
      .registerType(kit.WinLineActionProvider, kit.WinLineActionType.FreeSpin, kit.ReelSoundModelType.FREE_SPINS)
      .as(kit.ISlotActionProvider, Steps._freeSpinsLineActionFactory);
    builder.registerType(Slot277FreeSpinLineActionProvider).as(kit.IWinLineActionProvider);
    builder.registerType(kit.Slot273IconsSwitcher);
    builder.registerType(kit.Slot277ReelSetRangeRandomizer);
    builder.registerType(Slot277FreeSpinsEndPopupDataProvider).as(kit.IFreeSpinsEndPopupDataProvider);
    builder.register(kit.ITransitionController, (scope) => {
      const way = kit.TransitionIndex.create(STOP, FREE_SPIN, kit.StopToFreeSpin);
      return new kit.WorkerTransitionController(scope.resolve(kit.IWorker, Steps._winLineOnFreeSpinsWorker), way);
    });
  }
}

/** Lights the star of the series, and lets the player find its gift. */
export class GiftWorker extends kit.inSequence(
  Slot277ProgressUpdateWorker,
  kit.onCondition(Keys.HAS_BOXES, Steps._boxesStateWorker),
  kit.onCondition(Keys.HAS_WILDS, Steps._wildsStateWorker),
  kit.onCondition(Keys.HAS_SPINS, Steps._spinsStateWorker),
  kit.onCondition(Keys.HAS_WINS, Steps._winsStateWorker),
) {}

/** Announces free spins behind their gift. The machine has end popups of its own. */
export class Slot277FreeSpinsPopupComponent extends kit.FreeSpinsStartPopupComponent {
  private readonly gift = inject(GiftWorker);

  override initialize() {
    super.initialize();
    this.gameStateMachine.endOfFreeSpins.enterAction = undefined;
  }

  override async showStartAsync(token: CancellationToken) {
    // Free spins that are won in the middle of a series only make it longer.
    if (this.currentResponse.freeSpins.count && !this.currentResponse.currentFreeSpins) {
      await this.gift.doWorkAsync(token);
    }
    await super.showStartAsync(token);
  }
}
