import { Vector3D } from '../graphics/math/Vector3D';
import type { ModelCollection } from '../graphics/models/AbstractModel';
import { Transform3DModel } from '../graphics/models/Transform3DModel';
import type { TransformModel } from '../graphics/models/TransformModel';
import type { GameTime } from '../scene/GameTime';
import { ContainerNode } from './ContainerNode';
import { GameComponent } from './GameComponent';
import type { PropertyMap } from './PropertyMap';

const vectors = { Angle: 'angle', Origin: 'origin', Position: 'position', Scale: 'scale' } as const;

/** A node that stands in space, relative to the nearest such node above it. */
export class Transform3DNode extends ContainerNode {
  /** Whoever changes it calls `invalidate`. */
  readonly transform3DModel = new Transform3DModel();

  static override registerProperties(map: PropertyMap): PropertyMap {
    for (const [name, field] of Object.entries(vectors)) {
      const set = (node: Transform3DNode, vector: Readonly<Vector3D>) => {
        node.transform3DModel[field].copyFrom(vector);
        node.invalidate();
      };
      map.register(
        name,
        set,
        (node) => node.transform3DModel[field].clone(),
        name === 'Scale' ? Vector3D.ONE : new Vector3D(),
      );
    }
    // Past the flat nodes, whose properties of the same names would replace these.
    return GameComponent.registerProperties(map);
  }

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    let above = this.parent;
    while (above && !(above instanceof Transform3DNode)) above = above.parent;
    this.transform3DModel.calculateWorldParams(above?.transform3DModel);
    super.update(gameTime, parent, models);
  }
}
