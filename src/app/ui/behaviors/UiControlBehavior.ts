import { inject } from '#core/di/inject';
import { AbstractButtonNode } from '#engine/nodes/AbstractButtonNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ISoundManager } from '../../services/ISoundManager';
import { SceneBehaviourBase } from './SceneBehaviourBase';

/** Lets every button of a control click. */
export class UiControlBehavior extends SceneBehaviourBase {
  private readonly sounds = inject.optional(ISoundManager);

  attachTo(node: ContainerNode) {
    if (!this.sounds) return;
    for (const button of [node, ...node.findByType(AbstractButtonNode)]) {
      if (button instanceof AbstractButtonNode) this.sounds.subscribe(button);
    }
  }
}
