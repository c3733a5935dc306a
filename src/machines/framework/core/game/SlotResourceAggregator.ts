import { inject } from '#core/di/inject';
import { type ClassOf, service } from '#core/di/service';
import { ContentException } from '#engine/content/ContentException';
import { IContentManager } from '#engine/content/IContentManager';
import { IContentNodeProvider } from '#engine/content/IContentNodeProvider';
import type { IResourceFactory } from '#engine/content/IResourceFactory';
import { splitPath } from '#engine/content/paths';

/** Makes the resource factory of a machine. */
export interface IFactoryInitializer {
  readonly resourceFactory: IResourceFactory | undefined;
  initialize(): IResourceFactory;
}
export const IFactoryInitializer = service<IFactoryInitializer>('IFactoryInitializer');

/** Finds a path such as "slot/icons.object" in the first of a machine's packages that has it. */
export class SlotResourceAggregator implements IResourceFactory {
  private readonly folders = inject(IContentNodeProvider);
  private readonly content = inject(IContentManager);
  private packageNames: readonly string[] = [];

  /** The machine's own package comes first. */
  initialize(...packageNames: string[]) {
    this.packageNames = packageNames;
  }

  /** Returns the whole path, or `undefined` when no loaded folder holds the file. */
  find(path: string): string | undefined {
    const { folder, file } = splitPath(path);
    const packageName = this.packageNames.find((name) => this.folders.get(`${name}/${folder}`)?.locate(file));
    return packageName && `${packageName}/${path}`;
  }

  /** Downloads the folder of the machine's own package in which the path lies, unless the file is there already. */
  async preloadAsync(path: string) {
    if (!this.find(path)) await this.folders.getAsync(`${this.packageNames[0]}/${splitPath(path).folder}`);
  }

  load<T>(type: ClassOf<T>, path: string): T {
    return this.content.load(type, this.find(path)) ?? this.fail(type, path);
  }

  async loadAsync<T>(type: ClassOf<T>, path: string): Promise<T> {
    await this.preloadAsync(path);
    return (await this.content.loadByNameAsync(type, this.find(path))) ?? this.fail(type, path);
  }

  private fail(type: ClassOf<unknown>, path: string): never {
    throw new ContentException(`Could not load ${type.name} '${this.packageNames[0]}/${path}'`);
  }
}
