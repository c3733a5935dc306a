import { inject } from '#core/di/inject';
import { ContentException } from '#engine/content/ContentException';
import { ISceneFactory } from '#engine/content/ISceneFactory';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

/** Creates scenes from folders that are loaded. A scene keeps its package alive. */
export class SlotSceneLoader {
  private readonly sceneFactory = inject(ISceneFactory);

  create(path: string, initialize: boolean, failIfMissing?: true): ContainerNode;
  create(path: string, initialize: boolean, failIfMissing: boolean): ContainerNode | undefined;

  create(path: string, initialize: boolean, failIfMissing = true) {
    try {
      return this.sceneFactory.create(path, initialize);
    } catch (error) {
      if (failIfMissing || !(error instanceof ContentException)) throw error;
      return undefined;
    }
  }
}
