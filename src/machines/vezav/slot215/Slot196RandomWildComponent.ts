import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';

/** An icon that lands turns wild, and widens until it covers its reel. */
export class Slot196RandomWildComponent extends kit.SubstituteWildComponentBase {
  private wildHolder!: ContainerNode;
  private expandedWild!: ControlNode;
  private activationSound: SoundPlayer | undefined;

  override initialize() {
    const { slotScene, soundsScene, reelEngine } = this.machineEnvironment;
    kit.settleDynamicIcons(reelEngine, this.currentResponse);
    this.wildHolder = kit.requiredNode(slotScene, ContainerNode, 'coins_random_wild_icon_holder');
    this.wildHolder.visible = false;
    this.expandedWild = kit.requiredNode(slotScene, ControlNode, 'expanded_wild');
    this.activationSound = soundsScene.findById('expanding_wild_sound')?.extractSound();
  }

  override subscribe() {
    super.subscribe();
    const { END_OF_FREE_SPINS } = kit.GameStateMachineStates;
    this.gameStateMachine.getState(END_OF_FREE_SPINS).exited.add(this.hideWildReel, this);
    this.gameStateMachine.idle.entered.add(this.hideWildReel, this);
    this.gameStateMachine.makeRequest.entering.add(this.hideWildReel, this);
  }

  override async run(token: CancellationToken) {
    const [landed] = this.getPositions();
    if (!landed) return;
    await super.run(token);
    await this.widenAsync(landed.reel, token);
  }

  protected getPositions() {
    return kit.ReelsMatrixTools.find(this.currentResponse.viewReels, [this.config.randomWildIconId]);
  }

  protected override getSubstituteAction(icon: kit.IconIndex) {
    const { reelEngine } = this.machineEnvironment;
    const { reel, line, drawableIndex } = icon;
    const { replaceToIconId, substituteRemoveDelay } = this.config;
    const substitute = () => {
      kit.centerOn(this.wildHolder, kit.StickyWildEntityManager.getIconMiddlePosition(reelEngine, icon));
      this.wildHolder.visible = true;
      kit.StickyWildEntityManager.substituteEntity(reelEngine, reel, line, drawableIndex, replaceToIconId);
      kit.StickyWildEntityManager.forceSetIconId(reelEngine, reel, line, replaceToIconId);
    };
    return new SequenceInterval([
      new FuncIntervalAction(substitute),
      new DelayAction(substituteRemoveDelay),
      new FuncIntervalAction(() => this.removeSubstitutedIcons()),
    ]);
  }

  /** The cells below the wild reel show wilds too, which take part in the wins when it has gone. */
  private async widenAsync(reel: number, token: CancellationToken) {
    const { reelEngine } = this.machineEnvironment;
    this.activationSound?.play();
    const middle = { x: reel, y: 1 };
    kit.centerOn(this.expandedWild, kit.StickyWildEntityManager.getIconMiddlePosition(reelEngine, middle));
    await this.expandedWild.postStateMachineEventAsync('anim', token);
    kit.settleDynamicIcons(reelEngine, this.currentResponse);
    this.wildHolder.visible = false;
    this.expandedWild.postStateMachineEvent('hide');
  }

  private hideWildReel() {
    this.wildHolder.visible = false;
    this.expandedWild.postStateMachineEvent('hide');
  }
}
