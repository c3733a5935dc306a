import type { Transform2D } from '../math/Transform2D';
import { Vector2D } from '../math/Vector2D';
import type { Texture2D } from '../textures/Texture2D';
import { AbstractModel } from './AbstractModel';
import { ModelsRegistrator } from './ModelsRegistrator';

export enum MaskModelFlags {
  None = 0,
  Enable = 2,
  Nearest = 4,
}

export class MaskModel extends AbstractModel {
  static readonly INT_TYPE = ModelsRegistrator.defaultModelsRegistrator.maskModelTypeInt;

  maskTexture: Texture2D | undefined;
  /** Where the mask begins in its texture, in pixels. */
  readonly sourcePosition = new Vector2D();
  flags: number = MaskModelFlags.Enable;

  /** The transform is that of the mask's node, which keeps it up to date. */
  constructor(readonly worldTransform: Transform2D) {
    super();
  }

  get intType() {
    return MaskModel.INT_TYPE;
  }
}
