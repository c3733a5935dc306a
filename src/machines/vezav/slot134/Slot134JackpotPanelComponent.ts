import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { NodeClass } from '#engine/nodes/ContainerNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { SoundNode } from '#engine/nodes/media/SoundNode';
import { ActionActivator } from '#engine/scene/actions/ActionActivator';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { IJackpotHelper } from '../../framework/components/jackpots/jackpotHelpers';
import {
  IJackpotPanelDataProvider,
  WonJackpotsProvider,
} from '../../framework/components/jackpots/JackpotPanelDataProvider';
import { Jackpot } from '../../framework/components/jackpots/jackpotRules';
import { IJackpotItemsPanel } from '../../framework/components/jackpots/panelItems';
import { requiredNode } from '../../framework/components/requiredNode';
import type { IRunnableSlotComponent } from '../../framework/core/components/ISlotComponent';
import { ListenerSlotComponent } from '../../framework/core/components/SlotComponentBase';
import {
  FreeSpinsEndMessage,
  FreeSpinsRecoveryData,
  FreeSpinsStartMessage,
} from '../../framework/core/messages/freeSpinsMessages';
import { BetEventsBetChanged } from '../../framework/screen/bets/betMessages';
import { CountingJackpotPanelItem } from '../common/countingJackpots';

/** The part of a pot that it has when it begins to count. */
const countedAtFirst = 0.98;

/** Keeps the jackpots counting, chimes when their icons land, and darkens them while they cannot be won. */
export class Slot134JackpotPanelComponent extends ListenerSlotComponent implements IRunnableSlotComponent {
  readonly handle = handles(
    this,
    on(BetEventsBetChanged, () => this.startJackpotPanelAnimations(true)),
    on(FreeSpinsStartMessage, this.showDarkness),
    on(FreeSpinsRecoveryData, this.showDarkness),
    on(FreeSpinsEndMessage, () => this.darkness.postStateMachineEvent('hide')),
  );
  private readonly jackpotHelper = inject(IJackpotHelper);
  private readonly pots = inject(IJackpotPanelDataProvider);
  private readonly wonJackpots = inject(WonJackpotsProvider);
  private readonly panel = inject(IJackpotItemsPanel);
  private readonly activator = new ActionActivator(this.machineEnvironment.game.framePulse);
  private anticipationSounds: (SoundPlayer | undefined)[] = [];
  private items: readonly CountingJackpotPanelItem[] = [];
  private darkness!: ControlNode;

  override initialize() {
    this.initJackpotItems(this.machineEnvironment.slotScene);
    this.loadAnticipationSounds(SoundNode, 'jackpot');
    this.startJackpotPanelAnimations(true);
  }
  override subscribe() {
    super.subscribe();
    this.machineEnvironment.reelEngine.reelStoped.add(this.chime, this);
    // A won pot stands at its amount when its popup tells it.
    this.gameStateMachine.stop.paramedEntered.add((response) => {
      if (this.wonJackpots.getWonJackpots(response).length) this.activator.end();
    }, this);
  }
  override dispose() {
    this.activator.dispose();
    this.panel.dispose();
    super.dispose();
  }

  run() {
    this.startJackpotPanelAnimations();
  }

  loadAnticipationSounds(nodeType: NodeClass<AbstractNode>, key: string) {
    const { soundsScene, slotParams } = this.machineEnvironment;
    this.anticipationSounds = Array.from({ length: slotParams.reelCount }, (_, reel) =>
      soundsScene
        .findByIdAs(ContainerNode, `anticipationSound_${key}_${reel}`)
        ?.findByType(nodeType)[0]
        ?.extractSound(),
    );
  }
  initJackpotItems(scene: ContainerNode) {
    const holder = requiredNode(scene, ControlNode, Jackpot.JACKPOT_HOLDER);
    this.darkness = requiredNode(scene, ControlNode, 'jackpot_darkness');
    this.items = Array.from(
      { length: this.jackpotHelper.jackpotsCount },
      (_, id) => new CountingJackpotPanelItem(id, requiredNode(holder, ControlNode, `jackpot_${id}`), Math.round),
    );
    for (const item of this.items) this.panel.addItem(item);
  }
  /** With `isNew` the pots do not go on from what they have shown, since the bet is another one. */
  startJackpotPanelAnimations(isNew = false) {
    this.activator.stop();
    this.pots.update();
    for (const item of this.items) {
      item.curValue = this.pots.items[item.jackpotId]!.winAmount;
      // A pot that was won starts anew, too.
      if (isNew || item.curValue < item.prevValue) item.prevValue = countedAtFirst * item.curValue;
    }
    this.activator.action = new ParallelInterval(this.items.map((item) => item.createCountingAnimation()));
    this.activator.start();
  }

  private showDarkness({ freeSpinModeId }: { freeSpinModeId: number }) {
    this.darkness.postStateMachineEvent(this.jackpotHelper.isJackpotActive(freeSpinModeId) ? 'hide' : 'show');
  }
  private chime(reel: number) {
    const { freeSpinModeId, viewReels } = this.currentResponse;
    const { jackpotHelper } = this;
    if (jackpotHelper.isJackpotActive(freeSpinModeId) && jackpotHelper.isJackpotIconOnReel(viewReels, reel))
      this.anticipationSounds[reel]?.play();
  }
}
