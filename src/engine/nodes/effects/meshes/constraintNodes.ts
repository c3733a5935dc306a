import type { ModelCollection } from '../../../graphics/models/AbstractModel';
import type { TransformModel } from '../../../graphics/models/TransformModel';
import type { GameTime } from '../../../scene/GameTime';
import { ContainerNode } from '../../ContainerNode';
import type { PropertyMap } from '../../PropertyMap';
import { BlendTransform } from './BlendTransform';
import { InverseKinematic2Constraint, InverseKinematic3Constraint } from './inverseKinematics';

// A target does not tell when it moves, so these nodes look in every frame. One that is updated later in the frame than
// the node is followed one frame late.

/** A container that is pulled towards a target, with all in it. */
export class BlendTransformNode extends ContainerNode {
  readonly blendTransform = new BlendTransform(this.transformModel);

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(
      map.registerMember('Amount', (node: BlendTransformNode) => node.blendTransform, 'amount', 0),
    );
  }

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    this.transformModel.calculateWorldParams(this.parentTransformModel ?? parent);
    this.blendTransform.calculate();
    this.updateChildren(gameTime, models);
    this.requestUpdate();
  }
}

/** The first bone of a constraint. */
export class InverseKinematic2Node extends ContainerNode {
  readonly constraint = new InverseKinematic2Constraint();

  static override registerProperties(map: PropertyMap) {
    const constraint = (node: InverseKinematic2Node) => node.constraint;
    map.registerMember('Mode', constraint, 'mode');
    map.registerMember('Compress', constraint, 'compress');
    map.registerMember('Stretch', constraint, 'stretch');
    return super.registerProperties(map);
  }

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    this.constraint.bone1 = this.transformModel;
    this.constraint.calculate(this.parentTransformModel ?? parent);
    super.update(gameTime, parent, models);
    this.requestUpdate();
  }
}

export class InverseKinematic3Node extends InverseKinematic2Node {
  override readonly constraint = new InverseKinematic3Constraint();

  static override registerProperties(map: PropertyMap) {
    const constraint = (node: InverseKinematic3Node) => node.constraint;
    return super.registerProperties(map.registerMember('BendsClockwise', constraint, 'bendsClockwise'));
  }
}
