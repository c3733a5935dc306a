import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import { JackpotPopupComponent, Slot119Bootstrapper, Slot119Module } from '../slot119/machine';

/** The coins of the free spins have the first state, and the jackpots the next four. */
const puzzleStateId = 5;

export class PuzzleMachineJackpotPopupComponent extends JackpotPopupComponent {
  protected override get popupPath() {
    return kit.JackpotConstants.POPUP_PATH;
  }
}

/** Free spins that the player has left go on without their popup. */
export class PuzzleMachineFreeSpinsStartPopupComponent extends kit.FreeSpinsStartPopupComponent {
  protected override isStartFreeSpins(response: kit.SpinResponse, previous?: kit.SpinResponse) {
    return !!previous && super.isStartFreeSpins(response, previous);
  }
}

/** Leaves its place to the coins in free spins. */
export class PuzzleMachineFeatureView extends kit.PuzzleProgressFeatureView {
  private readonly conditions = inject(kit.IConditionProvider);
  private isShown = false;

  override initialize() {
    super.initialize();
    const { startFreeSpins, stopFreeSpins } = this.environment.slotState;
    for (const signal of [startFreeSpins, stopFreeSpins]) signal.add(this.refresh, this);
  }

  override showFeature() {
    super.showFeature();
    this.isShown = true;
    this.refresh();
  }

  override deinitialize() {
    this.isShown = false;
    super.deinitialize();
  }

  private refresh() {
    const isActive = this.conditions.getCondition(kit.ConditionConstants.IS_PUZZLE_PANEL_ACTIVE).isSatisfied();
    if (this.isShown) {
      kit
        .requiredNode(this.environment.gameScene, ControlNode, 'puzzle_panel')
        .postStateMachineEvent(isActive ? 'active' : 'hide');
    }
  }
}

export class PuzzleMachineModule extends Slot119Module {
  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.PuzzleProgressModule());
    builder.registerType(PuzzleMachineFeatureView).as(kit.PuzzleProgressFeatureView).as(kit.IProgressPanelView);
    builder.registerType(kit.PuzzlePanelConditionRegistrar).as(kit.IConditionRegistrar);
    builder.registerType(PuzzleMachineFreeSpinsStartPopupComponent).as(kit.FreeSpinsStartPopupComponent);
  }
}

export class PuzzleMachineBootstrapper extends Slot119Bootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .replaceComponent(JackpotPopupComponent, PuzzleMachineJackpotPopupComponent)
      .insertAfter(kit.PuzzleProgressPanelComponent, kit.InfoTooltipComponent, [puzzleStateId])
      .moveAfter(kit.WinMessageComponent, kit.FreeSpinsStartPopupComponent);
  }
}

export const machine: kit.Machine = { module: PuzzleMachineModule, bootstrapper: PuzzleMachineBootstrapper };
