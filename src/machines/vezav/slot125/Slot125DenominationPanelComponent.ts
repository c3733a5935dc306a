import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import * as kit from '../../kit';
import { Slot125DenominationsPopupController } from './Slot125DenominationsPopup';
import { Slot125DenominationHelper, Slot125SlotConfig } from './Slot125SlotConfig';

/** One jackpot of the panel, with what it plays when the bet comes to play for it, and when it no longer does. */
export class DenominationPanelIcon extends kit.IconEffectEntry {
  readonly jackpot = new kit.ActiveDimmedAnimationPair();
  isActive = false;

  constructor(
    readonly bet: number,
    readonly symbol: ControlNode,
  ) {
    super();
  }
}

/** Lights the jackpots for which the bet plays. Free spins keep the jackpots of the bet that has won them. */
export class Slot125DenominationPanelComponent extends kit.ListenerSlotComponent implements kit.IRunnableSlotComponent {
  readonly handle = handles(
    this,
    on(kit.BetEventsBetChanged, this.run),
    on(kit.FreeSpinsRecoveryData, this.keepDenomination),
    on(kit.SoundEventsStartFreeSpinsClose, this.keepDenomination),
  );
  private readonly config = inject(Slot125SlotConfig);
  private readonly denominationHelper = inject(kit.IDenominationHelper);
  private readonly denominations = inject(Slot125DenominationHelper);
  private readonly popup = inject(Slot125DenominationsPopupController);
  private lastDenomination = this.denominationHelper.undefinedDenomination;
  private icons: readonly DenominationPanelIcon[] = [];
  private popupButton!: ButtonNode;

  /** The last jackpot is the mega one. */
  get isMegaJackpotActive() {
    return this.icons.at(-1)?.isActive ?? false;
  }

  override initialize() {
    const { game, slotScene } = this.machineEnvironment;
    const activators = new kit.Slot125ActionActivatorProvider(game.framePulse);
    this.icons = this.config.denominationBets.map((bet, index) => this.createIcon(bet, index, activators));
    this.popupButton = kit.requiredNode(slotScene, ButtonNode, 'btn_denominations');
    this.showPrices();
    for (const button of [this.popupButton, kit.requiredNode(slotScene, ButtonNode, 'btn_rocks')]) {
      button.clicked.add(this.openPopupAsync, this, 'Could not show the jackpot levels');
    }
  }

  override subscribe() {
    super.subscribe();
    this.machineEnvironment.footer.onBigButtonsEnableChanged.add(this.enablePopupButton, this);
    this.gameStateMachine.initGame.paramedEntering.add(this.initGameOnParamedEntering, this);
    this.gameStateMachine.endOfFreeSpins.exited.add(this.onFreeSpinsEnded, this);
  }

  override unsubscribe() {
    super.unsubscribe();
    for (const { actionActivator } of this.icons) actionActivator!.dispose();
  }

  run() {
    this.showPrices();
    this.updateIcons(this.bet);
  }

  updateIcons(bet: number, immediate = false) {
    const { lastDenomination } = this;
    const isKnown = lastDenomination !== this.denominationHelper.undefinedDenomination;
    let lit: DenominationPanelIcon | undefined;
    for (const [place, icon] of this.icons.entries()) {
      const isActive = place === 0 || (isKnown ? place <= lastDenomination : bet >= icon.bet);
      const hasChanged = this.turnIconToState(icon, isActive, immediate);
      if (place && isActive && hasChanged && !immediate) lit = icon;
    }
    lit?.sound?.stop();
    lit?.sound?.play();
  }

  /** Returns whether there was anything to do. */
  turnIconToState(icon: DenominationPanelIcon, isActive: boolean, immediate: boolean) {
    if (!immediate && icon.isActive === isActive) return false;
    icon.isActive = isActive;
    const activator = icon.actionActivator!;
    const animation = isActive ? 'activeAnimation' : 'dimmedAnimation';
    activator.stop();
    activator.action = new ParallelInterval([
      icon.symbol.postStateMachineEventAndWait(isActive ? 'treasure' : 'rock'),
      ...[icon.icon, icon.effect, icon.jackpot].map((part) => part[animation]!),
    ]);
    activator.start();
    return true;
  }

  private get bet() {
    return this.machineEnvironment.betManager.featureValue;
  }

  private createIcon(bet: number, index: number, activators: kit.Slot125ActionActivatorProvider) {
    const { slotScene, soundsScene } = this.machineEnvironment;
    const find = (part: string) => kit.requiredNode(slotScene, ControlNode, `${part}_${index}`);
    const animate = (part: string, active: string, dimmed: string) => {
      const node = find(part);
      return {
        activeAnimation: node.postStateMachineEventAndWait(active),
        dimmedAnimation: node.postStateMachineEventAndWait(dimmed),
      };
    };
    const icon = new DenominationPanelIcon(bet, find('denomination_symbol'));
    Object.assign(icon.icon, animate('denomination_icon', 'active', 'dimmed'));
    Object.assign(icon.effect, animate('denomination_effect', 'show', 'hide'));
    Object.assign(icon.jackpot, animate('jackpot', 'default', 'dimmed'));
    icon.sound = soundsScene.findById(`denomination_${index}`)?.extractSound();
    icon.actionActivator = activators.getActionActivator();
    return icon;
  }

  /** From which total bet on each jackpot is played for. */
  private showPrices() {
    const { slotScene, betManager } = this.machineEnvironment;
    for (const [index, { bet }] of this.icons.entries()) {
      kit.requiredNode(slotScene, TextRendererNode, `denomination_txt_${index}`).text =
        `Bet ${TypeExtensions.toCommaSeparatedString(bet * betManager.linesCount)}`;
    }
  }

  private enablePopupButton(isEnabled: boolean) {
    this.popupButton.disabled = !isEnabled;
  }

  private initGameOnParamedEntering() {
    this.lastDenomination = this.denominationHelper.getLastDenomination(this.startGameResponse);
    this.updateIcons(this.bet, true);
  }

  private keepDenomination() {
    this.lastDenomination = this.denominations.getDenomination(this.bet);
    this.run();
  }

  private onFreeSpinsEnded() {
    this.lastDenomination = this.denominationHelper.undefinedDenomination;
    this.run();
  }

  private async openPopupAsync() {
    const { eventAggregator, cancellationTokenSource, footer } = this.machineEnvironment;
    if (!footer.canSpin) return;
    eventAggregator.sendMessage(new kit.SlotEventsPopupIsOpened());
    try {
      await this.popup.showAsync(cancellationTokenSource.token);
    } finally {
      eventAggregator.sendMessage(new kit.SlotEventsPopupIsClosed());
    }
  }
}
