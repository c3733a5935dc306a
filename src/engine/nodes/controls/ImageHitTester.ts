import type { IContentManager } from '../../content/IContentManager';
import type { LoadAsyncContext } from '../../content/LoadAsyncContext';
import { Image } from '../../graphics/images/Image';
import { type IPoint, Vector2D } from '../../graphics/math/Vector2D';
import type { TransformModel } from '../../graphics/models/TransformModel';
import type { Event } from '../events';
import type { IHitTester } from '../TouchableNode';

const localPoint = new Vector2D();

/** Lets a node take touches only where a picture is opaque enough. Until the picture is there, all are hits. */
export class ImageHitTester implements IHitTester {
  imageName = '';
  /** Places the picture. */
  transformModel: TransformModel | undefined;
  /** The least opacity that is a hit, from 0 to 255. */
  edge = 255;
  private image: Image | undefined;

  constructor(private readonly contentManager: IContentManager | undefined) {}

  initialize() {
    this.image = this.contentManager?.load(Image, this.imageName);
  }

  loadAsync(context: LoadAsyncContext) {
    if (this.contentManager) context.load(this.contentManager, Image, this.imageName, (image) => (this.image = image));
  }

  hitTest(_event: Event | undefined, point: IPoint): boolean {
    const { image, transformModel } = this;
    if (!image || !transformModel) return true;
    const local = transformModel.invertTransformVector(point, localPoint);
    if (!local || local.x < 0 || local.y < 0 || local.x >= image.getWidth() || local.y >= image.getHeight()) {
      return false;
    }
    return (image.getPixel(Math.trunc(local.x), Math.trunc(local.y)) & 255) >= this.edge;
  }
}
