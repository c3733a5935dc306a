import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import * as kit from '../../kit';
import { framesScene } from './Slot253.scene';

export interface ICharacterView {
  show(): void;
  hide(): void;
}

export interface IReelCoverView {
  show(): AbstractAction;
  hide(): AbstractAction;
}

export interface IGemLightsView {
  showLight(index: number): void;
  hideLight(index: number): void;
  disableLights(): void;
}

export class Slot253CheetahView implements ICharacterView {
  private readonly node = kit.requiredNode(inject(kit.ISlotSceneProvider).slotScene, ControlNode, 'cheetah');
  private readonly response = inject(kit.IResponseProvider);

  show() {
    this.node.postStateMachineEvent(this.response.current.freeSpins.count > 0 ? 'single' : 'double');
  }

  hide() {
    this.node.postStateMachineEvent('default');
  }
}

export class ReelCoverView implements IReelCoverView {
  private readonly node = kit.requiredNode(inject(kit.ISlotSceneProvider).slotScene, ControlNode, 'reel_cover');

  show() {
    return this.node.postStateMachineEventAndWait('on');
  }

  hide() {
    return this.node.postStateMachineEventAndWait('off');
  }
}

export class GemLightsView implements IGemLightsView {
  private readonly gems = inject(kit.ISlotSceneProvider).slotScene.findAllByPattern('gem_{0}');

  showLight(index: number) {
    this.gems[index]?.postStateMachineEvent('anim');
  }

  hideLight(index: number) {
    this.gems[index]?.postStateMachineEvent('default');
  }

  disableLights() {
    for (const index of this.gems.keys()) this.hideLight(index);
  }
}

export class Slot253FreeSpinCounterPanelController extends kit.CounterPanelControllerBase {
  constructor() {
    super('freespin_panel', 'freespin_count');
  }
}

export class Slot253FramesControl extends ui(SceneUiControlBase, framesScene) {
  show(frame: number) {
    this.rootNode.postStateMachineEvent(`frame_${frame}`);
  }

  hide() {
    this.rootNode.postStateMachineEvent('default');
  }
}
