import { inject } from '#core/di/inject';
import { ContentException } from '#engine/content/ContentException';
import { IContentNodeProvider } from '#engine/content/IContentNodeProvider';
import { ISceneFactory } from '#engine/content/ISceneFactory';
import { splitPath } from '#engine/content/paths';
import { TextResource } from '#engine/content/TextResource';
import { MachineEnvironment } from '../../framework/core/MachineEnvironment';
import type { IResourceManager } from './engine/IResourceManager';

/** Finds the files of a bonus below "slot": scenes in the machine's own package, and texts in its common one. */
export class BonusResourceManager implements IResourceManager {
  private readonly scenes = inject(ISceneFactory);
  private readonly folders = inject(IContentNodeProvider);
  private readonly environment = inject(MachineEnvironment);

  loadScene(path: string) {
    return this.scenes.create(this.scenePath(path));
  }

  loadSceneAsync(path: string) {
    return this.scenes.createAsync(this.scenePath(path), true, this.environment.cancellationTokenSource.token);
  }

  async loadTextAsync(path: string) {
    const { slotParams, gameSubType } = this.environment;
    const packageName = slotParams.resourceConvention.getCommonMachinePackageName(gameSubType.gameSubTypeId);
    const { folder, file } = splitPath(`${packageName}/slot/${path}`);
    const resource = await (await this.folders.getAsync(folder)).contentManager.loadByNameAsync(TextResource, file);
    if (!resource) throw new ContentException(`Could not load '${folder}/${file}'`);
    return resource.text;
  }

  private scenePath(path: string) {
    const { slotParams, gameSubType } = this.environment;
    return `${slotParams.resourceConvention.getMachinePackageName(gameSubType.gameSubTypeId)}/slot/${path}`;
  }
}
