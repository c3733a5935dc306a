import type { Texture2D } from '../textures/Texture2D';
import { AbstractJoint } from './AbstractJoint';
import { effectKinds } from './EffectRegistrator';
import { Mask } from './Mask';
import { MultiTexture } from './MultiTexture';

/** Colour adjustment, vertex colour and colour offset with one mask and further textures. */
export class Joint extends AbstractJoint<Mask> {
  static override readonly INT_TYPE = effectKinds.jointIntType;
  static override readonly INTERFACE_MASK =
    this.SHARED_INTERFACES | effectKinds.maskInterface | effectKinds.multitextureInterface;

  readonly mask = new Mask(this.renderSupport);
  override readonly multiTexture = new MultiTexture(this.renderSupport);

  override setTexture(texture: Texture2D | undefined) {
    this.multiTexture.setTexture(texture);
  }
}
