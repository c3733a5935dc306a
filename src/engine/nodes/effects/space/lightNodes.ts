import { Matrix4D } from '../../../graphics/math/Matrix4D';
import { Vector3D } from '../../../graphics/math/Vector3D';
import type { ModelCollection } from '../../../graphics/models/AbstractModel';
import { DirectionLightModel } from '../../../graphics/models/DirectionLightModel';
import { MultiLightModel } from '../../../graphics/models/MultiLightModel';
import { PointLightModel } from '../../../graphics/models/PointLightModel';
import type { TransformModel } from '../../../graphics/models/TransformModel';
import type { GameTime } from '../../../scene/GameTime';
import { Transform3DNode } from '../../Transform3DNode';

const backwards = /* @__PURE__ */ new Vector3D(0, 0, 1);

/** The meshes below it are lit by the lights that have been added to its model. */
export class MultiLightModelNode extends Transform3DNode {
  readonly multiLightModel = new MultiLightModel();
}

export class PointLightNode extends Transform3DNode {
  readonly lightModel = new PointLightModel();

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    super.update(gameTime, parent, models);
    Matrix4D.transform(Vector3D.ZERO, this.transform3DModel.worldMatrix, this.lightModel.position);
  }
}

/** Shines the way that a camera in its place would look. */
export class DirectionLightNode extends Transform3DNode {
  readonly lightModel = new DirectionLightModel();

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    super.update(gameTime, parent, models);
    // The shaders want the way to the light.
    Matrix4D.rotate(backwards, this.transform3DModel.worldMatrix, this.lightModel.direction);
  }
}
