import { ControlNode } from '#engine/nodes/ControlNode';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';

/** Tells the background of the machine when free spins begin and end. A scene without such states stays as it is. */
export class FreeSpinsSceneSwitcher extends SlotComponentBase {
  static readonly FREE_SPINS_BG = 'free_spins';
  static readonly ORDINARY_SPINS_BG = 'ordinary_spins';

  protected get scene() {
    return this.machineEnvironment.gameScene;
  }

  override subscribe() {
    const { startFreeSpins, stopFreeSpins } = this.machineEnvironment.slotState;
    startFreeSpins.add(() => this.showFreeSpinsBg(), this);
    stopFreeSpins.add(() => this.hideFreeSpinsBg(), this);
  }

  showFreeSpinsBg() {
    this.scene.findByIdAs(ControlNode, 'background')?.postStateMachineEvent(FreeSpinsSceneSwitcher.FREE_SPINS_BG);
  }

  hideFreeSpinsBg() {
    this.scene.findByIdAs(ControlNode, 'background')?.postStateMachineEvent(FreeSpinsSceneSwitcher.ORDINARY_SPINS_BG);
  }
}

/** The separators between the reels change their look with the background. */
export class SeparatorsSceneSwitcher extends FreeSpinsSceneSwitcher {
  private separators: ControlNode | undefined;

  override initialize() {
    super.initialize();
    this.separators = this.scene.findByIdAs(ControlNode, 'separators');
  }

  override showFreeSpinsBg() {
    super.showFreeSpinsBg();
    this.separators?.postStateMachineEvent(FreeSpinsSceneSwitcher.FREE_SPINS_BG);
  }

  override hideFreeSpinsBg() {
    super.hideFreeSpinsBg();
    this.separators?.postStateMachineEvent(FreeSpinsSceneSwitcher.ORDINARY_SPINS_BG);
  }
}
