import type { ClassOf } from '#core/di/service';
import { ContentException } from './ContentException';
import type { IContentManager } from './IContentManager';
import type { IResourceFactory } from './IResourceFactory';
import { BasePathResolver } from './paths';

export class ResourceFactory implements IResourceFactory {
  private readonly paths: BasePathResolver;

  /** With a folder, such as a machine's, paths count from there. */
  constructor(
    private readonly contentManager: IContentManager,
    folder?: string,
  ) {
    this.paths = new BasePathResolver(folder);
  }

  load<T>(type: ClassOf<T>, path: string): T {
    return this.contentManager.load(type, this.paths.resolvePath(path)) ?? this.fail(type, path);
  }

  async loadAsync<T>(type: ClassOf<T>, path: string): Promise<T> {
    return (await this.contentManager.loadByNameAsync(type, this.paths.resolvePath(path))) ?? this.fail(type, path);
  }

  private fail(type: ClassOf<unknown>, path: string): never {
    throw new ContentException(`Could not load ${type.name} '${this.paths.resolvePath(path)}'`);
  }
}
