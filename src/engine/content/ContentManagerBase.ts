import type { ClassOf } from '#core/di/service';
import { Disposable } from '../resources/Disposable';
import { ResourceInfo } from '../resources/ResourceInfo';
import type { IContentManager } from './IContentManager';
import type { Stream } from './streams';

/** Turns a request by class and name into one by resource info. */
export abstract class ContentManagerBase extends Disposable implements IContentManager {
  load<T>(type: ClassOf<T>, name: string | undefined) {
    return name ? (this.contentLoad(new ResourceInfo(type, name)) as T | undefined) : undefined;
  }

  async loadByNameAsync<T>(type: ClassOf<T>, name: string | undefined) {
    return name ? ((await this.contentLoadAsync(new ResourceInfo(type, name))) as T | undefined) : undefined;
  }

  abstract contentLoad(info: ResourceInfo): unknown;
  abstract contentLoadAsync(info: ResourceInfo): Promise<unknown>;
  abstract openContentStream(name: string): Stream | undefined;
  abstract openContentStreamAsync(name: string): Promise<Stream | undefined>;
  abstract unLoad(): void;
}
