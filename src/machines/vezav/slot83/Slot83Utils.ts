import { inject } from '#core/di/inject';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { RepeatInterval } from '#engine/scene/actions/repeatActions';
import * as kit from '../../kit';

export const CLONING_ICON = 15;
const cloningReel = 2;

/** What the pieces of a cloning know of each other. Each open machine has its own. */
export class Slot83Utils {
  isRunCloning = false;
  /** Waits until the cloning icon has twinkled. */
  readonly twinkAction = new kit.WaitUntilAction(() => false);
  /** The answer whose re-spin is still to come when the machine opens. */
  recoveryReSpin: kit.SpinResponse | undefined;

  static create() {
    return inject(Slot83Utils);
  }

  static isNeedRunCloning({ viewReels }: kit.SpinResponse) {
    return !!viewReels[cloningReel]?.includes(CLONING_ICON);
  }

  set twinkAnimationPlayed(isPlayed: boolean) {
    this.twinkAction.skip = !isPlayed;
  }

  setRecoveryReSpin(response: kit.SpinResponse) {
    this.recoveryReSpin = response;
  }

  resetRecoveryReSpin() {
    this.recoveryReSpin = undefined;
  }

  clear() {
    this.isRunCloning = false;
    this.twinkAction.skip = true;
  }
}

/** Prepares the animations of the cloning icon. */
export class Slot83IconModel extends kit.SymbolIconModel {
  constructor(...values: ConstructorParameters<typeof kit.SymbolIconModel>) {
    super(...values);
    const icon = this.icon(CLONING_ICON, true);
    const source = icon?.children[0];
    if (!(source instanceof ControlNode)) return;
    for (const state of ['twink', 'drop_0', 'drop_2', 'default', 'final_anim']) {
      Slot83IconModel.collectAnimation(source, icon!, state);
    }
    Slot83IconModel.collectAnimation(source, icon!, 'static_anim', true);
  }

  static collectAnimation(source: ControlNode, icon: ControlNode, state: string, isLooped = false) {
    const action = source.collectParallelAction(state);
    icon.actions.set(state, isLooped ? new RepeatInterval(action) : action);
  }
}

export class Slot83IconModelFactory extends kit.SceneIconModelFactory {
  protected override iconModel(names: kit.IconNamePattern) {
    const { superSymbols, resourceConvention } = this.slotParams;
    const sounds: ContainerNode = this.sceneProvider.soundScene;
    return new Slot83IconModel(this.icons, sounds, names, superSymbols, [resourceConvention.animationName]);
  }
}
