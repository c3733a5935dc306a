import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ControlNode } from '#engine/nodes/ControlNode';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { ISlotSceneProvider } from '../../core/game/SlotSceneProvider';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { FreeSpinsSceneSwitcher } from '../../wins/mystery/sceneSwitchers';

export interface ISceneSwitcher {
  switchToRegular(): void;
  switchToFreeSpins(): void;
  switchToReSpins(): void;
}
export const ISceneSwitcher = service<ISceneSwitcher>('ISceneSwitcher');

export class DefaultSceneSwitcher implements ISceneSwitcher {
  private readonly sceneProvider = inject(ISlotSceneProvider);

  switchToRegular() {
    this.post(GameStateMachineStates.REGULAR_SPIN);
  }

  switchToFreeSpins() {
    this.post(GameStateMachineStates.FREE_SPIN);
  }

  switchToReSpins() {}

  protected post(state: string) {
    this.sceneProvider.slotScene.findByIdAs(ControlNode, 'SceneSwitcher')?.postStateMachineEvent(state);
  }
}

/** Posts one state to a node of the scene when free spins begin or are resumed, and another when they end. */
export class BackgroundSwitchComponent extends SlotComponentBase {
  constructor(
    protected readonly backgroundId = 'background',
    protected readonly regularBackground = FreeSpinsSceneSwitcher.ORDINARY_SPINS_BG,
    protected readonly freeSpinBackground = FreeSpinsSceneSwitcher.FREE_SPINS_BG,
  ) {
    super();
  }

  override subscribe() {
    const { startFreeSpins, stopFreeSpins } = this.machineEnvironment.slotState;
    startFreeSpins.add(() => this.showFreeSpinBackground(), this);
    stopFreeSpins.add(() => this.showRegularBackground(), this);
  }

  showFreeSpinBackground() {
    this.post(this.freeSpinBackground);
  }

  showRegularBackground() {
    this.post(this.regularBackground);
  }

  protected post(state: string) {
    this.machineEnvironment.gameScene.findByIdAs(ControlNode, this.backgroundId)?.postStateMachineEvent(state);
  }
}

/** Each mode of free spins has a state of its own, such as "free_spins_1". */
export class FreeSpinsModeBackgroundComponent extends BackgroundSwitchComponent {
  override showFreeSpinBackground() {
    this.post(`${this.freeSpinBackground}${this.currentResponse.freeSpinModeId}`);
  }
}

/** Gives the common backdrop its look of re-spins while they run. */
export class ReSpinsBackgroundComponent extends BackgroundSwitchComponent {
  override subscribe() {
    const { BEGIN_RESPINS, RESPINS_RECOVERY, END_OF_RESPINS } = GameStateMachineStates;
    for (const id of [BEGIN_RESPINS, RESPINS_RECOVERY]) {
      this.gameStateMachine.getState(id).entered.add(() => this.showReSpins(), this);
    }
    this.gameStateMachine
      .getState(END_OF_RESPINS)
      .exited.add(() => (this.isFreeSpins ? this.showFreeSpinBackground() : this.showRegularBackground()), this);
  }

  /** Icons that fall into the place of others are no series for the player. */
  private showReSpins() {
    if (!this.currentResponse.isCollapsing) this.post('re_spins');
  }
}
