import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import { slot309FreeSpinsScene } from './Slot309.scene';
import { Slot309DigitAnimationConfig, Slot309IconRangeConfig, Slot309SuperFreeSpinsConfig } from './Slot309Config';
import { Slot309RestoreWalkingIconsController } from './walkingWilds';

/** Says whether the machine has opened in the middle of super free spins. */
export class Slot309SuperFreeSpinsRestoreTracker {
  isRestored = false;
}

export class LinesAverageBetDataProvider implements kit.IAverageBetDataProvider {
  private readonly responseProvider = inject(kit.IResponseProvider);

  getAverageBet() {
    return kit.SpinResponseTools.getTotalAverageBet(this.responseProvider.current);
  }
}

export class SuperFreeSpinsCounterObjectProvider implements kit.IFreeSpinsCounterObjectProvider {
  private readonly slotSceneProvider = inject(kit.ISlotSceneProvider);
  private readonly isSuper = inject(kit.IConditionProvider).getCondition(kit.IS_SUPER_FREE_SPINS_MODE);

  getCounterObject() {
    const id = this.isSuper.isSatisfied() ? 'fs_count' : 'default_fs_count';
    return kit.requiredNode(this.slotSceneProvider.slotScene, ControlNode, id);
  }
}

/** Gives the resting reels the icons of super free spins. */
export class Slot309ReelsService {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly iconsSwitcher = inject(kit.Slot273IconsSwitcher);
  private readonly randomizer = inject(kit.Slot277ReelSetRangeRandomizer);
  private readonly config = inject(Slot309IconRangeConfig);

  showSuperIcons() {
    const { engineIndexes, startIconIndex: min, lastIconIndex } = this.config;
    const { reelCount, lineCount } = this.environment.slotParams;
    for (const index of engineIndexes) {
      this.iconsSwitcher.switchIcons(
        this.randomizer.randomReelSet(lineCount, reelCount, { min, max: lastIconIndex + 1 }),
        index,
      );
    }
  }
}

/** Counts the free spins in the scene, and shows the bet by which super free spins are played. */
export class Slot309FreeSpinsComponent extends kit.SlotComponentBase {
  private readonly counter = inject(kit.Slot286FreeSpinsCounterController);
  private readonly averageBet = inject(LinesAverageBetDataProvider);
  private readonly betCorrector = inject(kit.AverageBetCorrector);
  private readonly reels = inject(Slot309ReelsService);
  private readonly tracker = inject(Slot309SuperFreeSpinsRestoreTracker);
  private readonly wilds = inject(Slot309RestoreWalkingIconsController);
  private readonly isSuper = inject(kit.IConditionProvider).getCondition(kit.IS_SUPER_FREE_SPINS_MODE);
  private readonly digits = inject(Slot309DigitAnimationConfig);

  override initialize() {
    const { winCounter } = this.machineEnvironment.footer;
    winCounter.countingTime = this.digits.digitAnimationDuration || winCounter.countingTime;
  }

  override subscribe() {
    const { startFreeSpins, stopFreeSpins } = this.machineEnvironment.slotState;
    startFreeSpins.add(this.begin, this);
    stopFreeSpins.add(this.end, this);
    const { makeRequest, stop } = this.gameStateMachine;
    const updateCounter = () => this.isFreeSpins && this.counter.updateCurrentFreeSpins();
    makeRequest.entering.add(updateCounter, this);
    stop.paramedEntered.add(updateCounter, this);
    this.gameStateMachine.getState(kit.GameStateMachineStates.FREE_SPIN_RECOVERY).entering.add(() => {
      this.tracker.isRestored = this.isSuper.isSatisfied();
      // After the last free spin they walk no further, and the reels show them.
      if (this.currentResponse.freeSpins.count) this.wilds.restore();
    }, this);
  }

  private begin() {
    this.counter.setStartFreeSpins();
    this.counter.setShowState();
    if (!this.isSuper.isSatisfied()) return;
    const bet = this.averageBet.getAverageBet();
    if (bet) this.machineEnvironment.footer.setTotalBet(bet);
    if (this.currentResponse.freeSpins.count && !this.tracker.isRestored) this.reels.showSuperIcons();
    this.tracker.isRestored = false;
  }

  private end() {
    for (const id of ['fs_count', 'default_fs_count']) {
      kit.requiredNode(this.machineEnvironment.slotScene, ControlNode, id).postStateMachineEvent('default');
    }
    this.betCorrector.resetTotalBet();
  }
}

// Which reels are anticipated

export class SuperFreeSpinsAnticipationConfigSwitch {
  private readonly isSuper = inject(kit.IConditionProvider).getCondition(kit.IS_SUPER_FREE_SPINS_MODE);

  constructor(
    private readonly anticipationCalculatorConfig: kit.IconLimitConfig,
    private readonly superAnticipationCalculatorConfig: kit.IconLimitConfig,
  ) {}

  get isInSuperFreeSpinsMode() {
    return this.isSuper.isSatisfied();
  }

  get getConfig() {
    return this.isInSuperFreeSpinsMode ? this.superAnticipationCalculatorConfig : this.anticipationCalculatorConfig;
  }
}

/** Counts by the configuration of the current mode. */
export class ModeAnticipatorCalculator implements kit.IAnticipatorCalculator {
  constructor(private readonly configs: SuperFreeSpinsAnticipationConfigSwitch) {}

  calculate(iconIds: readonly number[], reels: kit.ReelIcons) {
    return new kit.IconLimitAnticipatorCalculator(this.configs.getConfig).calculate(iconIds, reels);
  }
}

export class SuperFreeSpinsAnticipatorSwitch implements kit.IAnticipatorCalculator {
  private readonly isSuper = inject(kit.IConditionProvider).getCondition(kit.IS_SUPER_FREE_SPINS_MODE);

  constructor(
    private readonly defaultAnticipatorCalculator: kit.IAnticipatorCalculator,
    private readonly additionalAnticipatorCalculator: kit.IAnticipatorCalculator,
  ) {}

  get isInSuperFreeSpinsMode() {
    return this.isSuper.isSatisfied();
  }

  get getAnticipatorCalculator() {
    return this.isInSuperFreeSpinsMode ? this.additionalAnticipatorCalculator : this.defaultAnticipatorCalculator;
  }

  calculate(iconIds: readonly number[], reels: kit.ReelIcons) {
    return this.getAnticipatorCalculator.calculate(iconIds, reels);
  }
}

// The popups

export class Slot309StartFreeSpinsPopup extends ui(kit.FreeSpinsPopupView, slot309FreeSpinsScene) {}

export class Slot309StartFreeSpinsPopupController extends kit.StartFreeSpinsPopupControllerBase<Slot309StartFreeSpinsPopup> {
  private readonly superModeId = inject(Slot309SuperFreeSpinsConfig).superFreeSpinsModeId;

  constructor(data: kit.StartFreeSpinsPopupDto) {
    super(data, Slot309StartFreeSpinsPopup);
  }

  protected override setPopupShowState() {
    if (this.startFreeSpinDto.freeSpinModeId === this.superModeId) this.view.showCustomState('freespins_super_add');
    else this.view.showDefaultState();
  }
}
