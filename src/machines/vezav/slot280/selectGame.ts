import { ISlotIdStorage } from '#app/stages/slot/SlotIdStorage';
import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import * as kit from '../../kit';
import { Slot280ConditionConstants } from './conditions';
import { selectGameScene } from './Slot280.scene';
import { Slot280GameMode } from './Slot280Config';
import { Slot280SlotSwitcher } from './slotModes';

export class Slot280SelectGamePopup extends ui(PopupV3Layout<Slot280GameMode | undefined>, selectGameScene) {}

export class Slot280SelectGameViewController extends popup({ view: Slot280SelectGamePopup }) {
  private readonly switcher = inject(Slot280SlotSwitcher);

  protected override async onInitializeAsync() {
    const { view } = this;
    const { mixedBtn, largeBtn, closeBtn } = view.nodes;
    for (const [button, mode] of [
      [mixedBtn, Slot280GameMode.BaseGameMixedMode],
      [largeBtn, Slot280GameMode.BaseGameMode1],
    ] as const) {
      if (mode === this.switcher.baseGameMode) button.postStateMachineEvent('Dis');
      button.clicked.add(() => view.close(mode), view);
    }
    closeBtn.clicked.add(view.dismiss, view);
  }
}

/** What the server has taken as the base game. */
export class Slot280SelectGameResponse {
  mode = Slot280GameMode.BaseGameMixedMode as number;
}

/** Lets the player change the base game. */
export class Slot280SelectGameController {
  private readonly scenes = inject(kit.ISlotSceneProvider);
  private readonly popups = inject(kit.ISlotPopupManager);
  private readonly gameService = inject(kit.IGameService);
  private readonly slotId = inject(ISlotIdStorage).currentSlotId;
  private readonly switcher = inject(Slot280SlotSwitcher);

  get button() {
    return kit.requiredNode(this.scenes.slotScene, ButtonNode, 'btn_select_game');
  }

  setSelectGameButtonVisible(isVisible: boolean) {
    this.button.visible = isVisible;
  }

  async selectGameAsync(token: CancellationToken) {
    const order = { source: BlockingActionSource.UserClick, token };
    const chosen = await this.popups.openPopupAsync(order, Slot280SelectGameViewController);
    if (chosen === undefined) return;
    const { mode } = await this.gameService.collectItemAsync(
      Slot280SelectGameResponse,
      this.slotId,
      chosen,
      undefined,
      token,
    );
    this.switcher.activateBaseGame(mode);
  }
}

export class Slot280SelectGameComponent extends kit.SlotComponentBase {
  private readonly controller = inject(Slot280SelectGameController);
  private readonly footer = inject(kit.ISlotFooterComponent);

  override subscribe() {
    this.controller.button.clicked.add(this.selectAsync, this, 'Could not change the game');
    this.gameStateMachine.makeRequest.entering.add(() => this.controller.setSelectGameButtonVisible(false), this);
  }

  private async selectAsync() {
    const { eventAggregator, cancellationTokenSource, slotState } = this.machineEnvironment;
    if (!this.footer.canSpin || slotState.isAutospins) return;
    // No spin may begin before the server knows the choice.
    using _ = kit.lockForPopup(eventAggregator);
    try {
      await this.controller.selectGameAsync(cancellationTokenSource.token);
    } catch (error) {
      // The server may have changed the game all the same, so the machine has to be opened anew.
      if (!isCanceled(error)) eventAggregator.sendMessage(new kit.UnhandledSlotErrorEvent());
      throw error;
    }
  }
}

export class Slot280SelectGameWorker implements kit.IWorker {
  private readonly footer = inject(kit.ISpinStopFooter);
  private readonly selectGameController = inject(Slot280SelectGameController);
  private readonly isFirstTimeOpened;

  constructor(conditionProvider = inject(kit.IConditionProvider)) {
    this.isFirstTimeOpened = conditionProvider.getCondition(Slot280ConditionConstants.IS_FIRST_TIME_OPENED);
  }

  async doWorkAsync() {
    if (!this.isFirstTimeOpened.isSatisfied()) this.footer.toIdleSpin();
    this.selectGameController.setSelectGameButtonVisible(true);
  }
}
