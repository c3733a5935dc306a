import { ISlotStateListener } from '#app/stages/slot/ISlotStateListener';
import type { UiController } from '#app/ui/controllers/UiController';
import { ui } from '#app/ui/controls/ui';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { type CancellationToken, CancellationTokenSource, isCanceled } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { ISlotPopupManager } from '../../screen/popups/ISlotPopupManager';
import { ConditionConstants } from '../conditions/ConditionConstants';
import { IConditionProvider } from '../conditions/ConditionProvider';
import { DefaultPopupIds } from '../DefaultPopupIds';
import { FeaturePopup } from './FeaturePopup';
import { type PopupViewClass, UntypedPopupLayout } from './FeaturePopupLayout';
import { startSlotScene } from './Features.scene';
import { SlotEventsStartSlot, sendAndWaitAsync } from './popupMessages';
import type { IPopupOpener } from './PopupOpener';

/** Greets the player when the machine opens. */
export class StartSlotPopup extends ui(UntypedPopupLayout, startSlotScene) {
  playAsync(state: string = DefaultPopupIds.ANIM, token?: CancellationToken) {
    return this.showStateAsync(state, token);
  }

  /** Plays the state when the popup opens, and closes the popup after it. */
  playOnOpening(state?: string, token?: CancellationToken) {
    this.onOpened.add(() => this.playAsync(state, token).then(() => this.dismiss()), this);
  }
}

export class CommonStartSlotPopup extends StartSlotPopup {}

export class StartSlotPopupViewController extends FeaturePopup<StartSlotPopup> {
  constructor(view: PopupViewClass<StartSlotPopup> = StartSlotPopup) {
    super(view);
  }

  protected customizePopup(popup: StartSlotPopup) {
    popup.playOnOpening();
  }
}

export interface IStartSlotPopupController extends IPopupOpener {}
export const IStartSlotPopupController = service<IStartSlotPopupController>('IStartSlotPopupController');

/** Other popups may come first. A player who has begun to spin by then is not greeted any more. */
export class StartSlotPopupController implements IStartSlotPopupController {
  private readonly popupManager = inject(ISlotPopupManager);
  private readonly slotStates = inject(ISlotStateListener);

  constructor(private readonly controllerClass: new () => UiController<any> = StartSlotPopupViewController) {}

  async showPopupAsync(token: CancellationToken) {
    // The first spin may begin while the greeting still loads; once that is open, it holds the buttons.
    using greeting = CancellationTokenSource.createLinkedTokenSource(token);
    using _ = this.slotStates.stateAdded.add(() => greeting.cancel(), this);
    const order = {
      type: BlockingActionCommandType.MachineStartSlotPopup,
      source: BlockingActionSource.AsyncPopup,
      when: () => this.slotStates.isEmpty,
      token: greeting.token,
    };
    try {
      await this.popupManager.openPopupAsync(order, this.controllerClass);
    } catch (error) {
      if (token.isCancellationRequested || !isCanceled(error)) throw error;
    }
  }
}

export interface IStartSlotPopupValidator {
  isEnable(response: SpinResponse): boolean;
}
export const IStartSlotPopupValidator = service<IStartSlotPopupValidator>('IStartSlotPopupValidator');

/** A player who comes back into a feature is not greeted. */
export class StartSlotPopupValidator implements IStartSlotPopupValidator {
  isEnable({ freeSpins, reSpinCount, isBonus }: SpinResponse) {
    return !freeSpins.count && !reSpinCount && !isBonus;
  }
}

export class ConditionalStartSlotPopupValidator implements IStartSlotPopupValidator {
  private readonly condition = inject(IConditionProvider).getGenericCondition(ConditionConstants.SHOW_START_POPUP);

  isEnable(response: SpinResponse) {
    return this.condition.isSatisfied(response);
  }
}

/** Every machine has it loaded, so its list only has to name one of the two components. */
export class StartSlotPopupModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(StartSlotPopupValidator).as(IStartSlotPopupValidator);
    builder.registerType(StartSlotPopupController).as(IStartSlotPopupController);
  }
}

/** Queues the start popup when the machine has started. */
export class StartSlotPopupComponent extends SlotComponentBase {
  private readonly validator = inject(IStartSlotPopupValidator);
  private readonly popupController = inject(IStartSlotPopupController);

  slotStarted() {
    if (!this.validator.isEnable(this.currentResponse)) return;
    const { token } = this.machineEnvironment.cancellationTokenSource;
    runAndForget(this.showAsync(token), this, 'Could not show the start popup');
  }

  protected showAsync(token: CancellationToken) {
    return this.popupController.showPopupAsync(token);
  }
}

/** Asks the machine's listener for the start popup. */
export class StartPopupComponent extends StartSlotPopupComponent {
  constructor(private readonly animationName?: string) {
    super();
  }

  protected override async showAsync(token: CancellationToken) {
    await sendAndWaitAsync(this.machineEnvironment.eventAggregator, new SlotEventsStartSlot(this.animationName), token);
    this.afterShowPopup();
  }

  protected afterShowPopup() {}
}
