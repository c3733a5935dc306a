import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import * as kit from '../../kit';
import { Slot179FeatureConfig } from './Slot179Config';

/** The higher the bet, the better the chest, and the more gems come out of it. */
export class Slot179ChestsComponent extends kit.ListenerSlotComponent implements kit.IRunnableSlotComponent {
  readonly handle = handles(this, on(kit.BetEventsBetChanged, this.activateChestAccordingToBet));
  currentChestIndex = -1;
  private readonly config = inject(Slot179FeatureConfig);
  private button!: ButtonNode<'Up' | 'Dis'>;
  private areButtonsEnabled = true;

  override initialize() {
    this.button = kit.requiredNode(this.machineEnvironment.slotScene, ButtonNode, 'upgrade_btn') as typeof this.button;
    this.button.clicked.add(this.onUpgradeButtonClicked, this);
    this.activateChestAccordingToBet();
  }

  override subscribe() {
    super.subscribe();
    this.gameStateMachine.getState(kit.GameStateMachineStates.END_OF_FREE_SPINS).exited.add(this.run, this);
    this.machineEnvironment.footer.onBigButtonsEnableChanged.add(this.onButtonsEnableChanged, this);
  }

  override unsubscribe() {
    this.gameStateMachine.getState(kit.GameStateMachineStates.END_OF_FREE_SPINS).exited.remove(this.run, this);
    this.machineEnvironment.footer.onBigButtonsEnableChanged.remove(this.onButtonsEnableChanged, this);
    super.unsubscribe();
  }

  run() {
    this.updateButton();
  }

  activateChestAccordingToBet() {
    const { featureValue } = this.machineEnvironment.betManager;
    this.activateChest(
      Math.max(
        0,
        this.config.chests.findLastIndex(({ bet }) => bet <= featureValue),
      ),
    );
  }

  onUpgradeButtonClicked() {
    const { betManager, eventAggregator } = this.machineEnvironment;
    this.activateChest(Math.min(this.currentChestIndex + 1, this.config.chests.length - 1));
    betManager.setFeatureId(this.config.chests[this.currentChestIndex]!.betId);
    eventAggregator.sendMessage(new kit.BetEventsBetChanged(betManager.featureValue, betManager.totalFeatureValue));
  }

  private activateChest(index: number) {
    if (index !== this.currentChestIndex) {
      const { slotScene } = this.machineEnvironment;
      const isFirst = this.currentChestIndex < 0;
      this.currentChestIndex = index;
      kit.requiredNode(slotScene, ControlNode, 'chests').postStateMachineEvent(`chest_${index}`);
      kit.requiredNode(slotScene, TextRendererNode, 'chest_txt').text = index ? `${index + 1} gems each` : '1 gem each';
      if (!isFirst) kit.requiredNode(slotScene, ControlNode, 'upgrade_anim').postStateMachineEvent('show');
    }
    this.updateButton();
  }

  private onButtonsEnableChanged(areEnabled: boolean) {
    this.areButtonsEnabled = areEnabled;
    this.updateButton();
  }

  /** The next chest needs a bet that the player's level offers. */
  private updateButton() {
    const next = this.config.chests[this.currentChestIndex + 1];
    const isOffered = this.machineEnvironment.betManager.availableBets.some(({ id }) => id === next?.betId);
    const isEnabled = this.areButtonsEnabled && isOffered && !this.currentResponse.freeSpins.count;
    this.button.disabled = !isEnabled;
    this.button.postStateMachineEvent(isEnabled ? 'Up' : 'Dis');
  }
}
