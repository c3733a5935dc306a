import { Disposable, type IDisposable } from '../resources/Disposable';
import type { Description } from './Description';
import type { IGraphicsDevice } from './IGraphicsDevice';

/** Keeps one resource for each distinct description, for its own life, so that resources compare by identity. */
export abstract class ResourceManager<D extends Description, R extends IDisposable | undefined> extends Disposable {
  private readonly descriptions: D[] = [];
  private readonly resources: R[] = [];

  constructor(protected readonly graphicsDevice: IGraphicsDevice) {
    super();
  }

  getResource(description: D): R {
    for (let index = 0; index < this.descriptions.length; index++) {
      if (this.descriptions[index]!.equals(description)) return this.resources[index] as R;
    }
    const key = description.clone(); // the caller may go on changing its own
    const resource = this.createResource(key);
    this.descriptions.push(key);
    this.resources.push(resource);
    return resource;
  }

  protected abstract createResource(description: D): R;

  protected override onDisposing() {
    for (const resource of this.resources) resource?.dispose();
    this.descriptions.length = 0;
    this.resources.length = 0;
  }
}
