import { ValueRecord } from '#core/records/ValueRecord';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ComponentOption } from './ComponentOption';

/** A scene in the component manager, with its own copy of the option that it was added with. */
export class ComponentEntry extends ValueRecord {
  scene: AbstractNode | undefined = undefined;
  option = new ComponentOption();

  static create(scene: AbstractNode, option: ComponentOption): ComponentEntry {
    const entry = new ComponentEntry();
    entry.scene = scene;
    entry.option = option.clone();
    return entry;
  }

  /** A container of scenes also stands for the one on its top. */
  equalsScene(node: AbstractNode): boolean {
    const { scene } = this;
    return scene === node || (scene !== undefined && 'topScene' in scene && scene.topScene === node);
  }
}
