import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ContainerNode, type NodeClass } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { SoundNode } from '#engine/nodes/media/SoundNode';
import * as kit from '../../kit';

/** Keeps the jackpots counting, chimes when their icons land, and darkens them while they cannot be won. */
export class Slot134JackpotPanelComponent extends kit.JackpotPanelComponent {
  override readonly handle = handles(
    this,
    on(kit.FreeSpinsStartMessage, this.showDarkness),
    on(kit.FreeSpinsRecoveryData, this.showDarkness),
    on(kit.FreeSpinsEndMessage, () => this.darkness.postStateMachineEvent('hide')),
  );
  private anticipationSounds: (SoundPlayer | undefined)[] = [];
  private holder!: ControlNode;
  private darkness!: ControlNode;

  constructor(private readonly jackpotHelper = inject(kit.IJackpotHelper)) {
    super([...Array(jackpotHelper.jackpotsCount).keys()]);
  }

  override initialize() {
    this.loadAnticipationSounds(SoundNode, 'jackpot');
    this.initJackpotItems(this.machineEnvironment.slotScene);
  }

  override subscribe() {
    super.subscribe();
    this.machineEnvironment.reelEngine.reelStoped.add(this.chime, this);
  }

  override run() {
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
    this.holder = kit.requiredNode(scene, ControlNode, kit.Jackpot.JACKPOT_HOLDER);
    this.darkness = kit.requiredNode(scene, ControlNode, 'jackpot_darkness');
    super.initialize();
  }

  /** With `isNew` the pots do not go on from what they have shown. */
  startJackpotPanelAnimations(isNew = false) {
    this.startJackpotsAnimations(!isNew);
  }

  /** The pots are multiples of the bet, which the panel's data provider knows. */
  protected override getProgressiveStates() {
    return [];
  }

  protected override findView(id: number) {
    return kit.requiredNode(this.holder, ControlNode, `jackpot_${id}`);
  }

  protected override createItem(id: number, view: ControlNode) {
    return new kit.CountingJackpotPanelItem(id, view, Math.round);
  }

  private showDarkness({ freeSpinModeId }: { freeSpinModeId: number }) {
    this.darkness.postStateMachineEvent(this.jackpotHelper.isJackpotActive(freeSpinModeId) ? 'hide' : 'show');
  }

  private chime(reel: number) {
    const { freeSpinModeId, viewReels } = this.currentResponse;
    const { jackpotHelper } = this;
    if (jackpotHelper.isJackpotActive(freeSpinModeId) && jackpotHelper.isJackpotIconOnReel(viewReels, reel)) {
      this.anticipationSounds[reel]?.play();
    }
  }
}
