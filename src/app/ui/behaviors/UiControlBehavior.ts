import { inject } from '#core/di/inject';
import { AbstractButtonNode } from '#engine/nodes/AbstractButtonNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ISoundManager } from '../../services/ISoundManager';
import { SceneBehaviourBase } from './SceneBehaviourBase';

/** Plays the click sound for every button of a control. */
export class UiControlBehavior extends SceneBehaviourBase {
  private readonly sounds = inject.optional(ISoundManager);

  attachTo(node: ContainerNode) {
    if (!this.sounds) return;
    for (const button of [node, ...node.findByType(AbstractButtonNode)]) {
      if (button instanceof AbstractButtonNode) this.sounds.subscribe(button);
    }
  }
}
