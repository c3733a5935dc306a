import { IStageHolder } from '#app/stages/IStageHolder';
import { inject } from '#core/di/inject';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import { WalkingIconsViewBase } from '../../framework/components/featureItems/walkingIcons';
import { FreeSpinsStartPopupComponent } from '../../framework/components/popups/FreeSpinsStartPopupComponent';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';
import { SlotComponentBase } from '../../framework/core/components/SlotComponentBase';
import { ISlotSceneProvider } from '../../framework/core/game/SlotSceneProvider';
import { TaskIntervalAction } from '../../framework/core/states/actions';
import { GameStateMachineStates } from '../../framework/core/states/GameStateMachineStates';
import { StateMachineStateControllerBase } from '../../framework/core/states/stateControllers';
import type { IResponseModifier } from '../../framework/net/conversion/modifiers';
import { SpinResultFeatureTypes } from '../../framework/net/features/SpinResultFeatureTypes';
import { ILinesRenderer } from '../../framework/wins/lines/ILinesRenderer';
import { ClearLinesAction } from '../../framework/wins/lines/lineActions';
import { IProgressFacade } from '../common/spinProgress/SpinProgressFacade';
import { IWalkingIconsController } from '../common/walkingIcons/WalkingIconsController';
import { walkingWildNames } from './Slot261.scene';

/** The server tells the spin progress with paid spins only, and it must outlast the free spins. */
export class Slot261SpinResponseModifier implements IResponseModifier {
  modify({ features }: SpinResponse, previous?: SpinResponse) {
    const isProgress = ({ triggerType }: (typeof features)[number]) =>
      triggerType === SpinResultFeatureTypes.PROGRESS_BY_BET_FEATURE_NAME;
    if (!features.some(isProgress)) features.push(...(previous?.features.filter(isProgress) ?? []));
  }
}

/** The wilds leave on the left, and come back on the right. */
export class Slot261WalkingIconsView extends WalkingIconsViewBase {
  protected readonly leaveAnimationReelId = 0;

  constructor() {
    super(inject(ISlotSceneProvider).slotScene, walkingWildNames);
  }
}

/** At rest the cells show the wilds themselves, which can then take part in wins. */
export class Slot261WalkingIconsComponent extends SlotComponentBase {
  private readonly iconsController = inject(IWalkingIconsController);

  override initialize() {
    this.gameStateMachine.stop.paramedEntered.add(() => this.iconsController.removeIcons(), this);
  }
}

/** Clears the lines and brings the spin progress back, before the total is shown. */
export class Slot261EndOfFreeSpinsStateController extends StateMachineStateControllerBase {
  readonly stateName = GameStateMachineStates.END_OF_FREE_SPINS;
  private readonly lineRenderer = inject(ILinesRenderer);
  private readonly progressFacade = inject(IProgressFacade);
  private readonly stageHolder = inject(IStageHolder);
  private readonly popups = inject(FreeSpinsStartPopupComponent);

  getStateEnterAction() {
    const { stageCancellationToken } = this.stageHolder.currentStage;
    return new SeriesAction([
      new ClearLinesAction(this.lineRenderer),
      new TaskIntervalAction(() => this.progressFacade.updateStateAsync(), stageCancellationToken),
      new TaskIntervalAction((token) => this.popups.showEndAsync(token), stageCancellationToken),
    ]);
  }
}
