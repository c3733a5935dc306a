import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { Slot167FeaturedScatterDetector } from './answers';
import { Slot167Constants } from './Slot167Constants';

const { POPCORN_FREE_SPINS } = Slot167Constants;

/** Plays an object of the slot scene as a popup. */
export abstract class SlotScenePopupComponent extends kit.SlotComponentBase {
  protected abstract readonly popupSceneObjectName: string;

  async showPopupAsync(token = this.machineEnvironment.cancellationTokenSource.token) {
    const popup = kit.requiredNode(this.machineEnvironment.slotScene, ControlNode, this.popupSceneObjectName);
    try {
      await popup.postStateMachineEventAsync('show', token);
    } finally {
      if (!popup.isDisposed) popup.postStateMachineEvent('hide');
    }
  }
}

export class Slot167PopcornComponent extends SlotScenePopupComponent {
  protected readonly popupSceneObjectName = 'popcorn';

  startAnimationAsync() {
    return this.showPopupAsync();
  }
}

/** The popcorn comes before the popup of the free spins that it has won. */
export class Slot167FreeSpinsStartPopupComponent extends kit.FreeSpinsStartPopupComponent {
  private readonly popcorn = inject(Slot167PopcornComponent);
  private readonly featuredScatter = new Slot167FeaturedScatterDetector(0);

  override async showStartAsync(token: CancellationToken) {
    const response = this.currentResponse;
    if (this.featuredScatter.isActive(response.viewReels, response)) await this.popcorn.startAnimationAsync();
    await super.showStartAsync(token);
  }
}

/** Makes what plays for the lines that a free spin has won. */
export interface ISlot167AnimationProvider {
  getLineAnimation(soundModel: kit.IReelsSoundModel, lineAction: AbstractAction): AbstractAction;
}
export const ISlot167AnimationProvider = service<ISlot167AnimationProvider>('ISlot167AnimationProvider');

/** Corn pops over the lines whose wins count twice. */
export class Slot167AnimationProvider implements ISlot167AnimationProvider {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly responses = inject(kit.IResponseProvider);

  getLineAnimation(_soundModel: kit.IReelsSoundModel, lineAction: AbstractAction) {
    const { winLines, freeSpinModeId } = this.responses.current;
    if (freeSpinModeId !== POPCORN_FREE_SPINS || !winLines.length) return lineAction;
    const popping = kit.requiredNode(this.environment.slotScene, ControlNode, 'popping');
    return new SeriesAction([new FuncIntervalAction(() => popping.postStateMachineEvent('pop'), false), lineAction]);
  }
}

export class Slot167SpinAnimationsComponent extends kit.FreeSpinsComponent {
  private readonly animationProvider = inject(ISlot167AnimationProvider);

  protected override buildFreeSpinLineAction(response: kit.SpinResponse, sounds: kit.IReelsSoundModel) {
    const { regularSpinSoundModel } = this.machineEnvironment;
    return this.animationProvider.getLineAnimation(
      regularSpinSoundModel,
      super.buildFreeSpinLineAction(response, sounds),
    );
  }
}
