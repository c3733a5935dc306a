import { AbstractJoint } from './AbstractJoint';
import { effectKinds } from './EffectRegistrator';
import { MultiMask } from './MultiMask';

/** Colour adjustment, vertex colour and colour offset with up to four masks. */
export class Joint2 extends AbstractJoint<MultiMask> {
  static override readonly INT_TYPE = effectKinds.joint2IntType;
  static override readonly INTERFACE_MASK =
    this.SHARED_INTERFACES |
    effectKinds.multiMaskInterface |
    effectKinds.yuv420BiPlanarInterface |
    effectKinds.externalTextureInterface;

  readonly mask = new MultiMask(this.renderSupport);
}
