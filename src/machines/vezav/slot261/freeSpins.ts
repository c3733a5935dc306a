import { IStageHolder } from '#app/stages/IStageHolder';
import { inject } from '#core/di/inject';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { walkingWildNames } from './Slot261.scene';

export class Slot261SpinResponseModifier extends kit.SpinProgressModifier {}

/** The wilds leave on the left, and come back on the right. */
export class Slot261WalkingIconsView extends kit.WalkingIconsViewBase {
  protected readonly leaveAnimationReelId = 0;

  constructor() {
    super(inject(kit.ISlotSceneProvider).slotScene, walkingWildNames);
  }
}

/** At rest the cells show the wilds themselves, which can then take part in wins. */
export class Slot261WalkingIconsComponent extends kit.SlotComponentBase {
  private readonly iconsController = inject(kit.IWalkingIconsController);

  override initialize() {
    this.gameStateMachine.stop.paramedEntered.add(() => this.iconsController.removeIcons(), this);
  }
}

/** Clears the lines and brings the spin progress back, before the total is shown. */
export class Slot261EndOfFreeSpinsStateController extends kit.StateMachineStateControllerBase {
  readonly stateName = kit.GameStateMachineStates.END_OF_FREE_SPINS;
  private readonly lineRenderer = inject(kit.ILinesRenderer);
  private readonly progressFacade = inject(kit.IProgressFacade);
  private readonly stageHolder = inject(IStageHolder);
  private readonly popups = inject(kit.FreeSpinsStartPopupComponent);

  getStateEnterAction() {
    const { stageCancellationToken } = this.stageHolder.currentStage;
    return new SeriesAction([
      new kit.ClearLinesAction(this.lineRenderer),
      new kit.TaskIntervalAction(() => this.progressFacade.updateStateAsync(), stageCancellationToken),
      new kit.TaskIntervalAction((token) => this.popups.showEndAsync(token), stageCancellationToken),
    ]);
  }
}
