import { inject } from '#core/di/inject';
import type { UiControlClass } from '../controls/IUiControlFactory';
import type { SceneUiControlBase } from '../controls/SceneUiControlBase';
import { IResourceObjectFactory } from './ResourceObjectFactory';

/** An object over a scene that not every skin or machine has. */
export interface ISceneResource extends SceneUiControlBase {
  load(): void;
}

export class SceneResourceFactory {
  private readonly factory = inject(IResourceObjectFactory);

  /** Returns `undefined` when the scene does not exist. */
  tryCreateAndInitialize<C extends UiControlClass<ISceneResource>>(type: C, values: readonly unknown[] = []) {
    const resource = this.factory.tryCreate(type, values);
    resource?.load();
    return resource;
  }
}
export { SceneResourceFactory as ISceneResourceFactory };
