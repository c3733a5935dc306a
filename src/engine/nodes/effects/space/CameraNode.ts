import type { ModelCollection } from '../../../graphics/models/AbstractModel';
import { CameraModel } from '../../../graphics/models/CameraModel';
import { CameraOrientationModel } from '../../../graphics/models/CameraOrientationModel';
import type { TransformModel } from '../../../graphics/models/TransformModel';
import type { GameTime } from '../../../scene/GameTime';
import type { PropertyMap } from '../../PropertyMap';
import { Transform3DNode } from '../../Transform3DNode';

/** A camera that looks down the negative z axis of its node. */
export class CameraNode extends Transform3DNode {
  readonly cameraModel = Object.assign(new CameraModel(this.transform3DModel), { fov: 45, near: 0.1, far: 1000 });
  private readonly orientation = new CameraOrientationModel(this.cameraModel);

  static override registerProperties(map: PropertyMap) {
    for (const [name, field] of Object.entries({ Fov: 'fov', Near: 'near', Far: 'far' } as const)) {
      const set = ({ cameraModel }: CameraNode, value: number) => {
        cameraModel[field] = value;
        cameraModel.dirty = true;
      };
      map.register(name, set, (node) => node.cameraModel[field]);
    }
    return super.registerProperties(map);
  }

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    super.update(gameTime, parent, models);
    this.orientation.calculate();
    this.cameraModel.calculate();
  }
}
